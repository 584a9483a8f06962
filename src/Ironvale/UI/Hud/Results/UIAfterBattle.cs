using Ironvale.Engine.Input;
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
    // The player may still fire, and mean an enemy behind the panel. So the buttons ignore presses until the player has pressed
    // nothing for k_restSeconds, or could look at the panel for k_noticedSeconds. Until then they are faint.
    private const float k_restSeconds = 1;
    private const float k_noticedSeconds = 2.5f;
    private const float k_faint = 0.25f;

    private bool m_isPressed;
    private bool m_hasRested;
    private double m_busyAt;
    private double m_openedAt;

    public UiGroup m_Buttons { get; set; } = null!;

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

    protected override void OnEnabled()
    {
        m_isPressed = m_hasRested = false;
        m_busyAt = m_openedAt = Clock.GameTime;
        m_Buttons.Alpha = k_faint;
    }

    protected override void OnFrame()
    {
        if (Mouse.IsHeld() || GameManager.OwnTank?.m_PlayMove?.playerInput?.PlayerActions is { AnyButtonInUse: true })
            m_busyAt = Clock.GameTime;
        m_hasRested |= Clock.HasPassed(m_busyAt, k_restSeconds) || Clock.HasPassed(m_openedAt, k_noticedSeconds);
        m_Buttons.Alpha = m_hasRested ? 1 : k_faint;
    }

    private static void Play() => Windows!.mainPainel!.Object.Require<UIMainPanel>().Play();

    /// <summary>Leaves the battle. Returns false if it is too early, or if one of the buttons has already been pressed.</summary>
    private bool TryLeave()
    {
        if (m_isPressed || !m_hasRested || LobbyManager.Instance is not { } lobby)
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
