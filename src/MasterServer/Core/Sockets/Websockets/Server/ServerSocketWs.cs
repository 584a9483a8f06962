namespace Ironvale.MasterServer.Core.Sockets;

/// <summary>
/// A websocket server that disconnects its clients when it stops. The base class keeps existing connections.
/// A fixed name that nothing uses.
/// </summary>
public sealed class ServerSocketWs : ServerSocketWsWisp
{
    public override void Stop()
    {
        base.Stop();
        CloseAll("Stopping");
    }

    protected internal override PeerWsServerWisp MakePeer(WsService session) => new PeerWsServer(session);
}

/// <summary>A client that is connected to a <see cref="ServerSocketWs"/>.</summary>
public sealed class PeerWsServer(WsService session) : PeerWsServerWisp(session);
