/*
 * Answers the requests about rooms that reach the master server. Those of a game server about its
 * existing room go through FindOwnRoom, which also checks the sender; a player's request for
 * access goes through FindRoom. Both helpers send the error themselves, so a handler that gets
 * null from them must return without responding again.
 */
namespace Ironvale.MasterServer.Modules.Games;

public partial class RoomsModule
{
    /// <summary>
    /// The message's whole body is the room's id.
    /// </summary>
    protected virtual void HandleDestroyRoom(IIncommingMessage message)
    {
        if (FindOwnRoom(message, message.AsInt()) is not { } room)
            return;
        DestroyRoom(room);
        message.Respond(ResponseStatus.Success);
    }

    protected virtual void HandleSaveRoomOptions(IIncommingMessage message)
    {
        var data = message.Deserialize(new SaveRoomOptionsPacket());
        if (FindOwnRoom(message, data.RoomId) is not { } room)
            return;
        ChangeRoomOptions(room, data.Options);
        message.Respond(ResponseStatus.Success);
    }

    /// <summary>
    /// The checks run from the room's existence over direct access to the password, and the first
    /// that fails decides the response. Only then is the game server involved.
    /// </summary>
    protected virtual void HandleGetRoomAccess(IIncommingMessage message)
    {
        var data = message.Deserialize(new RoomAccessRequestPacket());
        if (FindRoom(message, data.RoomId) is not { } room)
            return;
        if (!room.Options.AllowUsersRequestAccess)
        {
            message.Respond("This room can't be entered directly", ResponseStatus.Unauthorized);
            return;
        }
        // An empty room password admits everyone, whatever the player has sent.
        if (room.Options.Password.Length > 0 && room.Options.Password != data.Password)
        {
            message.Respond("Invalid password", ResponseStatus.Unauthorized);
            return;
        }
        // The callback may run at once, for example if the room is full or the player's unused
        // token is renewed, or later, when the game server has answered.
        room.GetAccess(message.Peer, data.Properties, (access, error) =>
        {
            if (access is null)
                message.Respond(error!, ResponseStatus.Unauthorized);
            else
                message.Respond(access, ResponseStatus.Success);
        });
    }

    /// <summary>
    /// The id in the response is what the game server must name in its later requests about the
    /// room.
    /// </summary>
    private void HandleRegisterRoom(IIncommingMessage message)
    {
        var room = RegisterRoom(message.Peer, message.Deserialize(new RoomOptions()));
        message.Respond(room.RoomId, ResponseStatus.Success);
    }

    private void HandleValidateRoomAccess(IIncommingMessage message)
    {
        var data = message.Deserialize(new RoomAccessValidatePacket());
        if (FindOwnRoom(message, data.RoomId) is not { } room)
            return;
        // This uses the token up, so a second request with the same one fails.
        if (!room.ValidateAccess(data.Token, out var player))
        {
            message.Respond("Failed to confirm the access", ResponseStatus.Unauthorized);
            return;
        }
        // The player isn't null after a successful check. One without a user extension gets an
        // empty name.
        var username = player!.GetExtension<IUserExtension>()?.Username ?? "";
        message.Respond(new UsernameAndPeerIdPacket { PeerId = player.Id, Username = username }, ResponseStatus.Success);
    }

    /// <summary>
    /// Succeeds even if the player isn't in the room, so a repeated report does no harm.
    /// </summary>
    private void HandlePlayerLeftRoom(IIncommingMessage message)
    {
        var data = message.Deserialize(new PlayerLeftRoomPacket());
        if (FindOwnRoom(message, data.RoomId) is not { } room)
            return;
        room.OnPlayerLeft(data.PeerId);
        message.Respond(ResponseStatus.Success);
    }

    private RegisteredRoom? FindRoom(IIncommingMessage message, int roomId)
    {
        if (GetRoom(roomId) is { } room)
            return room;
        message.Respond(Refusals.NoRoom, ResponseStatus.Failed);
        return null;
    }

    /// <summary>
    /// Finds a room for a request that only its game server may make. If there is no such room, or the request comes from another
    /// connection, responds with an error and returns null.
    /// </summary>
    private RegisteredRoom? FindOwnRoom(IIncommingMessage message, int roomId)
    {
        var room = FindRoom(message, roomId);
        // For a missing room FindRoom has already responded. Otherwise the sender must be the very
        // connection that the room holds as its game server's.
        if (room is null || room.Peer == message.Peer)
            return room;
        message.Respond("You're not the creator of the room", ResponseStatus.Unauthorized);
        return null;
    }
}
