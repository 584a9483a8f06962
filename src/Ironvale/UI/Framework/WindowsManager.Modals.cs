using System.Globalization;
using Ironvale.Online;

namespace Ironvale.UI.Framework;

/// <summary>The dialog boxes that lie over the current panel. Several can be open at the same time.</summary>
public sealed partial class WindowsManager
{
    public UIInfoPanel? m_infoPanel { get; set; }

    /// <summary>A second message box, which is shown without buttons.</summary>
    public UIInfoPanel? m_BlockMes { get; set; }

    public LobbyCountdownPanel? m_countdownPanel { get; set; }

    public WaitPanel? m_WaitPanel { get; set; }

    /// <summary>Shows a text with a button that closes it.</summary>
    public void ShowMessage(string info) => ShowMessage(info, Strings.Close, null, null);

    /// <param name="info">The text.</param>
    /// <param name="buttonInfo">The button's text.</param>
    /// <param name="buttonClbk">Called when the button is clicked.</param>
    /// <param name="cancelAction">Called when the player goes back instead.</param>
    public void ShowMessage(string info, string buttonInfo, Action? buttonClbk, Action? cancelAction) =>
        m_infoPanel!.Display("", info, cancelAction, new UIInfoPanel.Choice(buttonInfo, buttonClbk));

    /// <param name="error">The error in the player's language, or as a master server has sent it.</param>
    public void DisplayErroMessage(string error) => ShowMessage(Strings.ForPlayer(error));

    public void ShowGenericQuestion(string question, string confirm, Action? onConfirm, string close, Action? onClose) =>
        m_infoPanel!.Display("", question, null, new(confirm, onConfirm), new(close, onClose));

    /// <summary>Asks a question with a title and three answers.</summary>
    public void ShowGenericQuestion(
        string title, string question, string confirm, Action? onConfirm, string close, Action? onClose, string third,
        Action? onThird) =>
        m_infoPanel!.Display(title, question, null, new(confirm, onConfirm), new(close, onClose), new(third, onThird));

    /// <summary>
    /// Shows that a connection is being made. If the player cancels by the button or by going back, all actions are called.
    /// </summary>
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

    /// <summary>Changes the text of the message box if it is open.</summary>
    public void ChangeMessage(string info)
    {
        if (m_infoPanel is { Object.Active: true } box)
            box.infoText.Text = info;
    }

    public void CloseMessage(bool pressBack) => m_infoPanel?.Close(pressBack);

    /// <summary>Shows a text until <see cref="CloseBlockMessage"/> is called. The player can't close it.</summary>
    public void ShowBlockMessage(string info) => m_BlockMes!.Display("", info, null);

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

    /// <summary>Shows or updates the box that players see while a match is being started.</summary>
    /// <param name="countdown">The number of seconds to show.</param>
    /// <param name="state">A text that is added to the message.</param>
    /// <param name="autoClose">Whether to close the box at 0.</param>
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

    /// <summary>The topmost open box, without that of <see cref="ShowBlockMessage"/>; null if none is open.</summary>
    public SceneObject? GetModalActive() => BoxOrder.Top(m_WaitPanel, m_countdownPanel, m_infoPanel);

    public bool AnyModalActive() => GetModalActive() is not null;

    /// <summary>Whether the player is in the main menu, with nothing open over it.</summary>
    public bool IsMainMenuFree => currentPanel == m_MainPanel && Scenes.ActiveName == LobbyManager.lobbyScene && !AnyModalActive();

    /// <summary>Closes the topmost open box.</summary>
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

    /// <summary>Shows a box above everything and switches the panel below off.</summary>
    internal void ShowModal(SceneObject modal)
    {
        DisableSurroundings();
        // The panel is switched off first, because it must remember its focus before the box takes it.
        SaveNavigationAndRemove(null);
        modal.Active = true;
        KeepModalsOnTop();
    }

    /// <summary>Hides a box. If it was the last one, the panel below can be used again.</summary>
    internal void HideModal(SceneObject modal)
    {
        modal.Active = false;
        if (!KeepModalsOnTop())
            RestoreNavigation();
    }

    /// <summary>Draws the open boxes above all panels. Returns false if none is open.</summary>
    private bool KeepModalsOnTop()
    {
        if (!BoxOrder.Raise(m_WaitPanel, m_countdownPanel, m_infoPanel, m_BlockMes))
            return false;
        SaveNavigationAndRemove(null);
        return true;
    }
}
