namespace Ironvale.MasterServer.Modules.Spawners;

/// <summary>
/// A spawner that has registered with the master server. It starts and ends game servers when the master requests it.
/// </summary>
public sealed partial class SpawnerController
{
    private static readonly Logger Logger = Svm.Create.Logger(nameof(SpawnerController), LogLevel.Warn);

    // The most bytes of the master's request for a process, and of each text in it.
    private const int LongestRequest = 20_000;

    private SpawnRequestHandler? _spawnRequestHandler;
    private KillSpawnedProcessHandler? _killRequestHandler;

    private RunningProcesses _running;

    internal SpawnerController(int spawnerId, IClientSocket connection, SpawnerOptions options)
    {
        SpawnerId = spawnerId;
        Connection = connection;
        Options = options;
        _running = new RunningProcesses { Teller = this };
        DefaultSpawnerSettings = new DefaultSpawnerConfig
        {
            MasterIp = connection.ConnectionIp,
            MasterPort = connection.ConnectionPort,
            MachineIp = options.MachineIp,
        };
        // Several spawners can share a connection, which has only one handler for each kind of message. The handlers therefore
        // find the spawner by the id in the message.
        var master = Sender.PresentMaster(connection);
        connection.SetHandler(SvmOpCodes.SpawnRequest, new(master, LongestRequest, LongestRequest), HandleSpawnRequest);
        connection.SetHandler(SvmOpCodes.KillSpawnedProcess, new(master, 8, 0), HandleKillSpawnedProcessRequest);
    }

    public IClientSocket Connection { get; }

    public int SpawnerId { get; }

    public SpawnerOptions Options { get; }

    public DefaultSpawnerConfig DefaultSpawnerSettings { get; }

    internal int ProcessesRunning => _running.Count;

    /// <summary>Sets the function that starts processes. It must also respond to the master server.</summary>
    public void SetSpawnRequestHandler(SpawnRequestHandler handler) => _spawnRequestHandler = handler;

    public void SetKillRequestHandler(KillSpawnedProcessHandler handler) => _killRequestHandler = handler;

    public void NotifyProcessStarted(int spawnId, int processId, string cmdArgs) =>
        Svm.Server.Spawners.NotifyProcessStarted(spawnId, processId, cmdArgs, Connection);

    public void NotifyProcessKilled(int spawnId) => Svm.Server.Spawners.NotifyProcessKilled(spawnId, Connection);

    public void UpdateProcessesCount(int count) => Svm.Server.Spawners.UpdateProcessesCount(SpawnerId, count, Connection);

    /// <summary>
    /// Takes over from the controller of a lost connection, whose processes may still run. The master server no longer knows them
    /// and may have assigned their ids to others, so it is only told their number.
    /// </summary>
    internal void Continue(SpawnerController before)
    {
        _running = before._running;
        _running.Teller = this;
        UpdateProcessesCount(_running.Count);
    }

    /// <summary>Reports the start or end of a process, and then how many run now.</summary>
    private void Report(int change, Action report)
    {
        _running.Count += change;
        if (_running.Teller == this)
            report();
        _running.Teller.UpdateProcessesCount(_running.Count);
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

    /// <summary>
    /// The number of processes that a spawner has started with the default handler and that still run, and the newest controller
    /// of this spawner, which tells the master server.
    /// </summary>
    private sealed class RunningProcesses
    {
        public int Count { get; set; }

        public required SpawnerController Teller { get; set; }
    }
}
