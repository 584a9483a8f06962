namespace Ironvale.MasterServer.Modules.Games;

/// <summary>The messages that a game server sends to the master server about the rooms on the game server.</summary>
public sealed class SvmRoomsServer(IClientSocket connection) : SvmBaseClient(connection)
{
    // The registered rooms by id, for all connections of this process.
    private static readonly Dictionary<int, RoomController> LocalCreatedRooms = [];

    static SvmRoomsServer() => GameLoop.Resetting += LocalCreatedRooms.Clear;

    public event Action<RoomController>? RoomRegistered;

    public event Action<RoomController>? RoomDestroyed;

    /// <summary>
    /// Seconds after which a player's request for access to a room is refused, if the game server's own check of the player
    /// hasn't ended by then.
    /// </summary>
    public float AccessProviderTimeout { get; set; } = 3;

    public void RegisterRoom(RoomCreationCallback callback) => RegisterRoom(new RoomOptions(), callback);

    public void RegisterRoom(RoomOptions options, RoomCreationCallback callback)
    {
        if (!Connection.IsConnected)
        {
            callback(null, Refusals.NotConnected);
            return;
        }
        Connection.SendMessage(SvmOpCodes.RegisterRoom, options, (status, response) =>
        {
            if (status != ResponseStatus.Success)
            {
                callback(null, response.AsString(Refusals.NoCause));
                return;
            }
            var controller = new RoomController(response.AsInt(), Connection, options);
            LocalCreatedRooms[controller.RoomId] = controller;
            callback(controller, null);
            RoomRegistered?.Invoke(controller);
        });
    }

    public void DestroyRoom(int roomId, SuccessCallback callback, IClientSocket? connection = null) =>
        Ask(connection, SvmOpCodes.DestroyRoom, EndianBitConverter.Big.GetBytes(roomId), (isSuccessful, error) =>
        {
            if (!isSuccessful)
            {
                callback(false, error);
                return;
            }
            LocalCreatedRooms.Remove(roomId, out var controller);
            callback(true, null);
            if (controller is not null)
                RoomDestroyed?.Invoke(controller);
        });

    public void SaveOptions(int roomId, RoomOptions options, SuccessCallback callback, IClientSocket? connection = null) =>
        Ask(
            connection,
            SvmOpCodes.SaveRoomOptions,
            new SaveRoomOptionsPacket { RoomId = roomId, Options = options }.ToBytes(),
            callback);

    /// <summary>Asks to which player a token for access to the room belongs. The token can't be used again afterwards.</summary>
    public void ValidateAccess(int roomId, string token, RoomAccessValidateCallback callback, IClientSocket? connection = null)
    {
        var socket = connection ?? Connection;
        if (!socket.IsConnected)
        {
            callback(null, Refusals.NotConnected);
            return;
        }
        socket.SendMessage(
            SvmOpCodes.ValidateRoomAccess,
            new RoomAccessValidatePacket { RoomId = roomId, Token = token },
            (status, response) =>
            {
                if (status == ResponseStatus.Success)
                    callback(response.Deserialize(new UsernameAndPeerIdPacket()), null);
                else
                    callback(null, response.AsString(Refusals.NoCause));
            });
    }

    /// <summary>Tells the master server that a player has left. The callback's error is always null.</summary>
    public void NotifyPlayerLeft(int roomId, int peerId, SuccessCallback callback, IClientSocket? connection = null) =>
        Ask(connection, SvmOpCodes.PlayerLeftRoom, new PlayerLeftRoomPacket { RoomId = roomId, PeerId = peerId }.ToBytes(),
            (isSuccessful, _) => callback(isSuccessful, null));

    public RoomController? GetRoomController(int roomId) => LocalCreatedRooms.GetValueOrDefault(roomId);

    /// <remarks>A fixed name that nothing uses.</remarks>
    public IEnumerable<RoomController> GetLocallyCreatedRooms() => LocalCreatedRooms.Values;

    private void Ask(IClientSocket? connection, short opCode, byte[] data, SuccessCallback callback)
    {
        var socket = connection ?? Connection;
        if (socket.IsConnected)
            socket.SendMessage(opCode, data, Svm.Create.SuccessCallback(callback, Refusals.NoCause));
        else
            callback(false, Refusals.NotConnected);
    }
}
