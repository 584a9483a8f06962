namespace Ironvale.MasterServer.Modules.Spawners;

/// <summary>
/// Receive the results of requests about processes. Each is called at most once, and either the value or the error is null.
/// </summary>
public delegate void RegisterSpawnerCallback(SpawnerController? spawner, string? error);

public delegate void RegisterSpawnedProcessCallback(SpawnTaskController? taskController, string? error);

public delegate void CompleteSpawnedProcessCallback(bool isSuccessful, string? error);

public delegate void ClientSpawnRequestCallback(SpawnRequestController? controller, string? error);

/// <summary>Starts a process and responds to the master's message.</summary>
public delegate void SpawnRequestHandler(SpawnRequestPacket packet, IIncommingMessage message);

public delegate void KillSpawnedProcessHandler(int spawnId);
