using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Core.Logging;
using Ironvale.MasterServer.Core.Messages;
using Ironvale.MasterServer.Modules.Games;
using Ironvale.MasterServer.Modules.Spawners;
using Ironvale.Match;
using Ironvale.Online.Matchmaking;
using Ironvale.Services;
using Ironvale.UI.Framework;

namespace Ironvale.Online;

/// <summary>Quick matches. The master server finds other players who want the same match, and a game server for them.</summary>
public sealed partial class LobbyManager
{
    // Cleared when the player cancels, so that a match that becomes ready at that moment doesn't start for this player.
    private bool m_isSearching;

    // Whether a message box shows the search, instead of a panel.
    private bool m_showsSearch;

    // Whether the player still wants to enter a game. Access may arrive after the player has given up.
    private bool m_wantsIn;

    /// <summary>Raised when the state of the search has changed.</summary>
    public event CustomMatchmakerClient.StatusMatchmkerChangedHandler? onMatchmakerStateChanged;

    /// <summary>Whether the search for a match is still running.</summary>
    public bool IsSearching => m_isSearching;

    /// <summary>
    /// Starts to search for a quick match. Returns false if the game must be updated first; the player is asked to do so.
    /// </summary>
    /// <param name="scene">The map's scene, or "RANDOM" for any map.</param>
    /// <param name="modeIndex">The index in the list of modes.</param>
    /// <param name="matchSize">The greatest number of players.</param>
    /// <param name="eloLevel">The player's skill; it has no effect.</param>
    /// <param name="groupId">The id of a group of friends who search together; it has no effect.</param>
    /// <param name="playersInGroup">The number of players in the group; it has no effect.</param>
    /// <param name="addCurrentWindowToHistory">Has no effect on a quick match.</param>
    /// <param name="showConnectionPanel">Whether to show a message box during the search.</param>
    /// <param name="onRequestMatch">Called when the master server has answered, also after a refusal.</param>
    public bool CreateGame(
        string scene, int modeIndex, ushort matchSize, int eloLevel, string groupId, ushort playersInGroup,
        bool addCurrentWindowToHistory, bool showConnectionPanel, Action? onRequestMatch)
    {
        if (AsksForUpdate())
            return false;
        ChangeToMultiPlayer();
        m_AddCurrentWindowToHistory = addCurrentWindowToHistory;
        GameSettings.Instance!.SetupMultiPlayer(scene, MatchGame.Create() with
        {
            MaxSize = matchSize,
            Scene = scene,
            ModeIndex = modeIndex,
            tag = k_RoomTag,
        });
        startGameWithMatchmaker(matchSize, eloLevel, groupId, playersInGroup, showConnectionPanel, onRequestMatch);
        return true;
    }

    /// <summary>Cancels the search.</summary>
    public void cancelMatchRequest()
    {
        m_isSearching = false;
        if (Svm.Connection.IsConnected)
            m_SvmCustomMatchmakerClient?.cancelkRequestMsMatch(null);
        onStopGame();
    }

    /// <summary>The text that tells the player how far the search has come, or what delays it.</summary>
    public static string Describe(StatusMatchemakr status, string error) =>
        Strings.GetValue("PlayNetworkNewGame." + (status, error) switch
        {
            (StatusMatchemakr.Preparations, SpawnersModule.TooManyOfOneAddress) => "TooMany",
            (StatusMatchemakr.Preparations, SpawnersModule.Busy) => "Busy",
            _ => $"{status}",
        });

    private void startGameWithMatchmaker(
        ushort playersPerMatch, int eloLevel, string groupId, ushort playersInGroup, bool showConnectionPanel,
        Action? onRequestMatch)
    {
        var isCancelled = false;
        if (showConnectionPanel)
        {
            WindowsManager.Instance?.DisplayIsConnecting(() =>
            {
                isCancelled = true;
                cancelMatchRequest();
            });
        }
        m_isSearching = true;
        m_showsSearch = showConnectionPanel;
        MakeClients();
        // A panel that shows the search has already sent the player's properties to the master server.
        if (showConnectionPanel)
            SetMyRoundProperts(getDefaultPlayerProperts(), (_, _) => Request());
        else
            Request();

        void Request()
        {
            if (isCancelled)
                return;
            m_SvmCustomMatchmakerClient!.requestMsMatch(
                playersPerMatch,
                eloLevel,
                groupId,
                playersInGroup,
                GameProperts(),
                (status, response) =>
                {
                    onRequestMatch?.Invoke();
                    if (isCancelled)
                    {
                        WindowsManager.Instance?.CloseMessage(false);
                        m_SvmCustomMatchmakerClient.cancelkRequestMsMatch(null);
                    }
                    else if (status != ResponseStatus.Success)
                        FailSearch(response.AsString(Strings.ConnectionFailure));
                });
        }
    }

    private void FailSearch(string error)
    {
        m_isSearching = false;
        if (m_showsSearch)
            WindowsManager.Instance?.DisplayErroMessage(error);
        else
            onMatchmakerStateChanged?.Invoke(StatusMatchemakr.FailedToStart, 0, 0, error);
    }

    /// <summary>
    /// Ends a search or an attempt to join when the connection to the master server is lost. The server then forgets searching
    /// players and won't answer those who wait for a lobby.
    /// </summary>
    private void StopWaitingForMaster()
    {
        if (m_isSearching)
            FailSearch(Strings.ConnectionFailure);
        if (m_attempt is { } attempt && EndAttempt(attempt))
            attempt.OnRefused(Strings.ConnectionFailure);
    }

    /// <summary>The properties of the match for lobbies, game servers and the matchmaker.</summary>
    private Dictionary<string, string> GameProperts()
    {
        var match = GameSettings.Instance!.currentMatchGame;
        return new()
        {
            [SvmDictKeys.LobbyName] = match.Name ?? "",
            [SvmDictKeys.MaxPlayers] = $"{match.MaxSize}",
            [SvmDictKeys.SceneName] = match.Scene,
            [SvmDictKeys.Region] = getNearRegion(),
            [GameConsts.k_matchGameProp] = match.SerializeB64(),
        };
    }

    private void M_SvmCustomMatchmakerClient_OnStatusGhange(
        StatusMatchemakr status, ushort totalPlayers, ushort playersJoined, string error)
    {
        if (m_isSearching && m_showsSearch)
            WindowsManager.Instance?.ChangeMessage(Describe(status, error));
        onMatchmakerStateChanged?.Invoke(status, totalPlayers, playersJoined, error);
    }

    private void SvmCustomMatchmakerClient_OnMatchmakeReady(byte[] matchId)
    {
        if (!m_isSearching)
            return;
        m_isSearching = false;
        m_wantsIn = true;
        GameSettings.Instance!.setMatchID(new Guid(matchId));
        m_SvmCustomMatchmakerClient!.getRoomAccess(
            (access, error) => EnterGame(access, GameConsts.k_Matchmaker, error, FailSearch));
    }

    /// <summary>
    /// Handles the master server's answer to a player who wants to enter a game. Loads the map, which connects to the game server
    /// when it is loaded, and posts whether the game starts. Does nothing if the player has given up meanwhile.
    /// </summary>
    /// <param name="access">The access to the game server; null if it was refused.</param>
    /// <param name="matchmaker">The name of the matchmaker that has found the game.</param>
    /// <param name="error">The reason for the refusal.</param>
    /// <param name="onRefused">Called with the reason, to show it to the player.</param>
    private void EnterGame(RoomAccessPacket? access, string matchmaker, string? error, Action<string> onRefused)
    {
        if (!m_wantsIn)
            return;
        if (access is not null && !Scenes.Exists(access.SceneName))
            error = $"This version of the game has no map \"{access.SceneName}\".";
        if (error is null)
            LoadMap(access!.SceneName);
        else
            Logs.Error($"Failed: {error}");
        TimeEventManager.PostNotification(
            GameConsts.k_EVENT_START_GAME, new ResultStartGame(error is null, matchmaker, error ?? ""));
        if (error is not null)
            onRefused(error);
    }

    private static void LoadMap(string scene)
    {
        // On a host's device the map is already loaded.
        if (Scenes.ActiveName == scene)
            return;
        var settings = GameSettings.Instance!;
        // Players who wanted any map learn only now which one it is.
        if (settings.map?.sceneName != scene)
            settings.SetupMultiPlayer(scene, settings.currentMatchGame);
        settings.isOnline = true;
        AnalyticsManager.ScreenVisitGameScreen($"MultiPlayer - {scene}");
        Scenes.Load(scene);
    }
}
