namespace Ironvale.Services;

/// <summary>
/// A provider of advertisements that appear without the player's request. It must be on the same object as the
/// <see cref="AdManager"/>.
/// </summary>
public interface IAdInterstitialGUI
{
    string AdName { get; }

    bool AdEnabled { get; }

    /// <summary>Whether this provider has not shown anything yet.</summary>
    bool FirstShow { get; }

    /// <summary>Shows an advertisement, or returns false when none is ready.</summary>
    bool TryShowAdInterstitial();
}
