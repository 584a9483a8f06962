using Ironvale.Engine.Services;
using Ironvale.Match;
using Ironvale.Profile;
using Ironvale.UI.Framework;

namespace Ironvale.Services;

/// <summary>
/// Shows advertisements over the whole screen that the player hasn't asked for. <see cref="AdManager"/> decides when.
/// </summary>
public sealed class AdMobInterstitialGUI : Component, IAdInterstitialGUI
{
    /// <summary>The network's name. Videos for rewards are loaded separately, under another one.</summary>
    public const string k_network = "AdMob interstitials";

    public string AdName => AdMobRewarded.k_name;

    public bool AdEnabled => true;

    public bool FirstShow { get; private set; } = true;

    private static AdNetwork? Network => AdNetwork.Installed.Find(static network => network.Name == k_network);

    // Before the menus are there, the player would see nothing else of the game; a new player sees the first steps there before
    // anything else. During a fight it would cost the player's tank.
    private static bool IsGoodMoment => WindowsManager.Instance is { currentPanel: not null } windows
        && (windows.inGameScene ? GameManager.GameInPause()
            : windows.currentPanel == windows.mainPainel && PlayerDataManager.Instance is not { ShowInitialTutorial: true });

    public bool TryShowAdInterstitial()
    {
        if (Network is not { IsLoaded: true } network || !IsGoodMoment)
            return false;
        FirstShow = false;
        network.Show((_, _) => network.Load());
        return true;
    }

    protected override void OnFirstFrame() => Network?.Load();
}
