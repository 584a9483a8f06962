namespace Ironvale.MasterServer.Core.Sockets;

/// <summary>A websocket server that sends its clients away when it stops, instead of serving them to the end.</summary>
public sealed class ServerSocketWs : ServerSocketWsWisp
{
    public override void Stop()
    {
        base.Stop();
        CloseAll("Stopping");
    }

    protected internal override PeerWsServerWisp MakePeer(WsService session) => new PeerWsServer(session);
}

/// <summary>A client, as a <see cref="ServerSocketWs"/> sees it.</summary>
public sealed class PeerWsServer(WsService session) : PeerWsServerWisp(session);
