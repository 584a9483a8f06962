using Ironvale.MasterServer.Modules.Spawners;

namespace Ironvale.Online.Spawning;

/// <summary>
/// The game's spawner. Like every spawner it registers again when its connection to the master is back. When the master refuses
/// it, the program ends, so that the operator and the service manager learn of it.
/// </summary>
public sealed class KvSpawnerBehaviour : SpawnerBehaviour
{
    protected override void OnRefused() => GameLoop.Quit(
        "the master doesn't take this spawner. Give both the same IRONVALE_SERVER_KEY; without a key the master takes only "
            + "spawners of its own machine.",
        1);
}
