using Ironvale.Engine.Tweening;
using Ironvale.Engine.UI;

namespace Ironvale.UI.Framework;

/// <summary>Which panel is shown and which ones lie below it.</summary>
public sealed partial class WindowsManager
{
    // Seconds without a step back after which one more can end the program.
    private const double k_PauseBeforeQuit = 0.8;

    // Oldest first. An entry may still be shown, under a message, or hidden.
    private readonly List<UiRect> m_History = [];

    private double m_LastStepBack = double.NegativeInfinity;

    /// <summary>Whether the panel that appears now has been there before, and another one was opened from it.</summary>
    public bool IsComingBack { get; private set; }

    /// <summary>Whoever presses back several times in a row wants the first menu, and not the end of the program.</summary>
    private bool IsSteppingBack => Clock.RealTime < m_LastStepBack + k_PauseBeforeQuit;

    /// <summary>Where one step back leads. Ask only after a step forward.</summary>
    public UiRect LastPanelInHistory() => m_History[^1];

    /// <summary>Makes another panel the current one. For the current one itself nothing happens.</summary>
    /// <param name="newPanel">Null for none.</param>
    /// <param name="saveHistory">Whether a step back leads to the panel that is left.</param>
    /// <param name="hideCurrentPanel">Otherwise it stays in view below the new one.</param>
    /// <param name="backAction">Runs when the player leaves the new panel backwards.</param>
    /// <param name="isBack">Whether this is itself such a step, so that continue actions don't run.</param>
    /// <param name="fade">Seconds for which the hidden panel, if it has a group, fades over the new one.</param>
    public void ChangeTo(
        UiRect? newPanel, bool saveHistory = false, bool hideCurrentPanel = true, Action? backAction = null, bool isBack = false,
        float fade = 0)
    {
        if (newPanel == currentPanel)
            return;
        TimeEventManager.PostNotification(GameConsts.K_EVENT_CHANGEWINDOW, newPanel);
        if (saveHistory)
            SaveNavigationAndRemove(newPanel);
        // The repair dialog also lies over menus, which go on where they were.
        if (Has(currentPanel, PanelTraits.BackPauses) && (inGameScene || currentPanel == m_HUDPanel))
            ForgetFocus(newPanel);
        if (!isBack)
            ExecuteContinueAction();
        var left = currentPanel;
        var fading = left is not null && hideCurrentPanel && HidePanel(left, fade);
        if (left is not null && saveHistory)
            m_History.Add(left);
        currentPanel = newPanel;
        if (newPanel is not null)
        {
            newPanel.Object.SiblingIndex = fading ? left!.Object.SiblingIndex - 1 : int.MaxValue;
            IsComingBack = isBack;
            newPanel.Object.Active = true;
            IsComingBack = false;
        }
        // What was just shown may have led on at once.
        if (currentPanel != newPanel)
            return;
        if (!IsMenssageOnTop(newPanel))
            FitSurroundings();
        // It shows the coins over every dialog.
        m_topPanel?.Object.SiblingIndex = int.MaxValue;
        // Short messages tell of what just happened, on whatever panel that is.
        m_NotificationPanel?.Object.SiblingIndex = int.MaxValue;
        if (backAction is not null)
            OnBackAction?.Enqueue(backAction);
        if (!KeepModalsOnTop())
            RestoreNavigation();
    }

    /// <summary>Jumps to a panel and forgets the way from there on.</summary>
    public void ChangeToPanel(UiRect panel, bool saveInHistory, bool isGoBack)
    {
        if (panel == currentPanel || panel.Object.Active || (isGoBack && !m_History.Contains(panel)))
            return;
        if (isGoBack)
            ExecuteBackAction();
        else
            ExecuteContinueAction();
        ClearHistoryTo(panel, keepPanelInHistory: false);
        ChangeTo(panel, saveInHistory, isBack: isGoBack);
    }

    /// <summary>
    /// One step back: closes the topmost message box, else leaves the current panel. From the first one a player's own step leads
    /// out of the program.
    /// </summary>
    /// <param name="keepModalMsgs">Leaves the panel below a message box, which stays.</param>
    /// <param name="playSound">For steps that the player asked for.</param>
    /// <param name="destination">Hidden panels before this one are skipped, one with each call.</param>
    /// <param name="force">Leaves a match's display too, instead of pausing.</param>
    public void GoBackWindow(bool keepModalMsgs = false, bool playSound = false, UiRect? destination = null, bool force = false)
    {
        // A message box that lies over them goes first.
        if (!force && inGameScene && Has(currentPanel, PanelTraits.BackPauses) && !AnyModalActive())
        {
            if (m_AbandonGamePanel is not null)
                ShowHideAbandonPanel();
            return;
        }
        var closesMessage = !keepModalMsgs && AnyModalActive() && !IsMenssageOnTop(currentPanel);
        if (m_History.Count == 0 && !closesMessage)
        {
            // When a match or its server ends, others may have led there already.
            if (playSound && IsSteppingBack)
                m_LastStepBack = Clock.RealTime;
            else if (playSound)
                Quit();
            return;
        }
        if (playSound)
            AudioManager.PlaySoundUI(m_BackClip);
        if (closesMessage)
        {
            CloseModalActive(pressBack: true);
            return;
        }
        var left = currentPanel;
        var last = m_History[^1];
        m_History.RemoveAt(m_History.Count - 1);
        if (destination is null || last == destination || last.Object.Active)
            ChangeTo(last, isBack: true);
        m_LastStepBack = Clock.RealTime;
        ExecuteBackAction(left);
    }

    /// <summary>Goes back until a panel is the current one, if it lies on the way.</summary>
    public void CloseAllWindowsTo(UiRect? panel)
    {
        CloseRespawnPanel();
        while (panel is not null && currentPanel != panel && m_History.Contains(panel))
            GoBackWindow(destination: panel, force: true);
    }

    public void BackToMainPanel() => CloseAllWindowsTo(m_MainPanel);

    /// <summary>Forgets the way from a panel on, and that panel too unless it is kept. Shows nothing else.</summary>
    public void ClearHistoryTo(UiRect panel, bool keepPanelInHistory)
    {
        var index = m_History.LastIndexOf(panel);
        if (index < 0)
            return;
        var first = keepPanelInHistory ? index + 1 : index;
        m_History.RemoveRange(first, m_History.Count - first);
    }

    public void AddToHistory(UiRect panel) => m_History.Add(panel);

    public void ClearHistory() => m_History.Clear();

    /// <summary>True when the panel fades away instead of being gone.</summary>
    private static bool HidePanel(UiRect panel, float fade)
    {
        if (fade <= 0 || panel.Object.Get<UiGroup>() is not { } group)
        {
            panel.Object.Active = false;
            return false;
        }
        group.TakesPointer = false;
        Tween.Of(group)
            .To(() => group.Alpha, alpha => group.Alpha = alpha, 0, fade)
            .Call(() => panel.Object.Active = false)
            .Play();
        return true;
    }

    private void FitSurroundings()
    {
        m_toastPlace = currentPanel?.Object.GetInTree<ToastPlace>();
        if (m_BackGround is not null)
            m_BackGround.Object.Active = ShowBackground(currentPanel) && (currentPanel is not null || m_BackGround.Object.Active);
        if (m_topPanel is not null)
            m_topPanel.Object.Active = ShowTopPanel(currentPanel);
    }
}
