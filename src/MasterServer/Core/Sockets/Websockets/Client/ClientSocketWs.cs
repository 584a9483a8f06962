namespace Ironvale.MasterServer.Core.Sockets;

/// <summary>
/// A websocket client that connects to a <see cref="ServerSocketWs"/>. It behaves exactly like its base class; only the classes
/// of its websocket and its connection have other names. A fixed name that nothing uses.
/// </summary>
public sealed class ClientSocketWs : ClientSocketWsWisp
{
    protected override WebSocketWisp MakeSocket(Uri url) => new WebSocket(url);

    protected override PeerWsWisp MakePeer(WebSocketWisp socket) => new PeerWs(socket);

    public sealed class WebSocket(Uri url) : WebSocketWisp(url);
}

/// <summary>The connection of a <see cref="ClientSocketWs"/>.</summary>
public sealed class PeerWs(WebSocketWisp socket) : PeerWsWisp(socket);
