using Ironvale.Combat.Control;
using Ironvale.Engine.Input;
using Ironvale.Engine.UI;
using Ironvale.Match;

namespace Ironvale.UI.Framework;

/// <summary>
/// The player's way back: closes an open list, else the topmost message box, else leaves the panel; in a match it pauses.
/// </summary>
public sealed partial class WindowsManager
{
    private const float k_WarningSeconds = 3;

    private static readonly List<Dropdown> s_Dropdown = [];

    // What LobbyManager.WhyItEnded tells.
    private static readonly string[] s_EndsOfMatches = ["Global.ConnectionFail", "Geral.HostLost", "Geral.HostLeft"];

    public static bool IsdropDownOpen(Dropdown dropdown) => dropdown.IsOpen;

    /// <summary>The player wants to go back, by key, pad or the button on the screen.</summary>
    public void PressBackButton()
    {
        if (m_MenuTutorial is { IsShown: true })
        {
            AudioManager.PlaySoundUI(m_BackClip);
            m_MenuTutorial.Leave();
            m_LastStepBack = Clock.RealTime;
            return;
        }
        if (CloseDropdown() || WarnsBeforeQuit())
            return;
        IsPressBackButton = true;
        GoBackWindow(playSound: true);
        IsPressBackButton = false;
    }

    /// <summary>Whether a player lets go of what leads back, whatever that does on the current panel.</summary>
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
        m_AbandonGamePanel?.Object.Get<UISelectOnInput>()?.EndRest();
    }

    /// <summary>Whether nothing leads back now.</summary>
    public bool IsBlockPanel()
    {
        // The loading panel fades for a while after the first menu has taken its place.
        if (m_LoadPanel is { Object.Active: true } || m_WaitPanel is { Object.Active: true }
            || m_BlockMes is { Object.Active: true })
            return true;
        // Whoever reads that he has just lost his match wanted to pause it.
        if (currentPanel == m_MainPanel && s_EndsOfMatches.Any(static text => ExistToast(Strings.GetValue(text))))
            return true;
        // Whoever presses back twice to leave the first steps doesn't want to leave the program.
        if (currentPanel == m_MainPanel && m_MenuTutorial is { IsPending: true, IsShown: false })
            return true;
        return Has(currentPanel, PanelTraits.BlocksBack);
    }

    /// <summary>
    /// Whether a player of this device presses back on the device of his tank, while the tank isn't driven. During a match the
    /// menus' own actions leave that to each player.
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
        // What lays mines in a match leads back in menus, and out of the first one.
        if (!inGameScene && FocusKeeper is { IsWaitingForRest: true })
            return;
        // The same button may also open the pause panel that it has just closed.
        if (IsBackReleased && !IsBlockPanel())
        {
            PressBackButton();
            return;
        }
        // There is nothing to pause while a match loads or when it is over.
        if (!inGameScene || InputModuleActionAdapter.Instance?.actions is not { Menu.WasReleased: true }
            || Has(currentPanel, PanelTraits.BlocksBack))
            return;
        ShowHideAbandonPanel();
    }

    /// <summary>
    /// Back leads to another menu from everywhere but the first one. There a message says that the next press ends
    /// the program.
    /// </summary>
    private bool WarnsBeforeQuit()
    {
        var warning = Strings.GetValue("MainPanel.quitAgain");
        if (m_History.Count > 0 || IsSteppingBack || AnyModalActive() || ExistToast(warning))
            return false;
        Toast(warning, k_WarningSeconds);
        return true;
    }

    // An open list lies over everything, so only the current panel can have one.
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
