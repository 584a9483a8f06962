using Ironvale.Engine.Tweening;
using Ironvale.Engine.UI;

namespace Ironvale.UI.Framework;

/// <summary>Keeps the current panel and the panels to which the player can go back.</summary>
public sealed partial class WindowsManager
{
    // The earlier panels, the oldest first. They may still be visible, for example behind a message.
    private readonly List<UiRect> m_History = [];

    /// <summary>Whether the panel that is being opened appears because the player has gone back to it.</summary>
    public bool IsComingBack { get; private set; }

    /// <summary>The panel to which the next step back leads. The history must not be empty.</summary>
    public UiRect LastPanelInHistory() => m_History[^1];

    /// <summary>Makes another panel the current one. Does nothing if it is already.</summary>
    /// <param name="newPanel">The new panel; null for none.</param>
    /// <param name="saveHistory">Whether the player can go back to the panel that is left.</param>
    /// <param name="hideCurrentPanel">
    /// Whether to hide the panel that is left. Otherwise it stays visible behind the new one.
    /// </param>
    /// <param name="backAction">Called when the player leaves the new panel by going back.</param>
    /// <param name="isBack">
    /// Whether the player is going back. Otherwise the actions in <see cref="OnContinueAction"/> are called.
    /// </param>
    /// <param name="fade">
    /// The seconds in which the hidden panel fades out in front of the new one. A panel without a UiGroup disappears immediately.
    /// </param>
    public void ChangeTo(
        UiRect? newPanel, bool saveHistory = false, bool hideCurrentPanel = true, Action? backAction = null, bool isBack = false,
        float fade = 0)
    {
        if (newPanel == currentPanel)
            return;
        TimeEventManager.PostNotification(GameConsts.K_EVENT_CHANGEWINDOW, newPanel);
        if (saveHistory)
            SaveNavigationAndRemove(newPanel);
        // The repair dialog has the trait BackPauses too, but also lies over menus, which keep their focus.
        if (Has(currentPanel, PanelTraits.BackPauses) && (inGameScene || currentPanel == m_HUDPanel))
            ForgetFocus(newPanel);
        if (!isBack)
            ExecuteContinueAction();
        var left = currentPanel;
        var fading = left is not null && hideCurrentPanel && HidePanel(left, fade);
        if (left is not null && saveHistory)
            m_History.Add(left);
        currentPanel = newPanel;
        // A panel that returns stays covered until its focus is restored.
        Topmost = isBack ? null : newPanel;
        if (newPanel is not null)
        {
            newPanel.Object.SiblingIndex = fading ? left!.Object.SiblingIndex - 1 : int.MaxValue;
            IsComingBack = isBack;
            newPanel.Object.Active = true;
            IsComingBack = false;
        }
        // The new panel may have opened another one immediately.
        if (currentPanel != newPanel)
            return;
        if (!IsMenssageOnTop(newPanel))
            FitSurroundings();
        // The top bar shows the player's coins, so it is drawn in front of every dialog.
        m_topPanel?.Object.SiblingIndex = int.MaxValue;
        // Short messages are drawn in front of every panel.
        m_NotificationPanel?.Object.SiblingIndex = int.MaxValue;
        if (backAction is not null)
            OnBackAction?.Enqueue(backAction);
        if (!KeepModalsOnTop())
            RestoreNavigation();
    }

    /// <summary>Opens a panel, and removes it and all panels after it from the history.</summary>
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
    /// Goes back by one step: closes the topmost message box, otherwise the current panel. If there is nothing to go back to, a
    /// step for which the player has asked leads out of the program (<see cref="StepOut"/>).
    /// </summary>
    /// <param name="keepModalMsgs">Whether to close the panel behind a message box and keep the box.</param>
    /// <param name="playSound">Whether the player has asked for the step, so that a sound is played.</param>
    /// <param name="destination">
    /// The panel that the caller wants to reach by calling this method repeatedly. On the way there, hidden panels are removed
    /// from the history without being shown. Null for a single step.
    /// </param>
    /// <param name="force">Whether to leave a match's display instead of opening the pause panel.</param>
    public void GoBackWindow(bool keepModalMsgs = false, bool playSound = false, UiRect? destination = null, bool force = false)
    {
        // A message box in front of the match's panel is closed first.
        if (!force && inGameScene && Has(currentPanel, PanelTraits.BackPauses) && !AnyModalActive())
        {
            if (m_AbandonGamePanel is not null)
                ShowHideAbandonPanel();
            return;
        }
        var closesMessage = !keepModalMsgs && AnyModalActive();
        if (m_History.Count == 0 && !closesMessage)
        {
            if (playSound)
                StepOut();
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

    /// <summary>
    /// Goes back until the given panel is the current one, if it is in the history. Also closes the panel on which a destroyed
    /// player waits to return.
    /// </summary>
    public void CloseAllWindowsTo(UiRect? panel)
    {
        CloseRespawnPanel();
        while (panel is not null && currentPanel != panel && m_History.Contains(panel))
            GoBackWindow(destination: panel, force: true);
    }

    public void BackToMainPanel() => CloseAllWindowsTo(m_MainPanel);

    /// <summary>
    /// Removes all panels after this one from the history, and this one too unless it is kept. The current panel doesn't change.
    /// </summary>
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

    /// <summary>Hides a panel. Returns true if it fades out instead of disappearing immediately.</summary>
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
