using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Core.Messages;
using Ironvale.MasterServer.Core.Peers;
using Ironvale.MasterServer.Modules.Rooms;
using Ironvale.Match;

namespace Ironvale.Online;

/// <summary>The way back into a match whose server was lost on the way.</summary>
public sealed partial class LobbyManager
{
    private const int k_TimeoutSecsProfileUpdate = 5;
    private const string k_StillInLobby = "You're already in a lobby";

    /// <summary>
    /// Calls back if the game server has gone for good: the master knows, or was on the same device and has hung up too. Never
    /// otherwise.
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
        // Without RenewAccess, whose callback doesn't tell a room that is gone from one that the player may not enter.
        var question = new RoomAccessRequestPacket { RoomId = last.RoomId, Password = "", Properties = [] };
        Svm.Connection.SendMessage(SvmOpCodes.GetRoomAccess, question, (status, _) =>
        {
            // For a room that exists but refuses the player, the status is Unauthorized.
            if (status == ResponseStatus.Failed)
                onOver();
        });
    }

    /// <summary>
    /// Tells the master again with what the player plays, and asks for new access to the same game. The routine ends when the
    /// callback has been told of it.
    /// </summary>
    /// <param name="profile">The player's table as bytes.</param>
    /// <param name="onDone">Gets whether there is access, else why not.</param>
    public Routine reconnectLostGame(byte[] profile, Action<bool, string> onDone)
    {
        var isDone = false;
        MakeClients();
        m_PlayerProfilesClient!.SetMyRoundProperts(profile, (status, response) =>
        {
            // After a broken network the old connection may hang for a minute; a new one stands at once.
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

    /// <summary>Asks the master for access to the same game again. A ticket that wasn't shown yet holds anew.</summary>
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
            if (joined is null && error != k_StillInLobby)
            {
                done(false, error);
                return;
            }
            joined?.SetListener(this);
            RenewAccess((access, refusal) => done(access is not null, refusal));
        });
    }
}
