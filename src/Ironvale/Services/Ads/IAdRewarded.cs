namespace Ironvale.Services;

/// <summary>
/// A provider of videos that players watch for a reward. It must be on the same object as the <see cref="AdManager"/>.
/// </summary>
public interface IAdRewarded
{
    string AdName { get; }

    bool AdEnabled { get; }

    /// <summary>
    /// The provider's place in the order in which the providers take turns. The one with the lowest number begins.
    /// </summary>
    int Order { get; }

    bool isCached { get; }

    /// <summary>Shows a video, or returns false when none is ready.</summary>
    bool TryShowAdRewarded();

    void CacheAdRewarded();
}
