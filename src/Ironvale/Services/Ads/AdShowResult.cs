namespace Ironvale.Services;

/// <summary>How a video ended that was watched for a reward.</summary>
public enum AdShowResult
{
    Finished = 0,
    Skipped = 1,
    Failed = 2,
}

/// <summary>Hears once how a video ended.</summary>
/// <param name="adName">Who showed it.</param>
/// <param name="result">Only a finished one earns something.</param>
/// <param name="error">Empty unless it failed.</param>
public delegate void ResultAdShow(string adName, AdShowResult result, string error);
