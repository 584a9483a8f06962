namespace Ironvale.MasterServer.Modules.Spawners;

/// <summary>
/// Receives the result of a request about game servers or the spawners, which start them. The next three delegates do the same.
/// Each is called at most once, and its error is null if the request was successful.
/// </summary>
public delegate void RegisterSpawnerCallback(SpawnerController? spawner, string? error);

public delegate void RegisterSpawnedProcessCallback(SpawnTaskController? taskController, string? error);

public delegate void CompleteSpawnedProcessCallback(bool isSuccessful, string? error);

public delegate void ClientSpawnRequestCallback(SpawnRequestController? controller, string? error);

/// <summary>Starts a game server and responds to the message with which the master server requested it.</summary>
public delegate void SpawnRequestHandler(SpawnRequestPacket packet, IIncommingMessage message);

public delegate void KillSpawnedProcessHandler(int spawnId);
