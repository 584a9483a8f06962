namespace Ironvale.MasterServer.Core.Sockets;

/// <summary>A websocket server that sends its clients away when it stops, instead of serving them to the end.</summary>
public sealed class ServerSocketWs : ServerSocketWsWisp
{
    public override void Stop()
    {
        base.Stop();
        CloseAll("Stopping");
    }
}
