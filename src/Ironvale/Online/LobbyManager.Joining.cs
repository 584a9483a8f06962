using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Core.Logging;
using Ironvale.MasterServer.Modules.Lobbies;
using Ironvale.Match;
using Ironvale.Profile;
using Ironvale.UI.Framework;

namespace Ironvale.Online;

/// <summary>Joins games of other players.</summary>
public sealed partial class LobbyManager
{
    /// <summary>
    /// The tag of a <see cref="MatchGame"/> that describes a room, which is a running game server. All other games in the list
    /// are lobbies.
    /// </summary>
    private const byte k_RoomTag = 1;

    // The seconds to wait for the host. A host that still exists answers immediately.
    private const float k_timeToReachHost = 10;

    /// <param name="match">The game's description.</param>
    /// <param name="cancelAction">
    /// Called when the player gives up, or when the host of a game on the local network can't be reached.
    /// </param>
    public void Join(MatchGame match, Action? cancelAction)
    {
        if (!match.Intranet)
        {
            InternalJoin(match, cancelAction);
            return;
        }
        ChangeToMultiPlayer();
        // The game's master server runs on the host's device, so the connection changes to it first.
        var way = Begin(new WayToHost());
        WhenLoggedIn(way, () => InternalJoin(match, cancelAction));
        KvConnectionToMaster.Instance!.changeConnectionTo(match.NetworkAddress, match.Port);
        WindowsManager.Instance?.DisplayIsConnecting(onStopGame, cancelAction);
        StartRoutine(CoroutineUtil.CoExecuteAction(Wait.Seconds(k_timeToReachHost), () =>
        {
            if (!End(way))
                return;
            onStopGame();
            cancelAction?.Invoke();
            WindowsManager.Instance?.DisplayErroMessage(Strings.GetValue("Online.Over"));
        }));
    }

    /// <summary>Goes on when this device is logged in to the host's master server, unless the attempt has ended.</summary>
    private void WhenLoggedIn(WayToHost way, Action next)
    {
        Svm.Client.Auth.LoggedIn += GoOn;

        void GoOn()
        {
            Svm.Client.Auth.LoggedIn -= GoOn;
            if (End(way))
                next();
        }
    }

    private void InternalJoin(MatchGame match, Action? cancelAction)
    {
        if (AsksForUpdate())
            return;
        // A player whom friends invite before the tutorial has no tank yet, so the player gets one now.
        StarterKit.GiveAndTell(PlayerDataManager.Instance!);
        m_AddCurrentWindowToHistory = true;
        ChangeToMultiPlayer();
        GameSettings.Instance!.SetupMultiPlayer(match.Scene, match);
        var attempt = BeginWithBox(cancelAction, error =>
        {
            WindowsManager.Instance?.DisplayErroMessage(error);
            exitSvmLobby();
        });
        SetMyRoundProperts(getDefaultPlayerProperts(), (_, _) =>
        {
            var id = unchecked((int)match._networkId);
            if (match.tag == k_RoomTag)
                Svm.Client.Rooms.GetAccess(
                    id, (access, refusal) => EnterGame(attempt, access, GameConsts.k_MatchmakerLobby, refusal));
            else
                EnterLobby(attempt, answer => Svm.Client.Lobbies.JoinLobby(id, answer));
        });
    }

    /// <summary>Enters the lobby that the master server returns, and also its game if that is running.</summary>
    /// <param name="attempt">The player's attempt. If it has ended, the player leaves the lobby at once.</param>
    /// <param name="ask">Sends the request to the master server.</param>
    private void EnterLobby(Attempt attempt, Action<JoinLobbyCallback> ask) => AskForLobby(ask, (lobby, error) =>
    {
        if (lobby is null)
            Logs.Error(error);
        if (!End(attempt))
        {
            LeaveAtOnce(lobby);
            return;
        }
        var isRunning = lobby is { State: LobbyState.GameInProgress };
        if (!isRunning)
            WindowsManager.Instance?.CloseMessage(false);
        if (lobby is null)
            attempt.OnRefused(error ?? "");
        else
            Enter(lobby, showPanel: !isRunning);
    });

    /// <summary>
    /// Asks the master server for a lobby. A player who has just cancelled joining another lobby is still its member until the
    /// server's answer arrives, and until then the server refuses. By the time that refusal arrives, the player has left the
    /// first lobby, so the client asks once more.
    /// </summary>
    private static void AskForLobby(Action<JoinLobbyCallback> ask, JoinLobbyCallback onAnswer) => ask((lobby, error) =>
    {
        if (lobby is null && Refusals.IsInLobby(error))
            ask(onAnswer);
        else
            onAnswer(lobby, error);
    });
}
