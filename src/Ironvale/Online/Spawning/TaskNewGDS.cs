using System.Globalization;
using System.Text.RegularExpressions;
using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Core.Logging;

namespace Ironvale.Online.Spawning;

/// <summary>An attempt to rent a machine in one of several regions, which are tried in order.</summary>
public sealed partial class TaskNewGDS
{
    private const string k_StartScript = "newdgs.bat";
    private const double k_timeOutWait = 600;

    // The regions for which the script that rents machines is running now. All attempts share this list.
    private static readonly List<string> s_waitResult = [];

    private static readonly Logger Logger = Svm.Create.Logger(nameof(TaskNewGDS), LogLevel.Info);

    private readonly string m_TaskId = Svm.Helper.CreateRandomString(6);
    private readonly Queue<string> m_avaliableRegions;
    private readonly Dictionary<string, List<InstanceGDS>> m_ref_AutoAllocCount;
    private readonly Action<string, GdsState> m_actionResult;
    private readonly double m_startTime = Clock.GameTime;
    private string m_currentRegion = "";

    static TaskNewGDS() => GameLoop.Resetting += s_waitResult.Clear;

    /// <param name="regions">The regions in the order in which they are tried.</param>
    /// <param name="starting">The starting machines by region. This object adds its own.</param>
    /// <param name="actionResult">Called once with the region and the result, never inside the constructor.</param>
    public TaskNewGDS(
        IEnumerable<string> regions, Dictionary<string, List<InstanceGDS>> starting, Action<string, GdsState> actionResult)
    {
        m_avaliableRegions = new Queue<string>(regions);
        m_ref_AutoAllocCount = starting;
        m_actionResult = actionResult;
        Logger.Info(string.Create(
            CultureInfo.InvariantCulture, $"TryNewDGR - TaskId: {m_TaskId} - startTime {m_startTime:00000.0000}"));
        KvQueueRunner.RunOnGameThread(TryNext);
    }

    private double Elapsed => Clock.GameTime - m_startTime;

    [GeneratedRegex(@"\b(?:https?://|www\.)\S+(instances)\S+\b")]
    private static partial Regex s_urlRegex { get; }

    /// <summary>Finds the machine's name in the script's output: the last part of its address. Empty if there is none.</summary>
    internal static string FindInstanceName(string output) =>
        s_urlRegex.Match(output) is { Success: true, Value: var address } ? address[(address.LastIndexOf('/') + 1)..] : "";

    private void TryNext()
    {
        if (!m_avaliableRegions.TryPeek(out var region))
        {
            Logger.Error($"TaskId: {m_TaskId} - Error no regions free");
            m_actionResult(m_currentRegion, GdsState.Error);
            return;
        }
        if (s_waitResult.Contains(region) && Elapsed <= k_timeOutWait)
        {
            Logger.Debug($"TaskId: {m_TaskId} - wait 1s, time wait: {Elapsed}, region {region} in progress. "
                + $"Total regions in progress: {string.Join(';', s_waitResult)}");
            KvQueueRunner.ExecuteAfterTime(1, TryNext);
            return;
        }
        if (s_waitResult.Remove(region))
            Logger.Warn($"TaskId: {m_TaskId} - TimeOut wait , region {region} in progress. "
                + $"Regions in progress: {string.Join(';', s_waitResult)}");
        m_currentRegion = m_avaliableRegions.Dequeue();
        if (m_ref_AutoAllocCount.TryGetValue(region, out var starting) && starting.Exists(static machine => !machine.IsOverdue))
        {
            Logger.Info($"TaskId: {m_TaskId} - region {region} BootInProgress");
            m_actionResult(region, GdsState.BootInProgress);
            return;
        }
        s_waitResult.Add(region);
        Logger.Info($"TaskId: {m_TaskId} - newSpawnerServerGDS , region {region}");
        ShellHelper.Run(
            k_StartScript,
            [region, $"v{KvSystemInfo.getApplicationVersion().ToString().Replace('.', '-')}"],
            (code, output) =>
            {
                s_waitResult.Remove(region);
                TakeResult(region, code, output.Trim());
            });
    }

    private void TakeResult(string region, int code, string output)
    {
        Logger.Info($"TryNewDGR - TaskId: {m_TaskId} - region {region} - pResultCode {code} - {output} - time: {Elapsed}");
        if (code is < 0 or >= (int)GdsState.Error)
        {
            Logger.Error($"TaskId: {m_TaskId} - Error spawner new DGR: {output}");
            TryNext();
            return;
        }
        if (code != (int)GdsState.BootInProgress)
        {
            if (!m_ref_AutoAllocCount.TryGetValue(region, out var starting))
                m_ref_AutoAllocCount[region] = starting = [];
            starting.Add(new InstanceGDS(FindInstanceName(output), region, Clock.GameTime));
        }
        m_actionResult(region, (GdsState)code);
    }
}
