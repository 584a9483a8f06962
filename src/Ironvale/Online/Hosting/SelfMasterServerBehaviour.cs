using Ironvale.MasterServer.Core.Servers;
using Ironvale.Net;

namespace Ironvale.Online.Hosting;

/// <summary>The master of a game that this device hosts on the local network. It takes any free port.</summary>
public sealed class SelfMasterServerBehaviour : MasterServerBehaviour
{
    public override void StartServer(int port)
    {
        Port = NetworkUtil.FreeTcpPort();
        base.StartServer(Port);
    }

    /// <summary>Nobody is to stay in a lobby that leads nowhere any more.</summary>
    protected override void OnServerStopped()
    {
        base.OnServerStopped();
        foreach (var peer in ConnectedPeers.Values.ToArray())
            peer.Disconnect("the host has ended the game");
    }
}
