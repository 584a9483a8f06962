namespace Ironvale.MasterServer.Modules.Spawners;

/// <summary>A client's request to start the process of a game server, with its current status.</summary>
public sealed class SpawnRequestController
{
    private readonly IClientSocket _connection;

    internal SpawnRequestController(int spawnId, IClientSocket connection, Dictionary<string, string> spawnOptions)
    {
        SpawnId = spawnId;
        _connection = connection;
        SpawnOptions = spawnOptions;
        // A connection has only one such handler, so it finds the request by the id in the message.
        connection.SetHandler(
            SvmOpCodes.SpawnRequestStatusChange, new(Sender.PresentMaster(connection), 8, 0), HandleStatusUpdate);
    }

    public event Action<SpawnStatus>? StatusChanged;

    public int SpawnId { get; }

    public Dictionary<string, string> SpawnOptions { get; }

    public SpawnStatus Status { get; private set; }

    public void Abort() => Svm.Client.Spawners.AbortSpawn(SpawnId);

    public void Abort(SvmSpawnersClient.AbortSpawnHandler callback) =>
        Svm.Client.Spawners.AbortSpawn(SpawnId, callback, _connection);

    /// <remarks>A fixed name that nothing uses.</remarks>
    public void GetCompletionData(SvmSpawnersClient.FinalizationDataHandler callback) => GetFinalizationData(callback);

    /// <summary>Gets the data that the process sent when it was ready.</summary>
    public void GetFinalizationData(SvmSpawnersClient.FinalizationDataHandler callback) =>
        Svm.Client.Spawners.GetFinalizationData(SpawnId, callback, _connection);

    private static void HandleStatusUpdate(IIncommingMessage message)
    {
        var data = message.Deserialize(new SpawnStatusUpdatePacket());
        if (Svm.Client.Spawners.GetRequestController(data.SpawnId) is not { } controller)
            return;
        controller.Status = data.Status;
        controller.StatusChanged?.Invoke(data.Status);
    }
}
