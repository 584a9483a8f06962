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

    /// <summary>
    /// Returns why this program can't use an access, or null if it can. Without such a fault the client loads the scene that the
    /// access names, whoever runs the master server.
    /// </summary>
    public Func<RoomAccessPacket, string?> FindFault { get; set; } = static _ => null;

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
            var access = Read(status, response, out var refusal);
            if (access is not null)
                LastReceivedAccess = access;
            callback(access, refusal);
            if (access is not null)
                AccessReceived?.Invoke(access);
        });
    }

    /// <summary>
    /// Reads the master server's answer to any request for access. Returns null and the reason if there is none that this program
    /// can use.
    /// </summary>
    public RoomAccessPacket? Read(ResponseStatus status, IIncommingMessage answer, out string? refusal)
    {
        if (status != ResponseStatus.Success)
        {
            refusal = answer.AsString(Refusals.NoCause);
            return null;
        }
        var access = answer.Deserialize(new RoomAccessPacket());
        refusal = FindFault(access);
        return refusal is null ? access : null;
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
