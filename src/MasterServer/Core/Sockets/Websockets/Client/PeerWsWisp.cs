namespace Ironvale.MasterServer.Core.Sockets;

/// <summary>A client's connection to the master server, opened by <see cref="ClientSocketWsWisp"/>.</summary>
public class PeerWsWisp : BaseWsPeer
{
    private readonly WebSocketWisp _socket;

    public PeerWsWisp(WebSocketWisp socket)
    {
        _socket = socket;
        socket.Hold();
    }

    public override bool IsConnected => _socket.IsConnected;

    public override void Disconnect(string reason) => _socket.Close();

    protected override void SendData(ReadOnlySpan<byte> frame) => _socket.Send(frame);

    protected override void ReleaseData() => _socket.Release();
}
