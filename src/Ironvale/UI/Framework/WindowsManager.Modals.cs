using System.Globalization;

namespace Ironvale.UI.Framework;

/// <summary>
/// The boxes that lie over the current panel without being one. Several can be open; a step back closes the most important one.
/// </summary>
public sealed partial class WindowsManager
{
    // A second message box, without buttons.
    private UIInfoPanel? m_BlockMes;

    public UIInfoPanel? m_infoPanel { get; set; }

    public LobbyCountdownPanel? m_countdownPanel { get; set; }

    public WaitPanel? m_WaitPanel { get; set; }

    /// <summary>A text with a button that closes it.</summary>
    public void ShowMessage(string info) => ShowMessage(info, Strings.Close, null, null);

    /// <param name="info">The text.</param>
    /// <param name="buttonInfo">What the button says.</param>
    /// <param name="buttonClbk">Runs when it is used.</param>
    /// <param name="cancelAction">Runs when the player goes back instead.</param>
    public void ShowMessage(string info, string buttonInfo, Action? buttonClbk, Action? cancelAction) =>
        m_infoPanel!.Display("", info, cancelAction, new UIInfoPanel.Choice(buttonInfo, buttonClbk));

    /// <param name="error">In the player's language, or as a master has put it.</param>
    public void DisplayErroMessage(string error) => ShowMessage(Strings.ForPlayer(error));

    public void ShowGenericQuestion(string question, string confirm, Action? onConfirm, string close, Action? onClose) =>
        m_infoPanel!.Display("", question, null, new(confirm, onConfirm), new(close, onClose));

    /// <summary>The same with a title and a third way to answer.</summary>
    public void ShowGenericQuestion(
        string title, string question, string confirm, Action? onConfirm, string close, Action? onClose, string third,
        Action? onThird) =>
        m_infoPanel!.Display(title, question, null, new(confirm, onConfirm), new(close, onClose), new(third, onThird));

    /// <summary>Says that a connection is being made. Cancelling, by the button or by going back, runs all the actions.</summary>
    public void DisplayIsConnecting(params Action?[] cancelActions)
    {
        CloseBlockMessage();
        void Cancel()
        {
            foreach (var action in cancelActions)
                action?.Invoke();
        }
        ShowMessage(Strings.Connecting, Strings.Cancel, Cancel, Cancel);
    }

    /// <summary>Another text in the box that is open.</summary>
    public void ChangeMessage(string info)
    {
        if (m_infoPanel is { Object.Active: true } box)
            box.infoText.Text = info;
    }

    public void CloseMessage(bool pressBack) => m_infoPanel?.Close(pressBack);

    /// <summary>A text that stays until it is closed here, while nothing leads back.</summary>
    public void ShowBlockMessage(string info)
    {
        if (!m_BlockMes.IsAlive())
            m_BlockMes = m_infoPanel!.Object.Copy(m_infoPanel.Object.Parent, activate: false).Require<UIInfoPanel>();
        m_BlockMes.Display("", info, null);
    }

    public void CloseBlockMessage() => m_BlockMes?.Close(pressBack: false);

    public void ShowWait()
    {
        if (m_WaitPanel is not null)
            ShowModal(m_WaitPanel.Object);
    }

    public void CloseWait()
    {
        if (m_WaitPanel is { Object.Active: true })
            HideModal(m_WaitPanel.Object);
    }

    /// <summary>Shows or updates the countdown to a match.</summary>
    /// <param name="countdown">Seconds.</param>
    /// <param name="state">What is being waited for.</param>
    /// <param name="autoClose">Hides it at 0.</param>
    public void ShowCount(int countdown, string state, bool autoClose)
    {
        var panel = m_countdownPanel!;
        panel.UIText.Text = Strings.FormatWithCulture(Strings.MatchStartingIn, state);
        panel.UITime.Text = countdown.ToString(CultureInfo.InvariantCulture);
        var isShown = !autoClose || countdown != 0;
        if (isShown && !panel.Object.Active)
            ShowModal(panel.Object);
        else if (!isShown)
            CloseCountdown(pressBack: false);
    }

    public void CloseCountdown(bool pressBack)
    {
        if (m_countdownPanel is not { Object.Active: true } panel)
            return;
        panel.pressBack = pressBack;
        HideModal(panel.Object);
    }

    /// <summary>The most important box that is open, or null.</summary>
    public SceneObject? GetModalActive() => BoxOrder.Top(m_WaitPanel, m_countdownPanel, m_infoPanel);

    public bool AnyModalActive() => GetModalActive() is not null;

    /// <summary>Closes the most important box that is open.</summary>
    public void CloseModalActive(bool pressBack)
    {
        var modal = GetModalActive();
        if (modal == m_infoPanel?.Object)
            CloseMessage(pressBack);
        else if (modal == m_countdownPanel?.Object)
            CloseCountdown(pressBack);
        else
            CloseWait();
    }

    /// <summary>Lays a box over everything and switches off what lies below.</summary>
    internal void ShowModal(SceneObject modal)
    {
        DisableSurroundings();
        // Before the box takes the focus.
        SaveNavigationAndRemove(null);
        modal.Active = true;
        KeepModalsOnTop();
    }

    /// <summary>Hides a box. What lies below can be used again when it was the last one.</summary>
    internal void HideModal(SceneObject modal)
    {
        modal.Active = false;
        if (!KeepModalsOnTop())
            RestoreNavigation();
    }

    /// <summary>Open boxes lie over a panel that has just been shown, too. False when there are none.</summary>
    private bool KeepModalsOnTop()
    {
        if (!BoxOrder.Raise(m_WaitPanel, m_countdownPanel, m_infoPanel, m_BlockMes))
            return false;
        SaveNavigationAndRemove(null);
        return true;
    }
}
