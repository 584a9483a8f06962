namespace Ironvale.Services;

/// <summary>How a video ended that was shown for a reward.</summary>
public enum AdShowResult
{
    Finished = 0,
    Skipped = 1,
    Failed = 2,
}

/// <summary>Called once when a video has ended.</summary>
/// <param name="adName">The provider that showed the video.</param>
/// <param name="result">How it ended. Only a finished video earns the reward.</param>
/// <param name="error">What went wrong; empty unless the video failed.</param>
public delegate void ResultAdShow(string adName, AdShowResult result, string error);
