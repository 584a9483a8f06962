using Ironvale.Engine.Input;
using Ironvale.Engine.UI;
using Ironvale.Online;
using Ironvale.UI.Framework;
using Ironvale.UI.Menus;

namespace Ironvale.UI.Hud;

/// <summary>
/// The buttons below the results of a battle against bots: to the menu, to the garage, or straight into the next battle. They are
/// shown only when the battle was started by Play on the main menu.
/// </summary>
public sealed class UIAfterBattle : Component
{
    private bool m_isPressed;

    private static WindowsManager? Windows => WindowsManager.Instance;

    private static bool IsMainMenuShown => Windows is { } windows && windows.currentPanel == windows.mainPainel;

    public void GoToMenu() => Leave(null);

    public void GoToGarage() =>
        Leave(static () => Windows!.ChangeTo(Windows.m_UpgradePanel, saveHistory: true), waitsForMenu: true);

    /// <summary>Starts the next battle as Play on the main menu does.</summary>
    public void PlayAgain() => Leave(static () => Windows!.mainPainel!.Object.Require<UIMainPanel>().Play());

    protected override void OnEnabled() => m_isPressed = false;

    // The display never has the focus.
    protected override void OnFrame()
    {
        if (Keyboard.WasPressed(Key.Enter) && Windows?.abandonGamePanelActive() != true)
            PlayAgain();
    }

    /// <summary>Leaves the battle.</summary>
    /// <param name="next">What follows, if it isn't the main menu.</param>
    /// <param name="waitsForMenu">Whether the menu's scene must be loaded for that.</param>
    private void Leave(Action? next, bool waitsForMenu = false)
    {
        if (m_isPressed || LobbyManager.Instance is not { } lobby)
            return;
        m_isPressed = true;
        lobby.StopClbk();
        // The next battle replaces the menu's scene, which is still loading, so the menu doesn't flash up in between. A new rank
        // is celebrated first, though, and that lies over the menu.
        if (next is not null && !waitsForMenu && IsMainMenuShown)
            next();
        else if (next is not null)
            KvQueueRunner.RunCoroutine(CoroutineUtil.CoExecuteAction(Wait.Until(IsMenuReady), next));
    }

    private static bool IsMenuReady() => Windows is { inGameScene: false } windows
        && Scenes.ActiveName == LobbyManager.lobbyScene && IsMainMenuShown && !windows.AnyModalActive();
}
