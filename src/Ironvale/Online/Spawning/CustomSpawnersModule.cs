using Ironvale.MasterServer.Core.Accounts;
using Ironvale.MasterServer.Core.Logging;
using Ironvale.MasterServer.Core.Messages;
using Ironvale.MasterServer.Core.Servers;
using Ironvale.MasterServer.Modules.Games;
using Ironvale.MasterServer.Modules.Spawners;
using Ironvale.Online.Matchmaking;

namespace Ironvale.Online.Spawning;

/// <summary>
/// Starts game servers near their players: in the first of the wanted regions that has room, otherwise in any other. If all are
/// full, the operator's scripts rent another machine. The spawner there, a program that starts game servers, takes over the
/// waiting tasks.
/// </summary>
public sealed partial class CustomSpawnersModule : SpawnersModule
{
    private static readonly string[] k_BackupZones = ["us-east1-b", GameConsts.k_DefaultRegion];

    // The seconds after an attempt to rent a machine early until the next one. Each runs the operator's scripts, and any player can
    // cause it.
    private const double k_timeToRentEarlyAgain = 60;

    // The spawner of tasks for which a machine is still being rented.
    private static readonly RegisteredSpawner s_nullRegister = MakeNullRegister();

    // The attempt to rent a machine before a match needs it; null if there is none.
    private TaskNewGDS? m_early;
    private double m_nextEarly;

    /// <summary>No more machines are rented in a region that has this many spawners; 0 for no limit.</summary>
    public int m_maxAlocation { get; set; }

    /// <summary>Whether a game server has no spawner yet, because a machine is still being rented for it.</summary>
    public static bool IsRenting(SpawnTask task) => task.Spawner == s_nullRegister;

    public override void Initialize(IServer server)
    {
        base.Initialize(server);
        server.SetHandler(CustomOpCodes.PreInitMatch, MessageTerms.Text(Sender.Player, 1000), HandlePreInitMatch);
    }

    /// <param name="properties">The properties of the game.</param>
    /// <param name="region">The wanted regions, separated by semicolons, the best one first; empty for any.</param>
    /// <param name="customArgs">Additional arguments for the process.</param>
    public override SpawnTask? Spawn(Dictionary<string, string> properties, string region, string customArgs)
    {
        var regions = region.Split(';');
        foreach (var one in regions)
        {
            if (GetFilteredSpawners(properties, one).Find(static spawner => spawner.CanSpawnAnotherProcess) is { } free)
                return Spawn(properties, customArgs, free);
        }
        // Players measure distances by pings, which many firewalls block, so the wanted regions may not be complete.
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

    /// <summary>Creates a task that waits for a rented machine; null if no region may have another one.</summary>
    private SpawnTask? AllocNewSpawner(Dictionary<string, string> properties, string[] regions, string customArgs)
    {
        var open = FindOpenRegions(regions);
        if (open.Count == 0)
            return null;
        LogSpawners();
        var task = new SpawnTask(GenerateSpawnTaskId(), s_nullRegister, properties, customArgs);
        Follow(task);
        _ = new TaskNewGDS(open, m_WaitAlocSpawner, (region, state) =>
        {
            if (task.IsOver)
                return;
            // An aborted task informs the waiting players, who would otherwise wait for ever.
            if (state == GdsState.Error)
                task.End();
            else
                WaitForMachine(task, region);
        });
        return task;
    }

    /// <summary>
    /// Rents a machine early, while the sender of the message still waits for other players, if all machines are busy. One in
    /// another region counts too, because <see cref="Spawn(Dictionary{string, string}, string, string)"/> would use it.
    /// </summary>
    private void HandlePreInitMatch(IIncommingMessage message)
    {
        if (m_early is not null || Clock.GameTime < m_nextEarly || !message.Peer.HasExtension<IUserExtension>())
            return;
        if (GetSpawners().Exists(static spawner => spawner.CanSpawnAnotherProcess))
            return;
        if (FindOpenRegions(message.AsString().Split(';')) is not { Count: > 0 } open)
            return;
        LogSpawners();
        m_early = new TaskNewGDS(open, m_WaitAlocSpawner, (_, _) =>
        {
            m_early = null;
            m_nextEarly = Clock.GameTime + k_timeToRentEarlyAgain;
        });
    }

    /// <summary>
    /// The given regions and the backup zones, without those where no machine may be rented. The given names come from players
    /// and are passed to a script, so only names of letters, digits and hyphens are used.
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
        var rooms = (Server!.GetModule<RoomsModule>()?.GetAllRooms() ?? []).ToLookup(FindSpawner);
        Logger.Info($"Spawner Info: count {Spawners.Count}" + string.Concat(Spawners.Values.Select(spawner =>
            $"\n{spawner}" + string.Concat(rooms[spawner].Select(static room => $"\n  {room}")))));
    }
}
