namespace Ironvale.MasterServer.Modules.Spawners;

/// <summary>What spawners and the processes they start tell the master.</summary>
public sealed class SvmSpawnersServer(IClientSocket connection) : SvmBaseClient(connection)
{
    private const string NotConnected = "Not connected";
    private const string UnknownError = "Unknown Error";

    private readonly Dictionary<int, SpawnerController> _locallyCreatedSpawners = [];
    private readonly PortPool _ports = new();

    public event Action<SpawnerController>? SpawnerRegistered;

    /// <summary>Whether a spawner started this process.</summary>
    public bool IsSpawnedProccess { get; } = Svm.Args.IsProvided(Svm.Args.Names.SpawnCode);

    public int PortsStartFrom { get; set; } = 1500;

    public void RegisterSpawner(SpawnerOptions options, RegisterSpawnerCallback callback, IClientSocket? connection = null)
    {
        var socket = connection ?? Connection;
        if (!socket.IsConnected)
        {
            callback(null, NotConnected);
            return;
        }
        socket.SendMessage(SvmOpCodes.RegisterSpawner, options, (status, response) =>
        {
            if (status != ResponseStatus.Success)
            {
                callback(null, response.AsString(UnknownError));
                return;
            }
            var controller = new SpawnerController(response.AsInt(), socket, options);
            _locallyCreatedSpawners[controller.SpawnerId] = controller;
            callback(controller, null);
            SpawnerRegistered?.Invoke(controller);
        });
    }

    /// <summary>The code proves that this is the process which the master wanted.</summary>
    public void RegisterSpawnedProcess(
        int spawnId, string spawnCode, RegisterSpawnedProcessCallback callback, IClientSocket? connection = null)
    {
        var socket = connection ?? Connection;
        if (!socket.IsConnected)
        {
            callback(null, NotConnected);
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
                callback(null, response.AsString(UnknownError));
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
            callback(false, NotConnected);
            return;
        }
        var data = new SpawnFinalizationPacket { SpawnId = spawnId, FinalizationData = finalizationData };
        socket.SendMessage(SvmOpCodes.CompleteSpawnProcess, data, Svm.Create.SuccessCallback(callback.Invoke, UnknownError));
    }

    public void NotifyProcessStarted(int spawnId, int processId, string cmdArgs, IClientSocket? connection = null) =>
        Report(connection, SvmOpCodes.ProcessStarted,
            new SpawnedProcessStartedPacket { SpawnId = spawnId, ProcessId = processId, CmdArgs = cmdArgs }.ToBytes());

    public void NotifyProcessKilled(int spawnId, IClientSocket? connection = null) =>
        Report(connection, SvmOpCodes.ProcessKilled, EndianBitConverter.Big.GetBytes(spawnId));

    /// <summary>Replaces the master's own count.</summary>
    public void UpdateProcessesCount(int spawnerId, int count, IClientSocket? connection = null) =>
        Report(connection, SvmOpCodes.UpdateSpawnerProcessesCount, new IntPairPacket { A = spawnerId, B = count }.ToBytes());

    public SpawnerController? GetController(int spawnerId) => _locallyCreatedSpawners.GetValueOrDefault(spawnerId);

    public IEnumerable<SpawnerController> GetLocallyCreatedSpawners() => _locallyCreatedSpawners.Values;

    /// <summary>
    /// The port that has been free for the longest time, else the next new one. Other spawners of this machine get others.
    /// </summary>
    public int GetAvailablePort() => _ports.Take(PortsStartFrom);

    public void ReleasePort(int port) => _ports.Release(port);

    /// <summary>Nobody answers, and without a connection nothing happens.</summary>
    private void Report(IClientSocket? connection, short opCode, byte[] data)
    {
        if ((connection ?? Connection) is { IsConnected: true } socket)
            socket.SendMessage(opCode, data);
    }
}
