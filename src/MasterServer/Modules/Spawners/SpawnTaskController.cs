namespace Ironvale.MasterServer.Modules.Spawners;

/// <summary>The master server's task that this process carries out, usually by running a game.</summary>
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

    /// <summary>The properties from the request for the process.</summary>
    public Dictionary<string, string> Properties { get; }

    public void FinalizeTask() => FinalizeTask([]);

    public void FinalizeTask(Dictionary<string, string> finalizationData) => FinalizeTask(finalizationData, static () => { });

    /// <summary>
    /// Tells the master server that the process is ready. The callback is called even if the master server refuses.
    /// </summary>
    public void FinalizeTask(Dictionary<string, string> finalizationData, Action callback) =>
        Svm.Server.Spawners.FinalizeSpawnedProcess(SpawnId, finalizationData, (_, error) =>
        {
            if (error is not null)
                Logger.Error($"Error while completing the spawn task: {error}");
            callback();
        }, _connection);
}
