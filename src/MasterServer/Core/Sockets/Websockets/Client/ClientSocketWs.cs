namespace Ironvale.MasterServer.Core.Sockets;

/// <summary>
/// The other websocket client, for applications that choose it together with <see cref="ServerSocketWs"/>. It behaves like
/// the usual one; only its parts have names of their own.
/// </summary>
public sealed class ClientSocketWs : ClientSocketWsWisp
{
    protected override WebSocketWisp MakeSocket(Uri url) => new WebSocket(url);

    protected override PeerWsWisp MakePeer(WebSocketWisp socket) => new PeerWs(socket);

    public sealed class WebSocket(Uri url) : WebSocketWisp(url);
}

/// <summary>The master, as a <see cref="ClientSocketWs"/> sees it.</summary>
public sealed class PeerWs(WebSocketWisp socket) : PeerWsWisp(socket);
