namespace Ironvale.MasterServer.Modules.Spawners;

/// <summary>A spawned process's handle of the task it was started for.</summary>
public sealed class SpawnTaskController
{
    private static readonly Logger Logger = Svm.Create.Logger(nameof(SpawnTaskController));

    private readonly IClientSocket _connection;

    internal SpawnTaskController(int spawnId, Dictionary<string, string> properties, IClientSocket connection)
    {
        SpawnId = spawnId;
        Properties = properties;
        _connection = connection;
    }

    public int SpawnId { get; }

    /// <summary>What the one who wanted the process had to say.</summary>
    public Dictionary<string, string> Properties { get; }

    public void FinalizeTask() => FinalizeTask([]);

    public void FinalizeTask(Dictionary<string, string> finalizationData) => FinalizeTask(finalizationData, static () => { });

    /// <summary>Reports that the process is ready. The callback runs even when the master refuses.</summary>
    public void FinalizeTask(Dictionary<string, string> finalizationData, Action callback) =>
        Svm.Server.Spawners.FinalizeSpawnedProcess(SpawnId, finalizationData, (_, error) =>
        {
            if (error is not null)
                Logger.Error($"Error while completing the spawn task: {error}");
            callback();
        }, _connection);
}
