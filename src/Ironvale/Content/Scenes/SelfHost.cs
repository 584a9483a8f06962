using Ironvale.Online.Hosting;
using Ironvale.Online.Spawning;

namespace Ironvale.Content.Scenes;

/// <summary>The servers of a game that a player hosts for the local network. They run inside the player's own process.</summary>
public static class SelfHost
{
    public static readonly Template Template = new("SelfHost", static host =>
    {
        // Only processes on this machine may run game servers for this master server.
        host.Add(new SelfMasterServerBehaviour { TrustsLocalPeers = true });
        host.Add<SelfSpawner>();
        MasterModules.Add(host, new CustomSpawnersModule());
    });
}
