namespace Ironvale.MasterServer.Modules.Games;

/// <summary>A player's requests for access to rooms, which are running games.</summary>
public sealed class SvmRoomsClient(IClientSocket connection) : SvmBaseClient(connection)
{
    public event RoomAccessReceivedHandler? AccessReceived;

    /// <summary>
    /// The latest access to a room: its address, and the token that lets the player in. It may also come from a lobby or a quick
    /// match.
    /// </summary>
    public RoomAccessPacket? LastReceivedAccess { get; private set; }

    public void GetAccess(int roomId, RoomAccessCallback callback) => GetAccess(roomId, callback, "");

    public void GetAccess(int roomId, string password, RoomAccessCallback callback) => GetAccess(roomId, callback, password);

    public void GetAccess(int roomId, RoomAccessCallback callback, Dictionary<string, string> properties) =>
        GetAccess(roomId, callback, "", properties);

    public void GetAccess(
        int roomId, RoomAccessCallback callback, string? password, Dictionary<string, string>? properties = null,
        IClientSocket? connection = null)
    {
        var socket = connection ?? Connection;
        if (!socket.IsConnected)
        {
            callback(null, Refusals.NotConnected);
            return;
        }
        var request = new RoomAccessRequestPacket { RoomId = roomId, Password = password ?? "", Properties = properties ?? [] };
        socket.SendMessage(SvmOpCodes.GetRoomAccess, request, (status, response) =>
        {
            if (status != ResponseStatus.Success)
            {
                callback(null, response.AsString(Refusals.NoCause));
                return;
            }
            var access = response.Deserialize(new RoomAccessPacket());
            LastReceivedAccess = access;
            callback(access, null);
            AccessReceived?.Invoke(access);
        });
    }

    /// <summary>Forgets the latest access. Called when this device begins to host a game.</summary>
    public void ForgetLastAccess() => LastReceivedAccess = null;

    /// <summary>Records an access that was received by another request, and raises <see cref="AccessReceived"/>.</summary>
    public void TriggerAccessReceivedEvent(RoomAccessPacket access)
    {
        LastReceivedAccess = access;
        AccessReceived?.Invoke(access);
    }
}
