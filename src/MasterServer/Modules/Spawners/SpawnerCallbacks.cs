namespace Ironvale.MasterServer.Modules.Spawners;

/// <summary>
/// Receives the result of a request about game servers or the spawners, which start them. So do the next three delegates. It is
/// called at most once. The error is null if the request was successful.
/// </summary>
public delegate void RegisterSpawnerCallback(SpawnerController? spawner, string? error);

public delegate void RegisterSpawnedProcessCallback(SpawnTaskController? taskController, string? error);

public delegate void CompleteSpawnedProcessCallback(bool isSuccessful, string? error);

public delegate void ClientSpawnRequestCallback(SpawnRequestController? controller, string? error);

/// <summary>Starts a game server and responds to the message with which the master server requested it.</summary>
public delegate void SpawnRequestHandler(SpawnRequestPacket packet, IIncommingMessage message);

public delegate void KillSpawnedProcessHandler(int spawnId);
