using Ironvale.Online.Hosting;
using Ironvale.Online.Spawning;

namespace Ironvale.Content.Scenes;

/// <summary>The servers of a game that a player hosts for the local network. They run inside the player's own process.</summary>
public static class SelfHost
{
    public static readonly Template Template = new("SelfHost", static host =>
    {
        // Only processes on this machine may offer games on this master server. Players of other machines can join them.
        host.Add(new SelfMasterServerBehaviour { TrustsLocalPeers = true });
        host.Add<SelfSpawner>();
        MasterModules.Add(host, new CustomSpawnersModule());
    });
}
