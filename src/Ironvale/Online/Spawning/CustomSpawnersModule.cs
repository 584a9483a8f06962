using Ironvale.MasterServer.Core.Accounts;
using Ironvale.MasterServer.Core.Logging;
using Ironvale.MasterServer.Core.Messages;
using Ironvale.MasterServer.Core.Servers;
using Ironvale.MasterServer.Modules.Rooms;
using Ironvale.MasterServer.Modules.Spawners;
using Ironvale.Online.Matchmaking;

namespace Ironvale.Online.Spawning;

/// <summary>
/// Starts game servers near their players: of the regions that they wish, the first with room gets them, else any other. When all
/// are full, the operator's scripts rent another machine, whose spawner takes over what waits for it.
/// </summary>
public sealed partial class CustomSpawnersModule : SpawnersModule
{
    private static readonly string[] k_BackupZones = ["us-east1-b", GameConsts.k_DefaultRegion];

    // Stands for the machine that is being rented.
    private static readonly RegisteredSpawner s_nullRegister = MakeNullRegister();

    // The attempt to rent a machine before a match needs it; null when there is none.
    private TaskNewGDS? m_early;

    /// <summary>How many spawners a region may have before no more machines are rented there; 0 for any number.</summary>
    public int m_maxAlocation { get; set; }

    public override void Initialize(IServer server)
    {
        base.Initialize(server);
        server.SetHandler(CustomOpCodes.PreInitMatch, HandlePreInitMatch);
    }

    /// <param name="properties">Of the game.</param>
    /// <param name="region">The regions with semicolons between, the best one first; empty for any.</param>
    /// <param name="customArgs">More arguments for the process.</param>
    public override SpawnTask? Spawn(Dictionary<string, string> properties, string region, string customArgs)
    {
        var regions = region.Split(';');
        foreach (var one in regions)
        {
            if (GetFilteredSpawners(properties, one).Find(static spawner => spawner.CanSpawnAnotherProcess) is { } free)
                return Spawn(properties, customArgs, free);
        }
        // Players find only regions near whose servers answer pings, which many firewalls don't let through.
        return GetFilteredSpawners(properties, "").Find(static spawner => spawner.CanSpawnAnotherProcess) is { } distant
            ? Spawn(properties, customArgs, distant)
            : AllocNewSpawner(properties, regions, customArgs);
    }

    public override SpawnTask Spawn(Dictionary<string, string> properties, string customArgs, RegisteredSpawner spawner)
    {
        var task = base.Spawn(properties, customArgs, spawner);
        task.StatusChanged += status => Task_StatusChanged(task, status);
        RenewActivity(spawner);
        return task;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        SpawnerRegistered += onSpawnerRegistered;
        SpawnerDestroyed += onSpawnerDestroyed;
        KvQueueRunner.OnTick += OnTick;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        KvQueueRunner.OnTick -= OnTick;
    }

    private static RegisteredSpawner MakeNullRegister() => new(-1, new nullPeer(), new SpawnerOptions());

    /// <summary>Null when no region may have another machine.</summary>
    private SpawnTaskNewGDS? AllocNewSpawner(Dictionary<string, string> properties, string[] regions, string customArgs)
    {
        var open = FindOpenRegions(regions);
        if (open.Count == 0)
            return null;
        LogSpawners();
        var task = new SpawnTaskNewGDS(GenerateSpawnTaskId(), s_nullRegister, properties, customArgs);
        SpawnTasks.Add(task.SpawnId, task);
        _ = new TaskNewGDS(open, m_WaitAlocSpawner, (region, state) =>
        {
            if (task.IsAborted)
                return;
            // An aborted task tells the waiting players, who would otherwise wait for ever.
            if (state == GdsState.Error)
                task.Abort();
            else
                WaitForMachine(task, region);
        });
        return task;
    }

    /// <summary>Rents a machine, if one is needed, while the player still waits for others.</summary>
    private void HandlePreInitMatch(IIncommingMessage message)
    {
        if (m_early is not null || !message.Peer.HasExtension<IUserExtension>())
            return;
        var regions = message.AsString().Split(';');
        if (regions.Any(region => GetSpawners(region).Exists(static spawner => spawner.CanSpawnAnotherProcess)))
            return;
        if (FindOpenRegions(regions) is not { Count: > 0 } open)
            return;
        LogSpawners();
        m_early = new TaskNewGDS(open, m_WaitAlocSpawner, (_, _) => m_early = null);
    }

    /// <summary>
    /// Where machines may be rented for players who want these regions. Players write them, and they reach a script: only names
    /// of letters, digits and hyphens do.
    /// </summary>
    private List<string> FindOpenRegions(string[] regions) =>
    [
        .. regions.Take(k_MostRegions).Concat(k_BackupZones).Distinct()
            .Where(static region => region != GameConsts.k_InternationalRegion && IsPlainName(region))
            .Where(region => m_maxAlocation <= 0 || GetSpawnersInRegion(region).Count < m_maxAlocation),
    ];

    private static bool IsPlainName(string name) =>
        name.Length > 0 && name.All(static letter => char.IsAsciiLetterOrDigit(letter) || letter == '-');

    private void LogSpawners()
    {
        if (!Logger.IsLogging(LogLevel.Info))
            return;
        var rooms = Server!.GetModule<RoomsModule>()?.GetAllRooms().ToList() ?? [];
        Logger.Info($"Spawner Info: count {Spawners.Count}" + string.Concat(Spawners.Values.Select(spawner =>
            $"\n{spawner}"
                + string.Concat(rooms.Where(room => room.Options.RoomIp == spawner.Options.MachineIp)
                    .Select(static room => $"\n  {room}")))));
    }
}
