using Ironvale.MasterServer.Core.Servers;
using Ironvale.Net;

namespace Ironvale.Online.Hosting;

/// <summary>
/// The master server of a game that this device hosts on the local network. It keeps the game's lobby, and uses any free port.
/// </summary>
public sealed class SelfMasterServerBehaviour : MasterServerBehaviour
{
    public override void StartServer(int port)
    {
        Port = NetworkUtil.FreeTcpPort();
        base.StartServer(Port);
    }

    /// <summary>Disconnects all players, so that they don't stay in a lobby whose game has ended.</summary>
    protected override void OnServerStopped()
    {
        base.OnServerStopped();
        foreach (var peer in ConnectedPeers.Values.ToArray())
            peer.Disconnect("the host has ended the game");
    }
}
