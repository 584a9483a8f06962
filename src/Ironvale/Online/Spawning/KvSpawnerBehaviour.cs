using Ironvale.MasterServer.Modules.Spawners;

namespace Ironvale.Online.Spawning;

/// <summary>
/// The game's spawner. It registers again whenever the connection to the master server is restored. If the master refuses it, the
/// program ends, so that the operator and the service manager notice.
/// </summary>
public sealed class KvSpawnerBehaviour : SpawnerBehaviour
{
    protected override void OnRefused() => GameLoop.Quit(
        "the master doesn't take this spawner. Give both the same IRONVALE_SERVER_KEY; without a key the master takes only "
            + "spawners of its own machine.",
        1);
}
