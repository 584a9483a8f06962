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
    /// <summary>Raised when the state of the search has changed.</summary>
    public event CustomMatchmakerClient.StatusMatchmkerChangedHandler? onMatchmakerStateChanged;

    /// <summary>Whether the search for a match is still running.</summary>
    public bool IsSearching => m_attempt is Search;

    /// <summary>
    /// Starts to search for a quick match. Returns false if the game must be updated first; the player is asked to do so.
    /// </summary>
    /// <param name="scene">The map's scene, or "RANDOM" for any map.</param>
    /// <param name="modeIndex">The index in the list of modes.</param>
    /// <param name="matchSize">The greatest number of players.</param>
    /// <param name="showConnectionPanel">Whether to show a message box during the search.</param>
    /// <param name="properts">
    /// What the master server has to know of the player; null for <see cref="getDefaultPlayerProperts"/>.
    /// </param>
    public bool CreateGame(
        string scene, int modeIndex, ushort matchSize, bool showConnectionPanel, Dictionary<string, string>? properts = null)
    {
        if (AsksForUpdate())
            return false;
        ChangeToMultiPlayer();
        GameSettings.Instance!.SetupMultiPlayer(scene, MatchGame.Create() with
        {
            MaxSize = matchSize,
            Scene = scene,
            ModeIndex = modeIndex,
            tag = k_RoomTag,
        });
        if (showConnectionPanel)
            WindowsManager.Instance?.DisplayIsConnecting(cancelMatchRequest);
        var search = Begin(new Search(showConnectionPanel, error =>
        {
            if (showConnectionPanel)
                WindowsManager.Instance?.DisplayErroMessage(error);
            else
                onMatchmakerStateChanged?.Invoke(StatusMatchemakr.FailedToStart, 0, 0, error);
        }));
        SetMyRoundProperts(properts ?? getDefaultPlayerProperts(), (status, response) =>
        {
            if (IsUnderWay(search, status, response))
                m_SvmCustomMatchmakerClient!.requestMsMatch(matchSize, GameProperts(), (answer, text) =>
                    IsUnderWay(search, answer, text));
        });
        return true;
    }

    /// <summary>Cancels the search.</summary>
    public void cancelMatchRequest()
    {
        if (Svm.Connection.IsConnected)
            m_SvmCustomMatchmakerClient?.cancelkRequestMsMatch(null);
        onStopGame();
    }

    /// <summary>The text that tells the player how far the search has come, or what delays it.</summary>
    public static string Describe(StatusMatchemakr status, string error) =>
        Strings.GetValue("PlayNetworkNewGame." + (status, error) switch
        {
            (StatusMatchemakr.Preparations, Refusals.TooManyOfOneAddress) => "TooMany",
            (StatusMatchemakr.Preparations, Refusals.Busy) => "Busy",
            (StatusMatchemakr.Preparations, Refusals.FailedStart) => nameof(StatusMatchemakr.FailedToStart),
            _ => $"{status}",
        });

    /// <summary>
    /// Whether the search goes on after an answer of the master server. If the server has refused, the player is told.
    /// </summary>
    private bool IsUnderWay(Search search, ResponseStatus status, IIncommingMessage response)
    {
        if (status == ResponseStatus.Success)
            return m_attempt == search;
        if (End(search))
            search.OnRefused(response.AsString(Strings.ConnectionFailure));
        return false;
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
        if (m_attempt is Search { HasBox: true })
            WindowsManager.Instance?.ChangeMessage(Describe(status, error));
        onMatchmakerStateChanged?.Invoke(status, totalPlayers, playersJoined, error);
    }

    private void SvmCustomMatchmakerClient_OnMatchmakeReady(byte[] matchId)
    {
        if (m_attempt is not Search search)
            return;
        // The search is over, but the player can still give up or be refused.
        var attempt = Begin(new Attempt(search.OnRefused));
        GameSettings.Instance!.setMatchID(new Guid(matchId));
        m_SvmCustomMatchmakerClient!.getRoomAccess(
            (access, error) => EnterGame(attempt, access, GameConsts.k_Matchmaker, error));
    }
}
