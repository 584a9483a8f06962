namespace Ironvale.MasterServer.Core.Sockets;

/// <summary>A client that is connected to a <see cref="ServerSocketWsWisp"/>.</summary>
public class PeerWsServerWisp(WsService session) : BaseWsPeer
{
    // The most milliseconds that one computation in the background counts against its client, whose messages are handled more
    // slowly if they cost too much. The measured time may be longer because the machine did other things meanwhile.
    private const double MostOfWork = 5;

    private bool _isConnected = true;

    public override bool IsConnected => _isConnected;

    /// <summary>Whether the connection comes from this machine.</summary>
    public bool IsLocal => session.IsLocal;

    /// <summary>
    /// Whether the client reads too slowly. Messages that it can do without shouldn't be sent then, or it would be
    /// disconnected in the end.
    /// </summary>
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
