namespace Ironvale.MasterServer.Modules.Spawners;

/// <summary>Has game servers started by spawners on other machines, and follows each until it is ready.</summary>
public partial class SpawnersModule : ServerModuleBehaviour
{
    // Long enough for anybody who still wants to ask about a task.
    private const double SecondsToRememberOver = 3600;

    // Clients may ask for processes and give them up as fast as they can write.
    private const int MostRememberedOver = 1000;

    // A process that takes longer hangs, and whoever waits for it should be told. It is not just slow: another one in its place
    // would only make an overloaded machine slower.
    private const double SecondsToBecomeReady = 180;

    // Friends in one house may play different games, but a stranger with many connections doesn't take all there are.
    private const int MostOfOneAddress = 5;

    private int _spawnerId;
    private int _spawnTaskId;

    public event Action<RegisteredSpawner>? SpawnerRegistered;

    public event Action<RegisteredSpawner>? SpawnerDestroyed;

    public event Action<SpawnTask, IPeer>? SpawnedProcessRegistered;

    /// <summary>What a connection needs to register a spawner.</summary>
    public int CreateSpawnerPermissionLevel { get; set; }

    /// <summary>What a process gets that shows the code with which it was started.</summary>
    public int SpawnedProcessPermissionLevel { get; set; } = 1;

    public LogLevel LogLevel { get; set; } = LogLevel.Warn;

    /// <summary>Seconds of game time between two passes over the queues; each spawner gets one task per pass.</summary>
    public float QueueUpdateFrequency { get; set; } = 0.1f;

    /// <summary>Whether anybody may ask for processes. Those who may run spawners always can.</summary>
    public bool EnableClientSpawnRequests { get; set; }

    protected static Logger Logger { get; } = Svm.Create.Logger(nameof(SpawnersModule));

    /// <summary>In the order in which they registered.</summary>
    protected OrderedDictionary<int, RegisteredSpawner> Spawners { get; } = [];

    protected Dictionary<int, SpawnTask> SpawnTasks { get; } = [];

    public override void Initialize(IServer server)
    {
        server.SetHandler(SvmOpCodes.RegisterSpawner, HandlerRegisterSpawner);
        server.SetHandler(SvmOpCodes.ClientsSpawnRequest, HandleClientsSpawnRequest);
        server.SetHandler(SvmOpCodes.RegisterSpawnedProcess, HandleRegisterSpawnedProcess);
        server.SetHandler(SvmOpCodes.CompleteSpawnProcess, HandleCompleteSpawnProcess);
        server.SetHandler(SvmOpCodes.ProcessStarted, HandleProcessStarted);
        server.SetHandler(SvmOpCodes.ProcessKilled, HandleProcessKilled);
        server.SetHandler(SvmOpCodes.AbortSpawnRequest, HandleAbortSpawnRequest);
        server.SetHandler(SvmOpCodes.GetSpawnFinalizationData, HandleGetCompletionData);
        server.SetHandler(SvmOpCodes.UpdateSpawnerProcessesCount, HandleSpawnedProcessesCount);
        StartRoutine(StartQueueUpdater());
    }

    /// <summary>Null when no spawner can take it.</summary>
    public SpawnTask? Spawn(Dictionary<string, string> properties) => Spawn(properties, "");

    public SpawnTask? Spawn(Dictionary<string, string> properties, string region) => Spawn(properties, region, "");

    public virtual SpawnTask? Spawn(Dictionary<string, string> properties, string region, string customArgs)
    {
        var spawners = GetFilteredSpawners(properties, region);
        if (spawners.Count == 0)
        {
            Logger.Warn($"No spawner was returned after filtering. {(region.Length == 0 ? "" : $"Region: {region}")}");
            return null;
        }
        var free = spawners.OrderByDescending(spawner => spawner.FreeSlots)
            .FirstOrDefault(spawner => spawner.CanSpawnAnotherProcess);
        return free is null ? null : Spawn(properties, customArgs, free);
    }

    /// <summary>The same for players, unless they <see cref="HaveEnough"/>.</summary>
    public SpawnTask? Spawn(
        Dictionary<string, string> properties, string region, string customArgs, IReadOnlyCollection<IPeer> players)
    {
        if (HaveEnough(players))
            return null;
        var task = Spawn(properties, region, customArgs);
        task?.Address = CommonAddress(players);
        return task;
    }

    /// <summary>Whether players who all come from one address have as many game servers there as they may.</summary>
    public bool HaveEnough(IReadOnlyCollection<IPeer> players) => CommonAddress(players) is { Length: > 0 } address
        && SpawnTasks.Values.Count(task => task.Address == address && IsUnderWay(task)) >= MostOfOneAddress;

    /// <summary>Queues it on that spawner, whatever its load.</summary>
    public virtual SpawnTask Spawn(Dictionary<string, string> properties, string customArgs, RegisteredSpawner spawner)
    {
        var task = new SpawnTask(GenerateSpawnTaskId(), spawner, properties, customArgs);
        SpawnTasks.Add(task.SpawnId, task);
        spawner.AddTaskToQueue(task);
        Logger.Debug($"Spawner was found, and spawn task created: {task}");
        return task;
    }

    public int GenerateSpawnTaskId() => _spawnTaskId++;

    public SpawnTask? GetSpawnTask(int spawnId) => SpawnTasks.GetValueOrDefault(spawnId);

    /// <summary>The region alone filters, an empty one not at all.</summary>
    public virtual List<RegisteredSpawner> GetFilteredSpawners(Dictionary<string, string> properties, string region) =>
        GetSpawners(region);

    public virtual List<RegisteredSpawner> GetSpawners() => [.. Spawners.Values];

    public virtual List<RegisteredSpawner> GetSpawners(string region) =>
        region.Length == 0 ? GetSpawners() : GetSpawnersInRegion(region);

    public virtual List<RegisteredSpawner> GetSpawnersInRegion(string region) =>
        [.. Spawners.Values.Where(spawner => spawner.Options.Region == region)];

    public virtual RegisteredSpawner CreateSpawner(IPeer peer, SpawnerOptions options)
    {
        var spawner = new RegisteredSpawner(_spawnerId++, peer, options);
        if (SpawnersOf(peer) is not { } own)
        {
            own = [];
            peer.SetProperty(SvmPropCodes.RegisteredSpawners, own);
            peer.Disconnected += DestroySpawnersOf;
        }
        own.Add(spawner.SpawnerId, spawner);
        Spawners.Add(spawner.SpawnerId, spawner);
        SpawnerRegistered?.Invoke(spawner);
        return spawner;
    }

    public void DestroySpawner(RegisteredSpawner spawner)
    {
        SpawnersOf(spawner.Peer)?.Remove(spawner.SpawnerId);
        Spawners.Remove(spawner.SpawnerId);
        SpawnerDestroyed?.Invoke(spawner);
        // Nobody would ever report on processes that have no connection of their own.
        foreach (var task in SpawnTasks.Values.Where(task => task.Spawner == spawner && task.RegisteredPeer is null
            && !task.IsAborted).ToArray())
            task.OnProcessKilled();
    }

    protected override void OnCreated() => Logger.Level = LogLevel;

    protected virtual bool HasCreationPermissions(IPeer peer) => Server!.HasPermission(peer, CreateSpawnerPermissionLevel);

    protected virtual bool CanClientSpawn(IPeer peer, ClientsSpawnRequestPacket data) =>
        EnableClientSpawnRequests || HasCreationPermissions(peer);

    protected virtual IEnumerator<Wait?> StartQueueUpdater()
    {
        while (true)
        {
            yield return Wait.Seconds(QueueUpdateFrequency);
            foreach (var spawner in GetSpawners())
                spawner.UpdateQueue();
            GiveUpLateTasks();
            ForgetOldTasks();
        }
    }

    private static string CommonAddress(IReadOnlyCollection<IPeer> players)
    {
        var address = (players.FirstOrDefault() as BasePeer)?.Address ?? "";
        return players.All(player => player is BasePeer peer && peer.Address == address) ? address : "";
    }

    private static bool IsUnderWay(SpawnTask task) => !task.IsAborted && task.RegisteredPeer is not { IsConnected: false };

    private static Dictionary<int, RegisteredSpawner>? SpawnersOf(IPeer peer) =>
        (Dictionary<int, RegisteredSpawner>?)peer.GetProperty(SvmPropCodes.RegisteredSpawners);

    private void DestroySpawnersOf(IPeer peer)
    {
        peer.Disconnected -= DestroySpawnersOf;
        foreach (var spawner in SpawnersOf(peer)!.Values.ToArray())
            DestroySpawner(spawner);
    }

    private void GiveUpLateTasks()
    {
        foreach (var task in SpawnTasks.Values.ToArray())
        {
            if (task.IsAborted || task.Status == SpawnStatus.Finalized || !(Clock.RealTime - task.SentAt > SecondsToBecomeReady))
                continue;
            Logger.Error($"{task} is given up: its process didn't become ready in {SecondsToBecomeReady} seconds.");
            task.Abort();
        }
    }

    private void ForgetOldTasks()
    {
        var count = 0;
        foreach (var task in SpawnTasks.Values.OrderByDescending(task => task.SpawnId))
        {
            if (!task.IsAborted && task.Spawner.Peer.IsConnected)
                continue;
            task.OverSince ??= Clock.RealTime;
            if (++count > MostRememberedOver || Clock.RealTime - task.OverSince > SecondsToRememberOver)
                SpawnTasks.Remove(task.SpawnId);
        }
    }
}
