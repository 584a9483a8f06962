using Ironvale.Engine.Input;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.UI;
using Ironvale.MasterServer.Core;
using Ironvale.Match;
using Ironvale.Online.GamesRooms;
using Ironvale.Profile;
using Ironvale.UI.Framework;

namespace Ironvale.Online;

/// <summary>Leaves games. The player gets back to the menus, and keeps the round's coins and score.</summary>
public sealed partial class LobbyManager
{
    // The seconds in which the server can receive the message that the player has left.
    private const float k_TimeToLeave = 0.3f;

    /// <summary>Takes the player out of the current game.</summary>
    public void StopClbk()
    {
        // There is a match to report only while its scene is shown.
        if (WindowsManager.Instance is { inGameScene: true })
            MatchReports.ReportAnalyticsQuitGame();
        if (!GameManager.IsMultiPlayerMode || NetServer.HasLocalClient)
        {
            onStopGame();
            return;
        }
        // Set now, because OnSceneLoaded needs it, and the menu scene may be loaded before k_TimeToLeave has passed.
        m_isLobbyLost = true;
        GameNetworkManager.leaveConnection();
        KvQueueRunner.ExecuteAfterTime(k_TimeToLeave, onStopGame);
    }

    /// <summary>Leaves the current game, its lobby and the room of <see cref="GPlayMultiplayer"/>, and shows the menu.</summary>
    public void onStopGame()
    {
        StopGPG(NetServer.IsActive);
        exitSvmLobby();
    }

    /// <summary>
    /// Leaves the room in which the online-games service, which isn't the game's own server, gathers players before a match.
    /// </summary>
    /// <param name="cleanRemote">Whether the other members must leave it too.</param>
    public static void StopGPG(bool cleanRemote)
    {
        if (GPlayMultiplayer.Instance is not { } room)
            return;
        if (cleanRemote)
            room.SendClearRoom("");
        room.CleanUp();
    }

    /// <summary>
    /// Leaves the lobby and shows the menu. After a game on the local network, the client connects to the default master server
    /// again.
    /// </summary>
    public void exitSvmLobby()
    {
        // Connecting to the default master server closes the present connection, which must not count as a lost one.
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

    /// <summary>Leaves the match and shows a menu.</summary>
    /// <param name="screen">The menu; null for the main menu.</param>
    /// <param name="callAbandon">Whether to leave the lobby and the room of <see cref="GPlayMultiplayer"/> too.</param>
    /// <param name="endGame">Whether to award the achievement for a first match, if the player doesn't have it yet.</param>
    public void ExitGameScene(UiRect? screen, bool callAbandon, bool endGame)
    {
        m_attempt = null;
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
        // This call closes all panels over the menu, so a promotion is shown only afterwards.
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

    /// <summary>
    /// Promotes the player if the score suffices. Players who leave early keep their score and can be promoted too.
    /// </summary>
    private static void Promote(bool endGame)
    {
        ScoreManager.EvaluteNextLevel(endGame, autoSave: false);
        PlayerDataManager.Instance?.SaveDataAsync();
    }

    /// <summary>
    /// Called when a scene is loaded. A match that was played to its end, or whose connection was lost, first loads the menu
    /// scene; this method then leaves the match.
    /// </summary>
    private void OnSceneLoaded(string scene)
    {
        if (scene != lobbyScene || WindowsManager.Instance is not { } windows)
            return;
        if (!windows.inGameScene)
        {
            // The player may have collected coins while this scene was loading.
            PlayerDataManager.Instance?.CommitRound();
            return;
        }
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
        // Only a player who is removed for doing nothing gets here, and is told so when the menus are shown.
        var isInMenu = Wait.Until(
            static () => WindowsManager.Instance is { inGameScene: false } && Scenes.ActiveName == lobbyScene);
        StartRoutine(CoroutineUtil.CoExecuteAction(
            isInMenu, static () => WindowsManager.Instance?.ShowMessage(Strings.GetValue("Geral.SentAway"))));
    }
}
