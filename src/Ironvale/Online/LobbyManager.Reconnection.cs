using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Core.Messages;
using Ironvale.MasterServer.Core.Peers;
using Ironvale.MasterServer.Modules.Games;
using Ironvale.Match;

namespace Ironvale.Online;

/// <summary>Returns the player to a match after the connection to its server was lost.</summary>
public sealed partial class LobbyManager
{
    private const int k_TimeoutSecsProfileUpdate = 5;

    /// <summary>
    /// Calls back if the match's game server doesn't exist any more; otherwise there is no call. Usually the master server knows.
    /// For a game on the local network both servers run on the host's device, so a lost connection to the master server means
    /// that the game is over.
    /// </summary>
    public static void AskWhetherGameIsOver(Action onOver)
    {
        if (!Svm.Connection.IsConnected && GameSettings.Instance is { currentMatchGame.Intranet: true })
        {
            onOver();
            return;
        }
        if (!Svm.Connection.IsConnected || Svm.Client.Rooms.LastReceivedAccess is not { } last)
            return;
        // RenewAccess isn't used here, because its callback can't distinguish a missing room from one that refuses the player.
        var question = new RoomAccessRequestPacket { RoomId = last.RoomId, Password = "", Properties = [] };
        Svm.Connection.SendMessage(SvmOpCodes.GetRoomAccess, question, (status, _) =>
        {
            // If the room exists but refuses the player, the status is Unauthorized.
            if (status == ResponseStatus.Failed)
                onOver();
        });
    }

    /// <summary>
    /// Sends the player's properties to the master server again, and asks for new access to the same game. The routine ends after
    /// the callback was called.
    /// </summary>
    /// <param name="profile">The player's properties as bytes.</param>
    /// <param name="onDone">Called with whether there is access, and with the reason if there isn't.</param>
    public Routine reconnectLostGame(byte[] profile, Action<bool, string> onDone)
    {
        var isDone = false;
        MakeClients();
        m_PlayerProfilesClient!.SetMyRoundProperts(profile, (status, response) =>
        {
            // After a network failure the old connection may hang for a minute; a new one works immediately.
            if (status == ResponseStatus.Timeout)
                Svm.Connection.Disconnect();
            if (status != ResponseStatus.Success)
                Finish(false, response.AsString());
            else if (GameSettings.Instance!.currentMatchGame.tag == k_RoomTag)
                RenewAccess((access, error) => Finish(access is not null, error));
            else
                AskLobbyAgain(Finish);
        }, k_TimeoutSecsProfileUpdate);
        return StartRoutine(CoroutineUtil.CoExecuteAction(Wait.Until(() => isDone), static () => { }));

        void Finish(bool isSuccessful, string? error)
        {
            isDone = true;
            onDone(isSuccessful, error ?? "");
        }
    }

    /// <summary>
    /// Asks the master server again for access to the same game. This also renews access that has expired unused.
    /// </summary>
    public void RenewAccess(RoomAccessCallback callback)
    {
        if (GameSettings.Instance!.currentMatchGame.tag != k_RoomTag && m_JoinedLobby is { } lobby)
            lobby.GetLobbyRoomAccess(callback);
        else if (Svm.Client.Rooms.LastReceivedAccess is { } last)
            Svm.Client.Rooms.GetAccess(last.RoomId, callback);
        else
            callback(null, "There is no room to go back to.");
    }

    private void AskLobbyAgain(Action<bool, string?> done)
    {
        if (m_JoinedLobby is not { } lobby)
        {
            done(false, "There is no lobby to go back to.");
            return;
        }
        Svm.Client.Lobbies.JoinLobby(lobby.Id, (joined, error) =>
        {
            if (joined is null && !Refusals.IsInLobby(error))
            {
                done(false, error);
                return;
            }
            joined?.SetListener(this);
            RenewAccess((access, refusal) => done(access is not null, refusal));
        });
    }
}
