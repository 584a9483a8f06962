using Ironvale.Profile;

namespace Ironvale.Services;

/// <summary>Events at the start of the program: its version, the device, and whether it was installed or updated.</summary>
public static partial class AnalyticsManager
{
    /// <summary>Reports the start. Call it once for each run of the program.</summary>
    public static void appStart()
    {
        var system = Device.MemoryInMegabytes;
        var graphics = KvSystemInfo.graphicsMemorySize();
        Log.Info($"System memory: {system}, graphics memory: {graphics}");
        SystemInfo(system, graphics);
        appInfo(CloudBuildAPI.GetBuildManifest());
        var before = kvPlayerPrefs.Version;
        var now = Device.Version;
        if (before.Length == 0)
            InstallVersion(now);
        else if (before != now)
            UpdateVersion(before, now);
        kvPlayerPrefs.Version = now;
        kvPlayerPrefs.DateInst ??= Clock.UtcNow.ToLocalTime();
    }

    /// <summary>Reports the device's memory and the graphics card's, both in megabytes.</summary>
    public static void SystemInfo(int systemMemory, int graphicsMemory) =>
        LogCustomEvent("SystemInfo", ("systemMemory", systemMemory), ("graphicsMemorySize", graphicsMemory));

    public static void appInfo(CloudBuildManifestData build) => LogCustomEvent(
        "appInfo",
        ("cloudBuildTargetName", build.cloudBuildTargetName),
        ("scmBranch", build.scmBranch),
        ("scmCommitId", build.scmCommitId),
        ("buildNumber", build.buildNumber),
        ("version", Device.Version),
        ("uniqueIdentifier", KvSystemInfo.UniqueIdentifier),
        ("isTV", KvSystemInfo.IsTv()),
        ("isTouchSuported", KvSystemInfo.IsTouchSuported()));

    public static void InstallVersion(string version) => AnalyticsLogEvent("Install", $"Version {version}");

    public static void UpdateVersion(string before, string now) =>
        AnalyticsLogEvent("Update", $"Version {before}", $"New Version {now}");
}
