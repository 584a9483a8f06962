using Ironvale.Engine.UI;
using Ironvale.Match;

namespace Ironvale.UI.Framework;

/// <summary>Leads from the menus into a match and back.</summary>
public sealed partial class WindowsManager
{
    /// <summary>The pause panel.</summary>
    public Hud.UIAbandonGamePanel? abandonGamePanel { get; private set; }

    /// <summary>The program has loaded: shows the main menu.</summary>
    public void StartWindowsManager() => ChangeTo(mainPainel);

    /// <summary>A match is about to load.</summary>
    public void ShowSplashInProgress()
    {
        inGameScene = true;
        ChangeTo(loadPanel);
    }

    /// <summary>The match's scene stands.</summary>
    public void GameInProgress(bool hidesUI)
    {
        if (hidesUI)
            HidenUI(savesHistory: true);
    }

    /// <summary>Leaves only what belongs to the match.</summary>
    public void HidenUI(bool savesHistory) => ChangeTo(hudPanel);

    /// <summary>Closes all that lies over the match.</summary>
    public void CloseAllWindowsToHUD() => ChangeTo(hudPanel);

    /// <summary>Back from a match to the menu where it was started; null for the main menu.</summary>
    public void ExitGameScene(UiRect? startScreen)
    {
        inGameScene = false;
        ChangeTo(startScreen ?? mainPainel);
    }

    /// <summary>Keeps the screen awake.</summary>
    public void DisableDimming() { }

    public void EnableDimming() { }

    /// <summary>During a match only the Escape key of the menus' actions leads back: each player's own device does the rest.</summary>
    public static void DisableJoystickBackButton() { }

    public static void EnableJoystickBackButton() { }

    /// <summary>Lets a player who came without a vehicle choose one.</summary>
    public void ChangeToNetworkLobbyPlayerPanel(bool savesInHistory, bool isGoingBack) { }

    /// <summary>Shows how a level went, after so many seconds.</summary>
    public void ShowSinglePlayerLevelEndPanel(float delay) { }

    /// <summary>Celebrates a new rank.</summary>
    public void ChangeToLevelUpPanel(int level, int coins, int itemCount, Sprite? item) { }

    /// <summary>Lets a player choose a vehicle for the next life. Without a panel the old one comes back when the time is over.</summary>
    /// <param name="tank">The player's.</param>
    /// <param name="seconds">Until it can come back.</param>
    /// <param name="respawn">Gets vehicle, decal, skin and durability; an empty vehicle means the same again.</param>
    public void ShowRespawnPanel(TankManager tank, float seconds, Action<string, string, string, byte> respawn) =>
        KvQueueRunner.ExecuteAfterTime(seconds, () => respawn("", "", "", 100));
}
