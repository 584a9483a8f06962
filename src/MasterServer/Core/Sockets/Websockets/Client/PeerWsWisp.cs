namespace Ironvale.MasterServer.Core.Sockets;

/// <summary>The master, as a <see cref="ClientSocketWsWisp"/> sees it.</summary>
public class PeerWsWisp(WebSocketWisp socket) : BaseWsPeer
{
    public override bool IsConnected => socket.IsConnected;

    public override void Disconnect(string reason) => socket.Close();

    protected override void SendData(ReadOnlySpan<byte> frame) => socket.Send(frame);
}
