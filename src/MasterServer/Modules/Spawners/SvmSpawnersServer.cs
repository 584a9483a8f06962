namespace Ironvale.MasterServer.Modules.Spawners;

/// <summary>
/// The messages to the master server from spawners, which are programs that start game servers, and from these game servers.
/// </summary>
public sealed class SvmSpawnersServer(IClientSocket connection) : SvmBaseClient(connection)
{
    private readonly Dictionary<int, SpawnerController> _locallyCreatedSpawners = [];
    private readonly Queue<int> _freePorts = [];
    private int _lastPortTaken;

    public event Action<SpawnerController>? SpawnerRegistered;

    /// <summary>Whether this process was started by a spawner.</summary>
    public bool IsSpawnedProccess { get; } = Svm.Args.IsProvided(Svm.Args.Names.SpawnCode);

    public int PortsStartFrom { get; set; } = 1500;

    public void RegisterSpawner(SpawnerOptions options, RegisterSpawnerCallback callback, IClientSocket? connection = null)
    {
        var socket = connection ?? Connection;
        if (!socket.IsConnected)
        {
            callback(null, Refusals.NotConnected);
            return;
        }
        socket.SendMessage(SvmOpCodes.RegisterSpawner, options, (status, response) =>
        {
            if (status != ResponseStatus.Success)
            {
                callback(null, response.AsString(Refusals.NoCause));
                return;
            }
            var controller = new SpawnerController(response.AsInt(), socket, options);
            _locallyCreatedSpawners[controller.SpawnerId] = controller;
            callback(controller, null);
            SpawnerRegistered?.Invoke(controller);
        });
    }

    /// <summary>
    /// Registers this process with the master server as the game server that was requested under <paramref name="spawnId"/>. The
    /// code proves that a spawner has started it for this request.
    /// </summary>
    public void RegisterSpawnedProcess(
        int spawnId, string spawnCode, RegisterSpawnedProcessCallback callback, IClientSocket? connection = null)
    {
        var socket = connection ?? Connection;
        if (!socket.IsConnected)
        {
            callback(null, Refusals.NotConnected);
            return;
        }
        var data = new RegisterSpawnedProcessPacket { SpawnId = spawnId, SpawnCode = spawnCode };
        socket.SendMessage(SvmOpCodes.RegisterSpawnedProcess, data, (status, response) =>
        {
            if (status == ResponseStatus.Success)
                callback(
                    new SpawnTaskController(spawnId, new Dictionary<string, string>().FromBytes(response.AsBytes()), socket),
                    null);
            else
                callback(null, response.AsString(Refusals.NoCause));
        });
    }

    public void FinalizeSpawnedProcess(int spawnId, CompleteSpawnedProcessCallback callback) =>
        FinalizeSpawnedProcess(spawnId, [], callback);

    public void FinalizeSpawnedProcess(
        int spawnId,
        Dictionary<string, string> finalizationData,
        CompleteSpawnedProcessCallback callback,
        IClientSocket? connection = null)
    {
        var socket = connection ?? Connection;
        if (!socket.IsConnected)
        {
            callback(false, Refusals.NotConnected);
            return;
        }
        var data = new SpawnFinalizationPacket { SpawnId = spawnId, FinalizationData = finalizationData };
        socket.SendMessage(SvmOpCodes.CompleteSpawnProcess, data, Svm.Create.SuccessCallback(callback.Invoke, Refusals.NoCause));
    }

    public void NotifyProcessStarted(int spawnId, int processId, string cmdArgs, IClientSocket? connection = null) =>
        Report(connection, SvmOpCodes.ProcessStarted,
            new SpawnedProcessStartedPacket { SpawnId = spawnId, ProcessId = processId, CmdArgs = cmdArgs }.ToBytes());

    public void NotifyProcessKilled(int spawnId, IClientSocket? connection = null) =>
        Report(connection, SvmOpCodes.ProcessKilled, EndianBitConverter.Big.GetBytes(spawnId));

    /// <summary>Tells the master server how many processes a spawner runs.</summary>
    public void UpdateProcessesCount(int spawnerId, int count, IClientSocket? connection = null) =>
        Report(connection, SvmOpCodes.UpdateSpawnerProcessesCount, new IntPairPacket { A = spawnerId, B = count }.ToBytes());

    public SpawnerController? GetController(int spawnerId) => _locallyCreatedSpawners.GetValueOrDefault(spawnerId);

    /// <remarks>A fixed name that nothing uses.</remarks>
    public IEnumerable<SpawnerController> GetLocallyCreatedSpawners() => _locallyCreatedSpawners.Values;

    /// <summary>
    /// Assigns a port to a game server until <see cref="ReleasePort"/> gives it back. If another program uses it, the game server
    /// takes the next free one.
    /// </summary>
    public int GetAvailablePort()
    {
        if (_freePorts.TryDequeue(out var port))
            return port;
        _lastPortTaken = Math.Max(_lastPortTaken + 1, PortsStartFrom);
        return _lastPortTaken;
    }

    public void ReleasePort(int port) => _freePorts.Enqueue(port);

    /// <summary>Sends a message without waiting for a response. Does nothing if there is no connection.</summary>
    private void Report(IClientSocket? connection, short opCode, byte[] data)
    {
        if ((connection ?? Connection) is { IsConnected: true } socket)
            socket.SendMessage(opCode, data);
    }
}
