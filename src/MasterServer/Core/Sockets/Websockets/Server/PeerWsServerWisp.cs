namespace Ironvale.MasterServer.Core.Sockets;

/// <summary>A client that is connected to a <see cref="ServerSocketWsWisp"/>.</summary>
public class PeerWsServerWisp(WsService session) : BaseWsPeer
{
    private bool _isConnected = true;

    public override bool IsConnected => _isConnected;

    /// <summary>Whether the connection comes from this machine.</summary>
    public bool IsLocal => session.IsLocal;

    /// <summary>
    /// Whether the client reads too slowly. Less important messages, such as chat, shouldn't be sent to it then, because it is
    /// disconnected when too much data waits for it.
    /// </summary>
    internal bool IsBehind => session.IsBehind;

    public override string Address => session.Address;

    public override void Disconnect(string reason) => session.Close();

    internal override void EndWork(double milliseconds)
    {
        base.EndWork(milliseconds);
        session.SpendOnWork(milliseconds);
    }

    internal void ReportEnd()
    {
        _isConnected = false;
        NotifyDisconnectEvent();
    }

    protected override void SendData(ReadOnlySpan<byte> frame)
    {
        WsService.Note(session, frame.Length);
        session.SendData(frame);
    }

    protected override void ReleaseData() => session.ReleaseData();
}
