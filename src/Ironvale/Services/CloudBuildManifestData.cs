namespace Ironvale.Services;

/// <summary>The build and the sources that this program comes from.</summary>
public sealed record CloudBuildManifestData
{
    public string scmCommitId { get; init; } = "";
    public string scmBranch { get; init; } = "";
    public string buildNumber { get; init; } = "";
    public string buildStartTime { get; init; } = "";
    public string projectId { get; init; } = "";
    public string bundleId { get; init; } = "";

    /// <summary>The version of the .NET runtime.</summary>
    public string ardentVersion { get; init; } = "";

    public string xcodeVersion { get; init; } = "";
    public string cloudBuildTargetName { get; init; } = "";
}
