using Ironvale.Combat.Control;
using Ironvale.Engine.Input;
using Ironvale.Engine.UI;
using Ironvale.Services;
using Ironvale.UI.Hud;
using Ironvale.UI.Menus;

namespace Ironvale.UI.Framework;

/// <summary>
/// Leads from the menus into a match and back. Meanwhile the history keeps the menu from which the match was started, below
/// the match's display.
/// </summary>
public sealed partial class WindowsManager
{
    /// <summary>
    /// During a match only the Escape key of the menus' actions leads back: each player's own device does the rest.
    /// </summary>
    public static void DisableJoystickBackButton()
    {
        MyInputManager.Instance?.changeJoystickDefaultMapper(true);
        if (InputModuleActionAdapter.Instance?.actions?.Cancel is not { } cancel)
            return;
        cancel.ClearBindings();
        cancel.Add(Key.Escape);
    }

    public static void EnableJoystickBackButton()
    {
        MyInputManager.Instance?.changeJoystickDefaultMapper(false);
        InputModuleActionAdapter.Instance?.actions?.Cancel.ResetBindings();
    }

    /// <summary>A match is about to load, and the panel's bar follows it.</summary>
    public void ShowSplashInProgress()
    {
        inGameScene = true;
        DisableJoystickBackButton();
        m_LoadPanel!.Object.Require<UIPanelLoading>().Begin();
        CloseModalActive(pressBack: false);
        while (IsMenssageOnTop(currentPanel) && m_History.Count > 0)
            GoBackWindow();
        ChangeTo(m_LoadPanel, saveHistory: true);
    }

    /// <summary>The match's scene stands.</summary>
    public void GameInProgress(bool hidesUI)
    {
        if (hidesUI)
            HidenUI(savesHistory: true);
    }

    /// <summary>Leaves only what belongs to the match.</summary>
    /// <param name="savesHistory">When the match begins: the menu below is where the player returns to.</param>
    public void HidenUI(bool savesHistory)
    {
        CloseModalActive(pressBack: false);
        ForceCloseWindow(m_LoadPanel);
        ChangeTo(m_HUDPanel, savesHistory);
    }

    /// <summary>Keeps the display awake.</summary>
    public void DisableDimming() => ScreenSleep.IsPrevented = !KvSystemInfo.IsHeadless();

    public void EnableDimming() => ScreenSleep.IsPrevented = false;

    /// <summary>Closes all that lies over the match.</summary>
    public void CloseAllWindowsToHUD() => CloseAllWindowsTo(m_HUDPanel);

    /// <summary>Goes back to a panel, and one step further.</summary>
    public void ForceCloseWindow(UiRect? panel)
    {
        CloseAllWindowsTo(panel);
        // A match that was started without menus has nothing below.
        if (currentPanel == panel && m_History.Count > 0)
            GoBackWindow();
    }

    /// <summary>Back from a match to the menu where it was started; null for the main menu.</summary>
    public void ExitGameScene(UiRect? startScreen)
    {
        var screen = startScreen ?? m_MainPanel!;
        inGameScene = false;
        CloseAllWindowsToHUD();
        EnableJoystickBackButton();
        CloseAllWindowsTo(screen);
        if (currentPanel != screen && !m_History.Contains(screen))
            AddToHistory(screen);
        ChangeToPanel(screen, saveInHistory: false, isGoBack: true);
        // Whoever is still fighting presses nothing here.
        Focus.Set(null);
        FocusKeeper?.WaitForRest();
        HUDPanel.Instance?.Hide();
        Toasts.ForgetNews();
    }

    private static void NoteScene(string scene) => AnalyticsManager.AnalyticsLog("SceneLoaded", scene);
}
