using Ironvale.Profile;

namespace Ironvale.Services;

public static partial class AnalyticsManager
{
    /// <summary>Once per start of the program: on what it runs, and whether it is new here.</summary>
    public static void appStart()
    {
        Log.Info($"System memory: {Device.MemoryInMegabytes}\nGraphics memory: {KvSystemInfo.graphicsMemorySize()}");
        LogCustomEvent(
            "SystemInfo",
            ("systemMemory", Device.MemoryInMegabytes),
            ("graphicsMemorySize", KvSystemInfo.graphicsMemorySize()));
        var build = CloudBuildAPI.GetBuildManifest();
        LogCustomEvent(
            "appInfo",
            ("cloudBuildTargetName", build.cloudBuildTargetName),
            ("scmBranch", build.scmBranch),
            ("scmCommitId", build.scmCommitId),
            ("buildNumber", build.buildNumber),
            ("version", Device.Version),
            ("uniqueIdentifier", KvSystemInfo.UniqueIdentifier),
            ("isTV", KvSystemInfo.IsTv()),
            ("isTouchSuported", KvSystemInfo.IsTouchSuported()));
        ReportVersion(kvPlayerPrefs.Version, Device.Version);
        kvPlayerPrefs.Version = Device.Version;
        kvPlayerPrefs.DateInst ??= Clock.UtcNow.ToLocalTime();
    }

    private static void ReportVersion(string before, string now)
    {
        if (before.Length == 0)
            AnalyticsLogEvent("Install", $"Version {now}");
        else if (before != now)
            AnalyticsLogEvent("Update", $"Version {before}", $"New Version {now}");
    }
}
