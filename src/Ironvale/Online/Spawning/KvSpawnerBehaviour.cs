using Ironvale.MasterServer.Modules.Spawners;

namespace Ironvale.Online.Spawning;

/// <summary>The game's spawner. Like every spawner it registers again when its connection to the master is back.</summary>
public sealed class KvSpawnerBehaviour : SpawnerBehaviour;
