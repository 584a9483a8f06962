namespace Ironvale.MasterServer.Modules.Rooms;

/// <summary>A player asks the master for access to a room.</summary>
public sealed class SvmRoomsClient(IClientSocket connection) : SvmBaseClient(connection)
{
    public event RoomAccessReceivedHandler? AccessReceived;

    /// <summary>Also those that came by way of a lobby or the matchmaker.</summary>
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
            callback(null, "Not connected");
            return;
        }
        var request = new RoomAccessRequestPacket { RoomId = roomId, Password = password ?? "", Properties = properties ?? [] };
        socket.SendMessage(SvmOpCodes.GetRoomAccess, request, (status, response) =>
        {
            if (status != ResponseStatus.Success)
            {
                callback(null, response.AsString("Unknown Error"));
                return;
            }
            var access = response.Deserialize(new RoomAccessPacket());
            LastReceivedAccess = access;
            callback(access, null);
            AccessReceived?.Invoke(access);
        });
    }

    /// <summary>A game that begins now has nothing to do with the one before.</summary>
    public void ForgetLastAccess() => LastReceivedAccess = null;

    /// <summary>For those who obtained an access by a request of their own.</summary>
    public void TriggerAccessReceivedEvent(RoomAccessPacket access)
    {
        LastReceivedAccess = access;
        AccessReceived?.Invoke(access);
    }
}
