namespace Ironvale.MasterServer.Modules.Spawners;

/// <summary>
/// A spawner that has registered with the master server. It starts and ends game servers when the master requests it.
/// </summary>
public sealed partial class SpawnerController
{
    private static readonly Logger Logger = Svm.Create.Logger(nameof(SpawnerController), LogLevel.Warn);

    private SpawnRequestHandler? _spawnRequestHandler;
    private KillSpawnedProcessHandler? _killRequestHandler;

    // The number of running processes that the default handler has started, including those from before a lost connection.
    private int _running;
    private SpawnerController? _successor;

    internal SpawnerController(int spawnerId, IClientSocket connection, SpawnerOptions options)
    {
        SpawnerId = spawnerId;
        Connection = connection;
        Options = options;
        DefaultSpawnerSettings = new DefaultSpawnerConfig
        {
            MasterIp = connection.ConnectionIp,
            MasterPort = connection.ConnectionPort,
            MachineIp = options.MachineIp,
        };
        // Several spawners can share a connection, which has only one handler for each kind of message. The handlers therefore
        // find the spawner by the id in the message.
        connection.SetHandler(SvmOpCodes.SpawnRequest, HandleSpawnRequest);
        connection.SetHandler(SvmOpCodes.KillSpawnedProcess, HandleKillSpawnedProcessRequest);
    }

    public IClientSocket Connection { get; }

    public int SpawnerId { get; }

    public SpawnerOptions Options { get; }

    public DefaultSpawnerConfig DefaultSpawnerSettings { get; }

    /// <summary>Sets the function that starts processes. It must also respond to the master server.</summary>
    public void SetSpawnRequestHandler(SpawnRequestHandler handler) => _spawnRequestHandler = handler;

    public void SetKillRequestHandler(KillSpawnedProcessHandler handler) => _killRequestHandler = handler;

    public void NotifyProcessStarted(int spawnId, int processId, string cmdArgs) =>
        Svm.Server.Spawners.NotifyProcessStarted(spawnId, processId, cmdArgs, Connection);

    public void NotifyProcessKilled(int spawnId) => Svm.Server.Spawners.NotifyProcessKilled(spawnId, Connection);

    public void UpdateProcessesCount(int count) => Svm.Server.Spawners.UpdateProcessesCount(SpawnerId, count, Connection);

    /// <summary>
    /// Takes over from the controller of a lost connection. Its processes still run, but the master server no longer knows them
    /// and may have assigned their ids to others, so only their number is reported.
    /// </summary>
    internal void Continue(SpawnerController before)
    {
        before._successor = this;
        _running = before._running;
        if (_running > 0)
            UpdateProcessesCount(_running);
    }

    private void ReportEnd(int spawnId, bool isStarted)
    {
        var newest = this;
        while (newest._successor is { } next)
            newest = next;
        if (isStarted)
            newest._running--;
        if (newest == this)
            NotifyProcessKilled(spawnId);
        else if (isStarted)
            newest.UpdateProcessesCount(newest._running);
    }

    private static void HandleSpawnRequest(IIncommingMessage message)
    {
        var data = message.Deserialize(new SpawnRequestPacket());
        if (Svm.Server.Spawners.GetController(data.SpawnerId) is { } controller)
            (controller._spawnRequestHandler ?? controller.DefaultSpawnRequestHandler)(data, message);
        else if (message.IsExpectingResponse)
            message.Respond("Couldn't find a spawn controller", ResponseStatus.NotHandled);
    }

    private static void HandleKillSpawnedProcessRequest(IIncommingMessage message)
    {
        var data = message.Deserialize(new KillSpawnedProcessPacket());
        if (Svm.Server.Spawners.GetController(data.SpawnerId) is not { } controller)
        {
            message.Respond("Couldn't find a spawn controller", ResponseStatus.NotHandled);
            return;
        }
        (controller._killRequestHandler ?? controller.DefaultKillRequestHandler)(data.SpawnId);
        if (message.IsExpectingResponse)
            message.Respond(ResponseStatus.Success);
    }
}
