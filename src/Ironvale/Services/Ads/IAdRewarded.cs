namespace Ironvale.Services;

/// <summary>Shows videos that players watch for a reward. Put it beside the <see cref="AdManager"/>.</summary>
public interface IAdRewarded
{
    string AdName { get; }

    bool AdEnabled { get; }

    /// <summary>Lower ones are asked first.</summary>
    int Order { get; }

    bool isCached { get; }

    /// <summary>False when none is ready.</summary>
    bool TryShowAdRewarded();

    void CacheAdRewarded();
}
