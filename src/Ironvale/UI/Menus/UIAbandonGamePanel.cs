using Ironvale.Engine.Input;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.Online;
using Ironvale.UI.Framework;

namespace Ironvale.UI.Menus;

/// <summary>
/// Pauses a game that this device plays alone, and asks whether to leave it. Matches with others go on behind it.
/// </summary>
public sealed class UIAbandonGamePanel : Component
{
    public Label m_AbandonText { get; set; } = null!;

    /// <summary>How to drive and shoot, which nobody needs while the tank is destroyed and its return is shown there.</summary>
    public SceneObject m_Controls { get; set; } = null!;

    /// <summary>Who opened the panel; that player's tank stands still meanwhile. Null while it is closed.</summary>
    [NotAuthored] public InputDevice? playerInputDevice { get; set; }

    /// <summary>Leaves the game. The menus come back when it is over.</summary>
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
        m_AbandonText.Phrase = Phrase.Of("AbandonGamePanel.tx_msg" + ChooseText());
    }

    // Where the match goes on, the tank may be destroyed meanwhile.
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
        // The press that closed the panel is not meant for the tank.
        playerInputDevice?.ClearState();
        playerInputDevice = null;
        if (GameManager.GameInPause())
            GameManager.Resume();
    }
}
