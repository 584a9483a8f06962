using Ironvale.Engine.Input;
using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.Profile;
using Ironvale.UI.Framework;

namespace Ironvale.Online;

/// <summary>The way out of a game, which always ends in the menus with the round booked.</summary>
public sealed partial class LobbyManager
{
    /// <summary>The player gives up the current game.</summary>
    public void StopClbk()
    {
        // Whoever is away is told to leave until the menus stand.
        if (WindowsManager.Instance is { inGameScene: true })
            ReportAnalyticsQuitGame();
        onStopGame();
    }

    /// <summary>Ends the current game's network side, and leaves it.</summary>
    public void onStopGame() => ExitGameScene(m_StartScreen, callAbandon: true, endGame: false);

    /// <summary>Leaves the match towards a menu.</summary>
    /// <param name="screen">The menu; null for the main one.</param>
    /// <param name="callAbandon">Whether the game's network side ends too.</param>
    /// <param name="endGame">Whether the match has come to its end, so that a promotion may be due.</param>
    public void ExitGameScene(UiRect? screen, bool callAbandon, bool endGame)
    {
        if (WindowsManager.Instance is not { } windows)
            return;
        if (!windows.inGameScene)
        {
            windows.CloseAllWindowsTo(screen);
            return;
        }
        TouchControl.AreEnabled = false;
        InputFeed.ClearState();
        windows.ExitGameScene(screen);
        BookRound(endGame);
        if (callAbandon)
            onStopGame();
        if (Scenes.ActiveName != lobbyScene)
            Scenes.Load(lobbyScene);
    }

    private static void BookRound(bool endGame)
    {
        if (PlayerDataManager.Instance is not { } data)
            return;
        TimeEventManager.PostScheduleNotification(GameConsts.k_EVENT_CALC_DURABILIT);
        data.CommitRoundCollecteds(GameManager.IsMultiPlayerMode ? GameConsts.k_souceRound_M : GameConsts.k_souceRound_S);
        if (endGame)
            ScoreManager.EvaluteNextLevel(endGame: true, autoSave: false);
        data.SaveDataAsync();
    }

    /// <summary>A match that has come to its end loads the menus first, and is left when they stand.</summary>
    private void OnSceneLoaded(string scene)
    {
        if (scene == lobbyScene && WindowsManager.Instance is { inGameScene: true })
            ExitGameScene(m_StartScreen, callAbandon: true, endGame: true);
    }

    private void eventGameEnd(object? result)
    {
        if (result is ResultGameEnd { abandon: true })
            StopClbk();
        else
            Scenes.Load(lobbyScene);
    }
}
