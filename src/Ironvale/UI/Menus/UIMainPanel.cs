using Ironvale.Match;
using Ironvale.Online;
using Ironvale.Profile;
using Ironvale.Services;
using Ironvale.Tutorial;

namespace Ironvale.UI.Menus;

/// <summary>The first menu.</summary>
public sealed class UIMainPanel : Component
{
    /// <summary>Starts a battle of everyone against everyone, on any map.</summary>
    public void Play()
    {
        StarterKit.GiveTo(PlayerDataManager.Instance!);
        LobbyManager.Instance!.PlayAgainstBots(GameConsts.K_RANDOM_SCENE, GameSettings.Instance!.modeList.GetIndexModesByID("FreeForAll"));
    }

    protected override void OnEnabled() => AnalyticsManager.ScreenVisit("main_menu");
}
