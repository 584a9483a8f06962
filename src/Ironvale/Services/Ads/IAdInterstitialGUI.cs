namespace Ironvale.Services;

/// <summary>Shows pictures that come by themselves. Put it beside the <see cref="AdManager"/>.</summary>
public interface IAdInterstitialGUI
{
    string AdName { get; }

    bool AdEnabled { get; }

    /// <summary>Whether it has shown nothing yet.</summary>
    bool FirstShow { get; }

    /// <summary>False when none is ready.</summary>
    bool TryShowAdInterstitial();
}
