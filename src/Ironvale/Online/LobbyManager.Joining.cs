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

    /// <summary>The end of the master server's messages that refuse a player who is in a lobby already.</summary>
    private const string k_InLobby = "already in a lobby";

    // The seconds to wait for the host. A host that still exists answers immediately.
    private const float k_timeToReachHost = 10;

    // The seconds for which a message names the lobby's first member to a player who joins its running match.
    private const float k_secondsOfHost = 4;

    private JoinIntranet? m_JoinIntranet;
    private Routine? m_waitForHost;

    // The present attempt to join or open a game; null if the player isn't waiting or has given up.
    private Attempt? m_attempt;

    /// <param name="match">The game's description.</param>
    /// <param name="password">Has no effect.</param>
    /// <param name="eloScoreForMatch">The player's skill; it has no effect.</param>
    /// <param name="cancelAction">
    /// Called when the player gives up, or when the host of a game on the local network can't be reached.
    /// </param>
    public void Join(MatchGame match, string password, int eloScoreForMatch, Action? cancelAction)
    {
        if (!match.Intranet)
        {
            InternalJoin(match, cancelAction);
            return;
        }
        ChangeToMultiPlayer();
        // The game's master server runs on the host's device, so the connection changes to it first.
        m_JoinIntranet = new JoinIntranet(match, password, eloScoreForMatch, cancelAction);
        StopWaitingForHost();
        Svm.Client.Auth.LoggedIn += JoinIntranetGame;
        KvConnectionToMaster.Instance!.changeConnectionTo(match.NetworkAddress, match.Port);
        WindowsManager.Instance?.DisplayIsConnecting(StopWaitingForHost, onStopGame, cancelAction);
        m_waitForHost = StartRoutine(CoroutineUtil.CoExecuteAction(Wait.Seconds(k_timeToReachHost), () =>
        {
            onStopGame();
            cancelAction?.Invoke();
            WindowsManager.Instance?.DisplayErroMessage(Strings.GetValue("Online.Over"));
        }));
    }

    private void StopWaitingForHost()
    {
        Svm.Client.Auth.LoggedIn -= JoinIntranetGame;
        m_waitForHost?.Stop();
    }

    private void JoinIntranetGame()
    {
        StopWaitingForHost();
        InternalJoin(m_JoinIntranet!.MetchGame, m_JoinIntranet.CancelAction);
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
        var attempt = BeginAttempt(cancelAction, error =>
        {
            WindowsManager.Instance?.DisplayErroMessage(error);
            exitSvmLobby();
        });
        SetMyRoundProperts(getDefaultPlayerProperts(), (_, _) =>
        {
            var id = unchecked((int)match._networkId);
            if (match.tag == k_RoomTag)
                JoinRoom(id, attempt);
            else
                JoinLobby(id, attempt);
        });
    }

    private void JoinRoom(int roomId, Attempt attempt)
    {
        m_wantsIn = m_attempt == attempt;
        Svm.Client.Rooms.GetAccess(roomId, (access, error) =>
        {
            if (!EndAttempt(attempt))
                return;
            WindowsManager.Instance?.CloseMessage(false);
            EnterGame(access, GameConsts.k_MatchmakerLobby, error, refusal =>
            {
                WindowsManager.Instance?.DisplayErroMessage(refusal);
                OnLobbyLeft();
            });
        });
    }

    private void JoinLobby(int lobbyId, Attempt attempt) => AskForLobby(
        answer => Svm.Client.Lobbies.JoinLobby(lobbyId, answer),
        (lobby, error) =>
        {
            if (lobby is null)
                Logs.Error(error);
            if (!EndAttempt(attempt))
            {
                LeaveAtOnce(lobby);
                return;
            }
            var isRunning = lobby is { State: LobbyState.GameInProgress };
            if (!isRunning)
                WindowsManager.Instance?.CloseMessage(false);
            if (lobby is not null)
            {
                Enter(lobby, showPanel: !isRunning);
                // The lobby panel, which shows the members, doesn't open for a running match. A message names the member who has
                // been there longest instead, usually the one who opened the lobby.
                if (isRunning && users.Values.FirstOrDefault(static member => !member.isLocalPlayer) is { } host)
                    WindowsManager.Toast(
                        Strings.GetValue("Online.Joins", Strings.NameOf(host.playerName)), k_secondsOfHost, ignoreRepeat: true);
                return;
            }
            attempt.OnRefused(error ?? "");
        });

    /// <summary>
    /// Asks the master server for a lobby. A player who has just cancelled joining another lobby is still its member until the
    /// server's answer arrives, and until then the server refuses. By the time that refusal arrives, the player has left the
    /// first lobby, so the client asks once more.
    /// </summary>
    private static void AskForLobby(Action<JoinLobbyCallback> ask, JoinLobbyCallback onAnswer) => ask((lobby, error) =>
    {
        if (lobby is null && error?.EndsWith(k_InLobby, StringComparison.Ordinal) == true)
            ask(onAnswer);
        else
            onAnswer(lobby, error);
    });

    private Attempt BeginAttempt(Action? onCancel, Action<string> onRefused)
    {
        var attempt = m_attempt = new Attempt(onRefused);
        WindowsManager.Instance?.DisplayIsConnecting(() =>
        {
            EndAttempt(attempt);
            onStopGame();
        }, onCancel);
        return attempt;
    }

    /// <summary>Ends an attempt. Returns false if it had ended before, for example because the player cancelled.</summary>
    private bool EndAttempt(Attempt attempt)
    {
        if (m_attempt != attempt)
            return false;
        m_attempt = null;
        return true;
    }

    /// <summary>
    /// A game on the local network that the player joins as soon as this device is logged in to the host's master server.
    /// </summary>
    private sealed record JoinIntranet(MatchGame MetchGame, string Password, int EloScoreForMatch, Action? CancelAction);

    /// <summary>One attempt to join or open a game, while the player waits for the master server's answer.</summary>
    private sealed class Attempt(Action<string> onRefused)
    {
        public Action<string> OnRefused { get; } = onRefused;
    }
}
