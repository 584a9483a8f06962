namespace Ironvale.MasterServer.Modules.Spawners;

/// <summary>
/// A process that the master server has requested from a spawner (a program that starts game servers), from the request to the
/// end of the process.
/// </summary>
public class SpawnTask(int spawnId, RegisteredSpawner spawner, Dictionary<string, string> properties, string customArgs)
{
    private static readonly Logger Logger = Svm.Create.Logger(nameof(SpawnTask));

    private readonly List<Action<SpawnTask>> _whenDoneCallbacks = [];
    private SpawnStatus _status;

    public event Action<SpawnStatus>? StatusChanged;

    public int SpawnId { get; } = spawnId;

    /// <summary>The spawner. It can be replaced until the process has started.</summary>
    public RegisteredSpawner Spawner { get; set; } = spawner;

    /// <summary>The properties that the process gets when it registers.</summary>
    public Dictionary<string, string> Properties { get; } = properties;

    public string CustomArgs { get; } = customArgs;

    /// <summary>
    /// The code with which the process must register. It is long, because a client that guessed it would be trusted as a
    /// game server.
    /// </summary>
    public string UniqueCode { get; } = Svm.Helper.CreateRandomString(36);

    /// <summary>The client that requested the process; null if the master server itself did.</summary>
    public IPeer? Requester { get; set; }

    /// <summary>
    /// The IP address that all players for whom the process was requested have; empty if they have different ones or it is
    /// unknown.
    /// </summary>
    internal string Address { get; set; } = "";

    /// <summary>The connection of the process, after it has registered.</summary>
    public IPeer? RegisteredPeer { get; private set; }

    /// <summary>The data that the process sent when it was ready.</summary>
    public SpawnFinalizationPacket? FinalizationPacket { get; private set; }

    public SpawnStatus Status
    {
        get => _status;
        protected set
        {
            _status = value;
            StatusChanged?.Invoke(value);
            if (_status is not SpawnStatus.Finalized && !IsAborted)
                return;
            var callbacks = _whenDoneCallbacks.ToArray();
            _whenDoneCallbacks.Clear();
            foreach (var callback in callbacks)
                callback(this);
        }
    }

    public bool IsAborted => Status < SpawnStatus.None;

    public bool IsProcessStarted => Status > SpawnStatus.StartingProcess;

    public bool IsDoneStartingProcess => IsAborted || IsProcessStarted;

    /// <summary>Whether the spawner's number of running processes includes this one.</summary>
    internal bool IsCounted { get; private set; }

    /// <summary>When the request was sent to the spawner, in seconds since the program's start; null before that.</summary>
    internal double? SentAt { get; set; }

    /// <summary>
    /// When the master server noticed that the task has ended or its spawner is gone, in seconds since the program's start; null
    /// before that.
    /// </summary>
    internal double? OverSince { get; set; }

    /// <summary>
    /// Calls back once: when the process reports that it is ready, or when the task is aborted or ends before that.
    /// </summary>
    public SpawnTask WhenDone(Action<SpawnTask> callback)
    {
        _whenDoneCallbacks.Add(callback);
        return this;
    }

    public virtual void Abort()
    {
        if (Status == SpawnStatus.Finalized)
            return;
        Status = SpawnStatus.Aborting;
        KillSpawnedProcess();
    }

    public virtual void KillSpawnedProcess() => Spawner.SendKillRequest(SpawnId, (isKilled, error) =>
    {
        // The spawner's report about the end may have arrived first.
        if (Status != SpawnStatus.Killed)
            Status = SpawnStatus.Aborted;
        if (!isKilled)
            Logger.Warn($"Spawned Process might not have been killed: msgServer -> {error}");
    });

    public void OnProcessStarted()
    {
        if (!IsCounted)
        {
            IsCounted = true;
            Spawner.OnProcessStarted();
        }
        if (!IsDoneStartingProcess)
            Status = SpawnStatus.WaitingForProcess;
    }

    public void OnProcessKilled()
    {
        if (Status == SpawnStatus.Killed)
        {
            Logger.Error($"{this} always killed!!");
            return;
        }
        // The end of a process that failed to start is reported too, but it was never counted.
        if (IsCounted)
            Spawner.OnProcessKilled();
        IsCounted = false;
        Status = SpawnStatus.Killed;
    }

    public void OnRegistered(IPeer peer)
    {
        RegisteredPeer = peer;
        if (Status is >= SpawnStatus.None and < SpawnStatus.ProcessRegistered)
            Status = SpawnStatus.ProcessRegistered;
    }

    public void OnFinalized(SpawnFinalizationPacket packet)
    {
        FinalizationPacket = packet;
        if (Status is >= SpawnStatus.None and < SpawnStatus.Finalized)
            Status = SpawnStatus.Finalized;
    }

    public override string ToString() => $"[SpawnTask: id - {SpawnId}]";
}
