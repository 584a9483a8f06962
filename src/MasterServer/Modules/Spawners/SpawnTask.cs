namespace Ironvale.MasterServer.Modules.Spawners;

/// <summary>One process that the master wants started, from the request to its end.</summary>
public class SpawnTask(int spawnId, RegisteredSpawner spawner, Dictionary<string, string> properties, string customArgs)
{
    private static readonly Logger Logger = Svm.Create.Logger(nameof(SpawnTask));

    private readonly List<Action<SpawnTask>> _whenDoneCallbacks = [];
    private SpawnStatus _status;

    public event Action<SpawnStatus>? StatusChanged;

    public int SpawnId { get; } = spawnId;

    /// <summary>Another one may take it over before the process has started.</summary>
    public RegisteredSpawner Spawner { get; set; } = spawner;

    /// <summary>The process gets them when it registers.</summary>
    public Dictionary<string, string> Properties { get; } = properties;

    public string CustomArgs { get; } = customArgs;

    /// <summary>The process must show it. Nobody guesses it: it makes a stranger one of the master's own servers.</summary>
    public string UniqueCode { get; } = Svm.Helper.CreateRandomString(36);

    /// <summary>The client that asked for it; null when a module did.</summary>
    public IPeer? Requester { get; set; }

    /// <summary>Where all come from for whom it was begun; empty when that is more than one place, or unknown.</summary>
    internal string Address { get; set; } = "";

    /// <summary>The process's own connection, once it has registered.</summary>
    public IPeer? RegisteredPeer { get; private set; }

    /// <summary>What the process reported when it was ready.</summary>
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

    /// <summary>Whether the spawner counts its process among the running ones.</summary>
    internal bool IsCounted { get; private set; }

    /// <summary>When its spawner was asked for the process, in seconds of real time.</summary>
    internal double? SentAt { get; set; }

    /// <summary>Since when nothing can happen to it any more, in seconds of real time.</summary>
    internal double? OverSince { get; set; }

    /// <summary>Called once, when the task is finalised or has ended.</summary>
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
        // The report of its end may have been faster.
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
        // One that never started is reported too, but was never counted.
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
