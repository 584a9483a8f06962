using Ironvale.Combat.Control;
using Ironvale.Engine.Input;
using Ironvale.Engine.UI;
using Ironvale.Services;
using Ironvale.UI.Hud;
using Ironvale.UI.Menus;

namespace Ironvale.UI.Framework;

/// <summary>
/// Leads from the menus into a match and back. During the match, the history of open panels keeps the menu from which the match
/// was started.
/// </summary>
public sealed partial class WindowsManager
{
    /// <summary>
    /// Removes all controls but Escape from the menus' back action. During a match, each player goes back with the player's own
    /// input device.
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

    /// <summary>Shows the loading panel for a match.</summary>
    public void ShowSplashInProgress()
    {
        inGameScene = true;
        DisableJoystickBackButton();
        m_LoadPanel!.Object.Require<UIPanelLoading>().Begin();
        CloseModalActive(pressBack: false);
        while (IsMenssageOnTop(currentPanel) && m_History.Count > 0)
            GoBackWindow();
        ChangeTo(m_LoadPanel, saveHistory: true);
        Toasts.CoverAtOnce();
    }

    /// <summary>Called when the match's scene is loaded.</summary>
    public void GameInProgress(bool hidesUI)
    {
        if (hidesUI)
            HidenUI(savesHistory: true);
    }

    /// <summary>Closes all panels except the match's display.</summary>
    /// <param name="savesHistory">
    /// Whether the menu below the loading panel is added to the history, as when the match begins.
    /// </param>
    public void HidenUI(bool savesHistory)
    {
        CloseModalActive(pressBack: false);
        ForceCloseWindow(m_LoadPanel);
        ChangeTo(m_HUDPanel, savesHistory);
    }

    /// <summary>Prevents the device's screen from switching off.</summary>
    public void DisableDimming() => ScreenSleep.IsPrevented = !KvSystemInfo.IsHeadless();

    public void EnableDimming() => ScreenSleep.IsPrevented = false;

    /// <summary>Closes all panels above the match's display.</summary>
    public void CloseAllWindowsToHUD() => CloseAllWindowsTo(m_HUDPanel);

    /// <summary>Closes all panels above a panel, and then the panel itself.</summary>
    public void ForceCloseWindow(UiRect? panel)
    {
        CloseAllWindowsTo(panel);
        // If the match was started without menus, there is no panel below.
        if (currentPanel == panel && m_History.Count > 0)
            GoBackWindow();
    }

    /// <summary>Returns from a match to the menu where it was started; null for the main menu.</summary>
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
        // Keys that are still pressed for the match must not press a button.
        Focus.Set(null);
        FocusKeeper?.Guard.Begin();
        HUDPanel.Instance?.Hide();
        Toasts.Forget(ToastMatter.Match);
    }

    private static void NoteScene(string scene) => AnalyticsManager.AnalyticsLog("SceneLoaded", scene);
}
