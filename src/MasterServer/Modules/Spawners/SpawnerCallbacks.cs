namespace Ironvale.MasterServer.Modules.Spawners;

/// <summary>How requests about processes end, once each. Of a value and an error, one is null.</summary>
public delegate void RegisterSpawnerCallback(SpawnerController? spawner, string? error);

public delegate void RegisterSpawnedProcessCallback(SpawnTaskController? taskController, string? error);

public delegate void CompleteSpawnedProcessCallback(bool isSuccessful, string? error);

public delegate void ClientSpawnRequestCallback(SpawnRequestController? controller, string? error);

/// <summary>Starts a process on a spawner, and answers the master's message.</summary>
public delegate void SpawnRequestHandler(SpawnRequestPacket packet, IIncommingMessage message);

public delegate void KillSpawnedProcessHandler(int spawnId);
