using Ironvale.MasterServer.Modules.Games;

namespace Ironvale.MasterServer.Modules.Spawners;

/// <summary>
/// Requests game servers from spawners, and follows their progress. Spawners are programs that start game servers; they may run
/// on other machines.
/// </summary>
public partial class SpawnersModule : ServerModuleBehaviour
{
    // After a game server is over, its task is kept for at most this time, so that clients can still ask about it.
    private const double SecondsToRememberOver = 3600;

    // The largest number of tasks to keep in this way. It is needed because clients can request and abort processes very quickly.
    private const int MostRememberedOver = 1000;

    // A game server counts for its players' address at least this long, however soon they give it up.
    private const double SecondsToCount = 60;

    // The game servers that are over, the oldest first, with the time in seconds since the program's start.
    private readonly Queue<(SpawnTask Task, double Since)> _over = [];

    // The most bytes of a description of a spawner or of a process, and of each text in it.
    private const int LongestOptions = 8000;
    private const int LongestText = 4000;

    private int _spawnerId;
    private int _spawnTaskId;

    public event Action<RegisteredSpawner>? SpawnerRegistered;

    public event Action<RegisteredSpawner>? SpawnerDestroyed;

    public event Action<SpawnTask, IPeer>? SpawnedProcessRegistered;

    /// <summary>The permission level with which a connection may register a spawner.</summary>
    public int CreateSpawnerPermissionLevel { get; set; }

    /// <summary>
    /// The permission level that a spawned process gets when it registers with the secret code that its spawner gave it.
    /// </summary>
    public int SpawnedProcessPermissionLevel { get; set; } = 1;

    public LogLevel LogLevel { get; set; } = LogLevel.Warn;

    /// <summary>
    /// Seconds between two updates of the spawners' queues of tasks. In each update, a spawner gets at most one task.
    /// </summary>
    public float QueueUpdateFrequency { get; set; } = 0.1f;

    /// <summary>
    /// The largest number of game servers whose players all have the same IP address; 0 for no limit. Those that were requested in the
    /// last minute count even if they are over. Schools and mobile networks share one address among many players, but a single
    /// client with many connections must not use all game servers.
    /// </summary>
    public int MostOfOneAddress { get; set; } = 20;

    /// <summary>
    /// Whether every client may request game servers directly. Connections that may register spawners always can.
    /// </summary>
    public bool EnableClientSpawnRequests { get; set; }

    protected static Logger Logger { get; } = Svm.Create.Logger(nameof(SpawnersModule));

    /// <summary>The spawners by id, in the order in which they registered.</summary>
    protected OrderedDictionary<int, RegisteredSpawner> Spawners { get; } = [];

    protected Dictionary<int, SpawnTask> SpawnTasks { get; } = [];

    public override void Initialize(IServer server)
    {
        var candidates = new Sender(HasCreationPermissions, "Insufficient permissions") { Refused = ReportRefused };
        var spawners = new Sender(static peer => SpawnersOf(peer) is not null);
        var options = new MessageTerms(Sender.Anybody, LongestOptions, LongestText);
        server.SetHandler(SvmOpCodes.RegisterSpawner, options with { From = candidates }, HandlerRegisterSpawner);
        server.SetHandler(SvmOpCodes.ClientsSpawnRequest, options, HandleClientsSpawnRequest);
        server.SetHandler(SvmOpCodes.RegisterSpawnedProcess, new(Sender.Anybody, 200, 100), HandleRegisterSpawnedProcess);
        server.SetHandler(SvmOpCodes.CompleteSpawnProcess, options, HandleCompleteSpawnProcess);
        server.SetHandler(SvmOpCodes.ProcessStarted, new(spawners, LongestOptions, LongestOptions), HandleProcessStarted);
        server.SetHandler(SvmOpCodes.ProcessKilled, MessageTerms.Number(spawners), HandleProcessKilled);
        server.SetHandler(SvmOpCodes.AbortSpawnRequest, MessageTerms.Number(Sender.Anybody), HandleAbortSpawnRequest);
        server.SetHandler(SvmOpCodes.GetSpawnFinalizationData, MessageTerms.Number(Sender.Anybody), HandleGetCompletionData);
        server.SetHandler(SvmOpCodes.UpdateSpawnerProcessesCount, new(spawners, 8, 0), HandleSpawnedProcessesCount);
        StartRoutine(StartQueueUpdater());
    }

    /// <summary>Requests a game server. Returns null if no spawner can start one now.</summary>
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

    /// <summary>
    /// Requests a game server for players. Returns null if no spawner can start one now, or if <see cref="HaveEnough"/> is true
    /// for the players.
    /// </summary>
    public SpawnTask? Spawn(
        Dictionary<string, string> properties, string region, string customArgs, IReadOnlyCollection<IPeer> players)
    {
        if (HaveEnough(players))
            return null;
        var task = Spawn(properties, region, customArgs);
        task?.Addresses = AddressesOf(players);
        return task;
    }

    /// <summary>
    /// Whether none of the players' IP addresses can have another game server now. An address can't if it has reached
    /// <see cref="MostOfOneAddress"/>, or if it has at least as many game servers as there are free places, which are for others. A
    /// game server counts for each address from which it was requested.
    /// </summary>
    public bool HaveEnough(IReadOnlyCollection<IPeer> players) =>
        MostOfOneAddress > 0 && players.Count > 0 && AddressesOf(players).TrueForAll(HasEnough);

    /// <summary>Requests a game server from a certain spawner, even if that has reached its limit.</summary>
    public virtual SpawnTask Spawn(Dictionary<string, string> properties, string customArgs, RegisteredSpawner spawner)
    {
        var task = new SpawnTask(GenerateSpawnTaskId(), spawner, properties, customArgs);
        Follow(task);
        spawner.AddTaskToQueue(task);
        Logger.Debug($"Spawner was found, and spawn task created: {task}");
        return task;
    }

    public int GenerateSpawnTaskId() => _spawnTaskId++;

    public SpawnTask? GetSpawnTask(int spawnId) => SpawnTasks.GetValueOrDefault(spawnId);

    /// <summary>
    /// The spawner that has started a room's game server. After a spawner has registered anew, and for a game server that was started
    /// in another way, it is the first one on the same machine; null if there is none.
    /// </summary>
    public RegisteredSpawner? FindSpawner(RegisteredRoom room)
    {
        var starter = SpawnTasks.Values.FirstOrDefault(task => task.RegisteredPeer == room.Peer)?.Spawner;
        return starter is not null && Spawners.GetValueOrDefault(starter.SpawnerId) == starter
            ? starter
            : GetSpawners().Find(spawner => spawner.Options.MachineIp == room.Options.RoomIp);
    }

    /// <summary>
    /// The spawners that are suitable for a process with these properties, including busy ones. The base method considers only
    /// the region; an empty one means any.
    /// </summary>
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
        // Nobody will report the end of its processes. Those that have registered are followed by their own connection.
        foreach (var task in SpawnTasks.Values.Where(task => task.Spawner == spawner && task.RegisteredPeer is null
            && !task.IsAborted).ToArray())
            task.OnProcessKilled();
    }

    protected override void OnCreated() => Logger.Level = LogLevel;

    /// <summary>Keeps a new task, until some time after its game server is over.</summary>
    protected void Follow(SpawnTask task)
    {
        SpawnTasks.Add(task.SpawnId, task);
        task.Over += over => _over.Enqueue((over, Clock.RealTime));
    }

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
            foreach (var task in SpawnTasks.Values.ToArray())
                task.EndIfLate();
            ForgetOldTasks();
        }
    }

    private bool HasEnough(string address)
    {
        // Players on the master's own machine have no limit.
        if (address.Length == 0)
            return false;
        var own = SpawnTasks.Values.Where(task => task.Addresses.Contains(address)).ToList();
        var running = own.Count(static task => !task.IsOver);
        var lately = own.Count(static task => !task.IsOver || Clock.RealTime - task.RequestedAt < SecondsToCount);
        return lately >= MostOfOneAddress || (running > 0 && running >= CountFreePlaces());
    }

    private static List<string> AddressesOf(IReadOnlyCollection<IPeer> players) =>
        [.. players.Select(static player => (player as BasePeer)?.Address ?? "").Distinct()];

    private static Dictionary<int, RegisteredSpawner>? SpawnersOf(IPeer peer) =>
        (Dictionary<int, RegisteredSpawner>?)peer.GetProperty(SvmPropCodes.RegisteredSpawners);

    private void DestroySpawnersOf(IPeer peer)
    {
        peer.Disconnected -= DestroySpawnersOf;
        foreach (var spawner in SpawnersOf(peer)!.Values.ToArray())
            DestroySpawner(spawner);
    }

    /// <summary>The number of game servers that can be started now; very large if a spawner has no limit.</summary>
    private int CountFreePlaces() => Spawners.Values.Any(static spawner => spawner.Options.MaxProcesses == 0)
        ? int.MaxValue
        : Spawners.Values.Sum(static spawner => Math.Max(0, spawner.FreeSlots));

    private void ForgetOldTasks()
    {
        while (_over.TryPeek(out var oldest)
            && (_over.Count > MostRememberedOver || Clock.RealTime - oldest.Since > SecondsToRememberOver))
        {
            _over.Dequeue();
            SpawnTasks.Remove(oldest.Task.SpawnId);
        }
    }
}
