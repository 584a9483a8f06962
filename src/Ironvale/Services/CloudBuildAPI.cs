using System.Globalization;
using System.Text.Json;

namespace Ironvale.Services;

/// <summary>
/// Tells how this program was built. The build server leaves a file in the content folder; without it, a local build is assumed.
/// </summary>
public static class CloudBuildAPI
{
    private const string k_FileName = "build.json";

    public static CloudBuildManifestData GetBuildManifest()
    {
        var path = Path.Combine(ContentFile.Folder, k_FileName);
        return File.Exists(path)
            ? JsonSerializer.Deserialize<CloudBuildManifestData>(File.ReadAllText(path)) ?? new CloudBuildManifestData()
            : MadeAtHome();
    }

    private static CloudBuildManifestData MadeAtHome() => new()
    {
        scmCommitId = "da39a3ee5e6b4b0d3255bfef95601890afd80709",
        scmBranch = "master[Local Dummy]",
        buildNumber = "182",
        buildStartTime = (Clock.UtcNow - DateTime.UnixEpoch).TotalSeconds.ToString(CultureInfo.InvariantCulture),
        projectId = KvSystemInfo.k_ApplicationIdentifier,
        bundleId = KvSystemInfo.k_ApplicationIdentifier,
        ardentVersion = Environment.Version.ToString(),
        xcodeVersion = "8.3.3",
        cloudBuildTargetName = "local",
    };
}
