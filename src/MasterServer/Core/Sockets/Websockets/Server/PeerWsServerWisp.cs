namespace Ironvale.MasterServer.Core.Sockets;

/// <summary>A client, as a <see cref="ServerSocketWsWisp"/> sees it.</summary>
public class PeerWsServerWisp(WsService session) : BaseWsPeer
{
    // Milliseconds that may count: the machine may have had other things to do meanwhile.
    private const double MostOfWork = 5;

    private bool _isConnected = true;

    public override bool IsConnected => _isConnected;

    /// <summary>The client runs on this machine.</summary>
    public bool IsLocal => session.IsLocal;

    /// <summary>It reads too slowly, so what it can do without is better not sent: it would be cut off in the end.</summary>
    internal bool IsBehind => session.IsBehind;

    public override string Address => session.Address;

    public override void Disconnect(string reason) => session.Close();

    internal override void EndWork(double milliseconds)
    {
        base.EndWork(milliseconds);
        session.Spend(Math.Min(milliseconds, MostOfWork));
    }

    internal void ReportEnd()
    {
        _isConnected = false;
        NotifyDisconnectEvent();
    }

    protected override void SendData(ReadOnlySpan<byte> frame)
    {
        Attention.Note(this, frame.Length);
        session.SendData(frame);
    }

    protected override void ReleaseData() => session.ReleaseData();
}
