using Ironvale.Engine.Input;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.UI;
using Ironvale.MasterServer.Core;
using Ironvale.Match;
using Ironvale.Online.GamesRooms;
using Ironvale.Profile;
using Ironvale.UI.Framework;

namespace Ironvale.Online;

/// <summary>The way out of a game, which always ends in the menus with the round booked.</summary>
public sealed partial class LobbyManager
{
    // Seconds in which the server hears that the player has left.
    private const float k_TimeToLeave = 0.3f;

    /// <summary>The player gives up the current game.</summary>
    public void StopClbk()
    {
        // Players who are away are told to leave again and again until the menus stand.
        if (WindowsManager.Instance is { inGameScene: true })
            MatchReports.ReportAnalyticsQuitGame();
        if (!GameManager.IsMultiPlayerMode || NetServer.HasLocalClient)
        {
            onStopGame();
            return;
        }
        // The menus may stand before the time is over.
        m_isLobbyLost = true;
        GameNetworkManager.leaveConnection();
        KvQueueRunner.ExecuteAfterTime(k_TimeToLeave, onStopGame);
    }

    /// <summary>Ends the current game's network side, and leaves it.</summary>
    public void onStopGame()
    {
        StopGPG(NetServer.IsActive);
        exitSvmLobby();
    }

    /// <summary>Leaves the room of the online-games service.</summary>
    /// <param name="cleanRemote">Whether the others in it are to leave too.</param>
    public static void StopGPG(bool cleanRemote)
    {
        if (GPlayMultiplayer.Instance is not { } room)
            return;
        if (cleanRemote)
            room.SendClearRoom("");
        room.CleanUp();
    }

    /// <summary>Leaves the lobby, and goes back from a host's master to the default one.</summary>
    public void exitSvmLobby()
    {
        StopWaitingForHost();
        // The way back to the default master ends this connection.
        Svm.Connection.Disconnected -= onConnectionDisconnected;
        if (m_JoinedLobby is { HasLeft: false } lobby && Svm.Connection.IsConnected)
        {
            Log.Info("call -> Svm.Client.Lobbies.LeaveLobby");
            lobby.Leave();
        }
        if (IsHosting)
            disableLocalMaster();
        else if (KvConnectionToMaster.Instance is { IsMasterDefaultConnecton: false } connection)
            connection.changeConnectionTo(null);
        StopDiscoveryServer();
        OnLobbyLeft();
    }

    /// <summary>Leaves the match towards a menu.</summary>
    /// <param name="screen">The menu; null for the main one.</param>
    /// <param name="callAbandon">Whether the game's network side ends too.</param>
    /// <param name="endGame">Whether the match has come to its end.</param>
    public void ExitGameScene(UiRect? screen, bool callAbandon, bool endGame)
    {
        m_wantsIn = false;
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
        BookRound();
        // This closes once more what lies over the menu, so nothing is celebrated before.
        if (callAbandon)
            onStopGame();
        Promote(endGame);
        if (Scenes.ActiveName != lobbyScene)
            Scenes.Load(lobbyScene);
    }

    private static void BookRound()
    {
        TimeEventManager.PostScheduleNotification(GameConsts.k_EVENT_CALC_DURABILIT);
        PlayerDataManager.Instance?.CommitRound();
    }

    /// <summary>Players who leave early keep their points, and so the promotion that these bring.</summary>
    private static void Promote(bool endGame)
    {
        ScoreManager.EvaluteNextLevel(endGame, autoSave: false);
        PlayerDataManager.Instance?.SaveDataAsync();
    }

    /// <summary>A match that has come to its end loads the menus first, and is left when they stand.</summary>
    private void OnSceneLoaded(string scene)
    {
        if (scene != lobbyScene || WindowsManager.Instance is not { inGameScene: true } windows)
            return;
        var isOnline = GameSettings.Instance is { isOnline: true };
        if (isOnline && m_JoinedLobby is not null && !m_isLobbyLost)
            ExitGameScene(windows.playNetworkLobbyPlayerPanel, callAbandon: false, endGame: true);
        else
            ExitGameScene(m_StartScreen, callAbandon: true, endGame: !isOnline);
    }

    private void eventGameEnd(object? result)
    {
        if (result is not ResultGameEnd { abandon: true })
        {
            Scenes.Load(lobbyScene);
            return;
        }
        StopClbk();
        // The message waits until a player who was away is back.
        var isInMenu = Wait.Until(static () => WindowsManager.Instance is { inGameScene: false } && Scenes.ActiveName == lobbyScene);
        StartRoutine(CoroutineUtil.CoExecuteAction(
            isInMenu, static () => WindowsManager.Instance?.ShowMessage(Strings.GetValue("Geral.SentAway"))));
    }
}
