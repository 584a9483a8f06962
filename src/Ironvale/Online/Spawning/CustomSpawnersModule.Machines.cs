using System.Globalization;
using Ironvale.MasterServer.Modules.Spawners;
using Ironvale.Net;

namespace Ironvale.Online.Spawning;

/// <summary>
/// Manages the rented machines, from their start until they are stopped. On each of them runs a spawner, which is a program that
/// starts game servers.
/// </summary>
public sealed partial class CustomSpawnersModule
{
    private const string k_StopScript = "stopdgs.bat";
    private const int k_MostRegions = 16;

    // The machines are checked every k_checkInterval + 1 seconds.
    private const int k_checkInterval = 10;

    // The seconds without a game after which a machine is stopped: the shorter time if other machines of its region are free,
    // otherwise the longer one.
    private const double k_maxIdleMin = 60;
    private const double k_maxIdleMax = 240;

    private readonly Dictionary<string, List<SpawnTask>> m_TaskWaitAlocSpawner = [];
    private readonly Dictionary<string, List<InstanceGDS>> m_WaitAlocSpawner = [];

    // The spawners on rented machines, with the game time of their last activity.
    private readonly Dictionary<RegisteredSpawner, double> m_AutoAllocatedSpawner = [];

    private int m_time;

    private static string RegionOf(RegisteredSpawner spawner) =>
        spawner.Options.Region == GameConsts.k_InternationalRegion ? "" : spawner.Options.Region;

    private void WaitForMachine(SpawnTask task, string region)
    {
        if (!m_TaskWaitAlocSpawner.TryGetValue(region, out var waiting))
            m_TaskWaitAlocSpawner[region] = waiting = [];
        waiting.Add(task);
        // No further machine is rented for players who have gone.
        task.Over += _ =>
        {
            if (waiting.Remove(task))
                Logger.Debug($"Task_StatusChanged - m_waitAloc  {region} Dequeue {task}");
        };
        Logger.Debug($"Task_StatusChanged - m_waitAloc  {region} add {task}");
    }

    private void Task_StatusChanged(SpawnTask task, SpawnStatus status)
    {
        Logger.Debug($"Task_StatusChanged  {task} {task.Spawner.Options.Region} {status}");
        RenewActivity(task.Spawner);
    }

    private void RenewActivity(RegisteredSpawner spawner)
    {
        if (m_AutoAllocatedSpawner.ContainsKey(spawner))
            m_AutoAllocatedSpawner[spawner] = Clock.GameTime;
    }

    private void onSpawnerRegistered(RegisteredSpawner spawner)
    {
        var region = RegionOf(spawner);
        Logger.Info(string.Create(
            CultureInfo.InvariantCulture,
            $"{Clock.GameTime:00000.0000} - spawnerRegistered  {spawner.SpawnerId} {spawner.Options}"));
        m_WaitAlocSpawner.TryGetValue(region, out var starting);
        // The operator's own spawners may register while a machine is being rented in their region. They have no such name, and are
        // never stopped.
        if (spawner.Options.Properties?.GetValueOrDefault(KvSpawnerBehaviour.k_RentedAs) is { Length: > 0 } name)
        {
            starting?.RemoveAll(machine => machine.id == name);
            m_AutoAllocatedSpawner[spawner] = Clock.GameTime;
        }
        if (!m_TaskWaitAlocSpawner.TryGetValue(region, out var waiting))
            return;
        while (spawner.CanSpawnAnotherProcess && waiting.Count > 0)
        {
            var task = waiting[0];
            waiting.RemoveAt(0);
            task.Spawner = spawner;
            task.StatusChanged += status => Task_StatusChanged(task, status);
            spawner.AddTaskToQueue(task);
        }
        if (waiting.Count == 0 || starting?.Exists(static machine => !machine.IsOverdue) == true)
            return;
        Logger.Warn($"Maximum capacity exceeded, need more : {waiting.Count}");
        _ = new TaskNewGDS([region], m_WaitAlocSpawner, (_, state) =>
        {
            if (state == GdsState.Error)
                Abort(waiting);
        });
    }

    private void onSpawnerDestroyed(RegisteredSpawner spawner) => m_AutoAllocatedSpawner.Remove(spawner);

    private void OnTick(long tick)
    {
        if (++m_time <= k_checkInterval)
            return;
        m_time = 0;
        StopIdleMachines();
        StopLostMachines();
    }

    private void StopIdleMachines()
    {
        foreach (var (spawner, activity) in m_AutoAllocatedSpawner.ToArray())
        {
            var hasOthers = GetSpawnersInRegion(spawner.Options.Region).Count(static other => other.CanSpawnAnotherProcess) >= 2;
            if (spawner.ProcessesRunning > 0 || Clock.GameTime - activity <= (hasOthers ? k_maxIdleMin : k_maxIdleMax))
                continue;
            Logger.Info($"Stop spawer {spawner.SpawnerId} {spawner.Options}");
            DestroySpawner(spawner);
            // The spawner has reported its address itself, so it is checked before a script gets it.
            if (NetworkUtil.isIP(spawner.Options.MachineIp))
                ShellHelper.Run(k_StopScript, [spawner.Options.MachineIp]);
            else
                Logger.Error(
                    $"The machine of spawner {spawner.SpawnerId} can't be stopped: {spawner.Options.MachineIp} is no address.");
        }
    }

    /// <summary>Stops machines whose spawners haven't registered in time.</summary>
    private void StopLostMachines()
    {
        foreach (var starting in m_WaitAlocSpawner.Values)
        {
            foreach (var machine in starting.Where(static machine => machine.IsOverdue).ToArray())
            {
                starting.Remove(machine);
                Logger.Error($"timeout start instance {machine.id}");
                AbortWaiting(machine.region);
                if (!IsPlainName(machine.id))
                    continue;
                Logger.Info($"Stop instance {machine.id}");
                ShellHelper.Run(k_StopScript, ["-", machine.id], (code, _) =>
                {
                    // If the script has failed, the machine goes back into the list, so that a later check tries again.
                    if (code > 0)
                        starting.Add(machine);
                });
            }
        }
    }

    /// <summary>Aborts the requests for game servers that wait in a region, if no machine is starting there any more.</summary>
    private void AbortWaiting(string region)
    {
        if (m_WaitAlocSpawner[region].Count == 0 && m_TaskWaitAlocSpawner.TryGetValue(region, out var waiting))
            Abort(waiting);
    }

    private static void Abort(List<SpawnTask> tasks)
    {
        foreach (var task in tasks.ToArray())
            task.End();
    }
}
