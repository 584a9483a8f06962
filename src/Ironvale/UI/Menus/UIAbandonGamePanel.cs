using Ironvale.Engine.Input;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.Online;
using Ironvale.UI.Framework;

namespace Ironvale.UI.Menus;

/// <summary>
/// The pause panel, which asks whether to leave the game. The game stands still meanwhile, unless other players are in it or can
/// still join.
/// </summary>
public sealed class UIAbandonGamePanel : Component
{
    /// <summary>Tells how the match is won.</summary>
    public Label m_Goal { get; set; } = null!;

    public Label m_AbandonText { get; set; } = null!;

    /// <summary>
    /// The hints for driving and shooting. They are hidden while the tank is destroyed, because the panel for the return to the
    /// battle is shown at their place.
    /// </summary>
    public SceneObject m_Controls { get; set; } = null!;

    /// <summary>
    /// The input device of the player who has opened the panel. That player's tank stands still meanwhile. Null while the panel
    /// is closed.
    /// </summary>
    public InputDevice? playerInputDevice { get; set; }

    /// <summary>Leaves the game and returns to the menus.</summary>
    public void Exit()
    {
        var windows = WindowsManager.Instance!;
        windows.GoBackWindow(playSound: true);
        windows.CloseAllWindowsToHUD();
        windows.ShowWait();
        LobbyManager.Instance?.StopClbk();
        AudioManager.Instance?.StopMusic();
    }

    public void ButtonBack() => WindowsManager.Instance!.GoBackWindow(playSound: true);

    protected override void OnEnabled()
    {
        if (!GameManager.CanOthersJoin)
            GameManager.Pause();
        ShowControls();
        m_Goal.Text = GameSettings.Instance?.goal ?? "";
        m_Goal.Object.Active = m_Goal.Text.Length > 0;
        m_AbandonText.Phrase = Phrase.Of("AbandonGamePanel.tx_msg" + ChooseText());
    }

    // If the match continues, the tank may be destroyed while the panel is open.
    protected override void OnFrame() => ShowControls();

    private void ShowControls() => m_Controls.Active = WindowsManager.Instance is not { m_RespawnPanel.Object.Active: true };

    private static string ChooseText()
    {
        if (GameSettings.Instance is { gameType: NetworkGameType.Tutorial })
            return "_tutorial";
        var hasGuests = NetServer.HasLocalClient
            && NetServer.Connections.Any(static guest => !guest.IsLocal && guest.IsConnected);
        return hasGuests ? "_host" : "";
    }

    protected override void OnDisabled()
    {
        // The press that has closed the panel must not control the tank.
        playerInputDevice?.ClearState();
        playerInputDevice = null;
        if (GameManager.GameInPause())
            GameManager.Resume();
    }
}
