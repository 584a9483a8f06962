namespace Ironvale.MasterServer.Modules.Spawners;

/// <summary>
/// What the master server knows of a spawner, which is a process that starts game servers. Each task in its queue is the start of
/// one game server.
/// </summary>
public class RegisteredSpawner(int spawnerId, IPeer peer, SpawnerOptions options)
{
    private static readonly Logger Logger = Svm.Create.Logger(nameof(RegisteredSpawner));

    // A spawner answers as soon as it has started a process.
    private const int SecondsToAnswer = 10;

    // The tasks whose process the spawner hasn't been asked to start yet, the oldest first.
    private readonly List<SpawnTask> _queue = [];

    // The tasks whose process the spawner is starting.
    private readonly List<SpawnTask> _starting = [];

    // Whether the spawner hasn't answered the last request in time and has said nothing since. It gets no other one meanwhile.
    private bool _isSilent;

    public delegate void KillRequestCallback(bool isKilled, string? error);

    /// <summary>The number of processes that a spawner may be starting at the same time.</summary>
    public static int MaxConcurrentRequests { get; set; } = 8;

    public int SpawnerId { get; } = spawnerId;

    public IPeer Peer { get; } = peer;

    public SpawnerOptions Options { get; } = options;

    /// <summary>
    /// The number of processes that the spawner runs. Only the spawner knows it, and says it when it registers and after each start
    /// and end.
    /// </summary>
    public int ProcessesRunning { get; private set; } = options.ProcessesRunning;

    /// <summary>
    /// The number of further processes that can be started. For a spawner without a limit it is 0 or negative, so that
    /// others are preferred.
    /// </summary>
    public int FreeSlots => Options.MaxProcesses - Load;

    public bool CanSpawnAnotherProcess => !_isSilent && (Options.MaxProcesses == 0 || Load < Options.MaxProcesses);

    // Tasks whose processes haven't started yet count too, so that the limit isn't exceeded.
    private int Load => ProcessesRunning + _queue.Count + _starting.Count;

    public void AddTaskToQueue(SpawnTask task)
    {
        _queue.Add(task);
        task.Over += Forget;
    }

    /// <summary>
    /// Sends the next task to the spawner, unless it is already starting as many processes as it may at the same time.
    /// </summary>
    public void UpdateQueue()
    {
        if (!Peer.IsConnected || _queue.Count == 0 || _starting.Count >= MaxConcurrentRequests)
            return;
        var task = _queue[0];
        _queue.RemoveAt(0);
        _starting.Add(task);
        SendSpawnRequest(task);
    }

    public void SendKillRequest(int spawnId, KillRequestCallback callback) =>
        Peer.SendMessage(SvmOpCodes.KillSpawnedProcess, new KillSpawnedProcessPacket { SpawnerId = SpawnerId, SpawnId = spawnId },
            (status, response) =>
            {
                _isSilent &= status == ResponseStatus.Timeout;
                callback(status == ResponseStatus.Success, response.AsString());
            });

    public void UpdateProcessesCount(int count)
    {
        _isSilent = false;
        ProcessesRunning = count;
    }

    /// <summary>
    /// The spawner reports a start. It says the new number of processes next, unless it has its own way to start them; such a spawner
    /// only reports the starts and ends.
    /// </summary>
    public void OnProcessStarted(SpawnTask task)
    {
        Forget(task);
        _isSilent = false;
        ProcessesRunning++;
    }

    public void OnProcessKilled() => ProcessesRunning = Math.Max(0, ProcessesRunning - 1);

    public override string ToString() =>
        $"SpawnerId {SpawnerId}, ProcessesRunning {ProcessesRunning}, FreeSlots {FreeSlots}, Options {Options}";

    private void Forget(SpawnTask task)
    {
        _queue.Remove(task);
        _starting.Remove(task);
    }

    private void SendSpawnRequest(SpawnTask task)
    {
        task.OnSent();
        var request = new SpawnRequestPacket
        {
            SpawnerId = SpawnerId,
            SpawnId = task.SpawnId,
            SpawnCode = task.UniqueCode,
            CustomArgs = task.CustomArgs,
            Properties = task.Properties,
        };
        Peer.SendMessage(SvmOpCodes.SpawnRequest, request, (status, response) =>
        {
            if (status == ResponseStatus.Success)
                return;
            _isSilent = status == ResponseStatus.Timeout;
            task.End();
            Logger.Error($"Spawn request was not handled. Status: {status} | {response.AsString(Refusals.NoCause)}");
        }, SecondsToAnswer);
    }
}
