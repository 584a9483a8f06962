using Ironvale.Engine.Input;
using Ironvale.Engine.UI;
using Ironvale.Online;
using Ironvale.UI.Framework;
using Ironvale.UI.Menus;

namespace Ironvale.UI.Hud;

/// <summary>
/// The button below the results of a battle against bots that leads straight into the next one. Its object is shown only when
/// the battle was started by Play on the main menu.
/// </summary>
public sealed class UIPlayAgain : Component
{
    private bool m_isPressed;

    /// <summary>Leaves the battle, and presses Play as soon as the main menu stands.</summary>
    public void PlayAgain()
    {
        if (m_isPressed || LobbyManager.Instance is not { } lobby)
            return;
        m_isPressed = true;
        lobby.StopClbk();
        KvQueueRunner.RunCoroutine(PlayFromMenu());
    }

    protected override void OnEnabled() => m_isPressed = false;

    // The display never has the focus.
    protected override void OnFrame()
    {
        if (Keyboard.WasPressed(Key.Enter) && WindowsManager.Instance?.abandonGamePanelActive() != true)
            PlayAgain();
    }

    private static IEnumerator<Wait?> PlayFromMenu()
    {
        // A new rank is celebrated first.
        yield return Wait.Until(static () => WindowsManager.Instance is { inGameScene: false } windows
            && Scenes.ActiveName == LobbyManager.lobbyScene && windows.currentPanel == windows.mainPainel && !windows.AnyModalActive());
        WindowsManager.Instance!.mainPainel!.Object.Require<UIMainPanel>().Play();
    }
}
