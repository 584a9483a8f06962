using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Core.Logging;
using Ironvale.MasterServer.Core.Messages;
using Ironvale.MasterServer.Modules.Rooms;
using Ironvale.MasterServer.Modules.Spawners;
using Ironvale.Match;
using Ironvale.Online.Matchmaking;
using Ironvale.Services;
using Ironvale.UI.Framework;

namespace Ironvale.Online;

/// <summary>Quick matches: the master finds others who want the same, and a game server for all of them.</summary>
public sealed partial class LobbyManager
{
    // Cleared when the player cancels, so that a match that becomes ready at that moment doesn't begin for this player.
    private bool m_isSearching;

    // The search has a message box instead of a panel.
    private bool m_showsSearch;

    // A ticket may come when the player who asked for it has given up.
    private bool m_wantsIn;

    /// <summary>How far the search has come.</summary>
    public event CustomMatchmakerClient.StatusMatchmkerChangedHandler? onMatchmakerStateChanged;

    /// <summary>Whether a match is still being looked for.</summary>
    public bool IsSearching => m_isSearching;

    /// <summary>Looks for a quick match. False when the game must be updated first; the player is told.</summary>
    /// <param name="scene">The map's, or that of the list's first entry for any map.</param>
    /// <param name="modeIndex">Points into the list of modes.</param>
    /// <param name="matchSize">Players who take part.</param>
    /// <param name="eloLevel">The player's skill.</param>
    /// <param name="groupId">Friends who search together.</param>
    /// <param name="playersInGroup">How many they are.</param>
    /// <param name="addCurrentWindowToHistory">Whether a step back leads to the menu of now.</param>
    /// <param name="showConnectionPanel">Whether a message says that a connection is being made.</param>
    /// <param name="onRequestMatch">Runs when the master has answered, whatever it said.</param>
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

    /// <summary>Gives the search up.</summary>
    public void cancelMatchRequest()
    {
        m_isSearching = false;
        if (Svm.Connection.IsConnected)
            m_SvmCustomMatchmakerClient?.cancelkRequestMsMatch(null);
        onStopGame();
    }

    /// <summary>What the player reads of the search: how far it has come, or what keeps it.</summary>
    public static string Describe(StatusMatchemakr status, string error) => Strings.GetValue("PlayNetworkNewGame." + status switch
    {
        StatusMatchemakr.Preparations when error == SpawnersModule.TooManyOfOneAddress => "TooMany",
        StatusMatchemakr.Preparations when error.Length > 0 => "Busy",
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
        // A panel that shows the search has told the master already with what its player comes.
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
    /// When the connection breaks, the master forgets players who search, and doesn't answer those who wait for a lobby.
    /// </summary>
    private void StopWaitingForMaster()
    {
        if (m_isSearching)
            FailSearch(Strings.ConnectionFailure);
        if (m_attempt is { } attempt && EndAttempt(attempt))
            attempt.OnRefused(Strings.ConnectionFailure);
    }

    /// <summary>What lobbies, game servers and the matchmaker learn of a match.</summary>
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
    /// The master has answered a player who wants into a game. First the map is loaded, which connects when it stands, then all
    /// hear whether the game starts. Nothing happens when the player has given up meanwhile.
    /// </summary>
    /// <param name="access">The way in; null when there is none.</param>
    /// <param name="matchmaker">Who has found the game.</param>
    /// <param name="error">Why there is no way in.</param>
    /// <param name="onRefused">Gets the reason, for the player.</param>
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
        // A host plays there already.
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
