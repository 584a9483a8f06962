namespace Ironvale.MasterServer.Core.Sockets;

/// <summary>A client, as a <see cref="ServerSocketWsWisp"/> sees it.</summary>
public class PeerWsServerWisp(WsService session) : BaseWsPeer
{
    private bool _isConnected = true;

    public override bool IsConnected => _isConnected;

    /// <summary>The client runs on this machine.</summary>
    public bool IsLocal => session.IsLocal;

    public override void Disconnect(string reason) => session.Close();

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
