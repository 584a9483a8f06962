using Ironvale.Combat.Control;
using Ironvale.Engine.Input;
using Ironvale.Engine.UI;
using Ironvale.Match;

namespace Ironvale.UI.Framework;

/// <summary>
/// Handles the player's wish to go back. It closes an open drop-down list, a message box or the current panel. From the display
/// of a match, it leads to the pause panel.
/// </summary>
public sealed partial class WindowsManager
{
    private static readonly List<Dropdown> s_Dropdown = [];

    public static bool IsdropDownOpen(Dropdown dropdown) => dropdown.IsOpen;

    /// <summary>Goes back because the player has used a key, the pad or the button on the screen.</summary>
    public void PressBackButton()
    {
        if (m_MenuTutorial is { IsShown: true })
        {
            AudioManager.PlaySoundUI(m_BackClip);
            m_MenuTutorial.Leave();
            m_LastStepBack = Clock.RealTime;
            return;
        }
        if (CloseDropdown())
            return;
        IsPressBackButton = true;
        GoBackWindow(playSound: true);
        IsPressBackButton = false;
    }

    /// <summary>
    /// Whether a player has just released a control that leads back, regardless of what it does on the current panel.
    /// </summary>
    public bool IsBackReleased =>
        InputModuleActionAdapter.Instance?.actions is { Cancel.WasReleased: true } || InGameAndInSubWindows();

    /// <summary>Opens or closes the pause panel.</summary>
    public void ShowHideAbandonPanel()
    {
        if (abandonGamePanelActive())
        {
            GoBackWindow(playSound: true);
            return;
        }
        abandonGamePanel!.playerInputDevice = InputModuleActionAdapter.Instance?.actions?.ActiveDevice;
        ChangeTo(m_AbandonGamePanel, saveHistory: true, hideCurrentPanel: false);
        m_AbandonGamePanel?.Object.Get<UIStrayPresses>()?.End();
    }

    /// <summary>Whether going back is impossible now.</summary>
    public bool IsBlockPanel()
    {
        // The loading panel still fades out for a while when the first menu is already the current one.
        if (m_LoadPanel is { Object.Active: true } || m_WaitPanel is { Object.Active: true }
            || m_BlockMes is { Object.Active: true })
            return true;
        // While a message says that the match has just ended, a player who presses the back button may still want to pause the
        // match, not to quit the program.
        if (currentPanel == m_MainPanel && Toasts.TellsEnd)
            return true;
        // A player who presses back twice to skip the tutorial doesn't want to quit the program.
        if (currentPanel == m_MainPanel && m_MenuTutorial is { IsPending: true, IsShown: false })
            return true;
        return Has(currentPanel, PanelTraits.BlocksBack);
    }

    /// <summary>
    /// Whether a player of this device has just released the back button of the pad that controls the player's tank, while a
    /// panel lies over the match and the tank can't be driven, or while the pause panel is open. During a match the menus' own
    /// actions don't include this button.
    /// </summary>
    public bool InGameAndInSubWindows()
    {
        if (currentPanel == m_HUDPanel && !abandonGamePanelActive())
            return false;
        foreach (var tank in GameManager.s_Tanks)
        {
            if (tank.m_PlayerIdentity is not { IsLocalPlayer: true } || tank.m_PlayMove is not { } driver
                || (driver.enableMoviment && !abandonGamePanelActive()) || driver.playerInput?.PlayerActions is not { } actions)
                continue;
            var device = actions.ActiveDevice;
            if (device[device.IsKnown ? PadControl.Action2 : PadControl.Button1].WasReleased)
                return true;
        }
        return false;
    }

    private void ReadBackInput()
    {
        // The gamepad's button that lays mines in a match goes back in menus. It must not close the first menu after a match.
        if (!inGameScene && FocusKeeper is { Guard.IsWaiting: true })
            return;
        if (IsBackReleased && !IsBlockPanel())
        {
            PressBackButton();
            return;
        }
        // While a match loads and while the result of a level is shown, it can't be paused.
        if (!inGameScene || InputModuleActionAdapter.Instance?.actions is not { Menu.WasReleased: true }
            || Has(currentPanel, PanelTraits.BlocksBack))
            return;
        ShowHideAbandonPanel();
    }

    // An open drop-down list covers everything, so only the current panel can have one.
    private bool CloseDropdown()
    {
        s_Dropdown.Clear();
        currentPanel?.Object.GetAllInTree(s_Dropdown);
        foreach (var dropdown in s_Dropdown)
        {
            if (!IsdropDownOpen(dropdown))
                continue;
            dropdown.Close();
            return true;
        }
        return false;
    }
}
