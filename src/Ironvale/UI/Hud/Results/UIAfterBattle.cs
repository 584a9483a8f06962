using Ironvale.Engine.UI;
using Ironvale.Match;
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

    public void GoToMenu() => TryLeave();

    public void GoToGarage()
    {
        if (TryLeave())
            InMenu(static () => Windows!.ChangeTo(Windows.m_UpgradePanel, saveHistory: true));
    }

    /// <summary>Starts the next battle as Play on the main menu does.</summary>
    public void PlayAgain()
    {
        if (!TryLeave())
            return;
        // The next battle can replace the menu's scene while that is still loading, so that the menu doesn't flash up in between.
        // If another panel covers the menu, for example to celebrate a new rank, the battle waits until that is closed.
        if (IsMainMenuShown)
            Play();
        else
            InMenu(Play);
    }

    protected override void OnEnabled() => m_isPressed = false;

    private static void Play() => Windows!.mainPainel!.Object.Require<UIMainPanel>().Play();

    /// <summary>Leaves the battle. Returns false if one of the buttons has already been pressed.</summary>
    private bool TryLeave()
    {
        if (m_isPressed || LobbyManager.Instance is not { } lobby)
            return false;
        m_isPressed = true;
        lobby.StopClbk();
        return true;
    }

    /// <summary>Runs an action as soon as the main menu is loaded and nothing covers it.</summary>
    private static void InMenu(Action action) =>
        KvQueueRunner.RunCoroutine(CoroutineUtil.CoExecuteAction(Wait.Until(IsMenuReady), action));

    private static bool IsMenuReady() => Windows is { inGameScene: false } windows
        && Scenes.ActiveName == LobbyManager.lobbyScene && IsMainMenuShown && !windows.AnyModalActive();
}
