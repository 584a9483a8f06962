/*
 * Holds a registered room in two places: in Rooms by id, and in a dictionary stored as a property
 * of the connection that registered it. RegisterRoom fills both and DestroyRoom clears both, so a
 * change to one must be made in the other. The connection's own dictionary lets DestroyRoomsOf end
 * its rooms when it disconnects. Initialize ties the operation codes to their handlers, with
 * limits on sender and size, and starts the routine that clears expired accesses.
 */
namespace Ironvale.MasterServer.Modules.Games;

/// <summary>
/// Keeps the list of rooms, which are the games that run on the game servers, and gives players access to them.
/// </summary>
public partial class RoomsModule : ServerModuleBehaviour, IGamesProvider
{
    // The most bytes of a room's description or of a request for access, and of each text in it.
    private const int LongestOptions = 8000;
    private const int LongestText = 4000;

    /// <summary>
    /// The next id to give out. It starts at 0, so 0 is a valid room id and can't stand for "no
    /// room".
    /// </summary>
    private int _roomIdGenerator;

    public event Action<RegisteredRoom>? RoomRegistered;

    public event Action<RegisteredRoom>? RoomDestroyed;

    /// <summary>The permission level that a connection needs to register rooms.</summary>
    public int RegisterRoomPermissionLevel { get; set; }

    protected Dictionary<int, RegisteredRoom> Rooms { get; } = [];

    public override void Initialize(IServer server)
    {
        var servers = new Sender(HasRoomRegistrationPermissions, "Insufficient permissions");
        server.SetHandler(SvmOpCodes.RegisterRoom, new(servers, LongestOptions, LongestText), HandleRegisterRoom);
        server.SetHandler(SvmOpCodes.DestroyRoom, MessageTerms.Number(servers), HandleDestroyRoom);
        server.SetHandler(SvmOpCodes.SaveRoomOptions, new(servers, LongestOptions, LongestText), HandleSaveRoomOptions);
        // Players send this one, so unlike the other requests here it needs no permission.
        server.SetHandler(SvmOpCodes.GetRoomAccess, new(Sender.Anybody, LongestOptions, LongestText), HandleGetRoomAccess);
        server.SetHandler(SvmOpCodes.ValidateRoomAccess, new(servers, 200, 100), HandleValidateRoomAccess);
        // 8 bytes have room for two ints, the room id and the peer id; no text is expected.
        server.SetHandler(SvmOpCodes.PlayerLeftRoom, new(servers, 8, 0), HandlePlayerLeftRoom);
        StartRoutine(ClearTimedOutAccesses());
    }

    public RegisteredRoom? GetRoom(int roomId) => Rooms.GetValueOrDefault(roomId);

    public IEnumerable<RegisteredRoom> GetAllRooms() => Rooms.Values;

    public virtual RegisteredRoom RegisterRoom(IPeer peer, RoomOptions options)
    {
        var room = new RegisteredRoom(_roomIdGenerator++, peer, options);
        // Only the first room of a connection creates the dictionary and subscribes, so
        // DestroyRoomsOf runs once however many rooms follow.
        if (RoomsOf(peer) is not { } own)
        {
            own = [];
            peer.SetProperty(SvmPropCodes.RegisteredRooms, own);
            peer.Disconnected += DestroyRoomsOf;
        }
        own.Add(room.RoomId, room);
        Rooms.Add(room.RoomId, room);
        RoomRegistered?.Invoke(room);
        return room;
    }

    public virtual void DestroyRoom(RegisteredRoom room)
    {
        RoomsOf(room.Peer)?.Remove(room.RoomId);
        Rooms.Remove(room.RoomId);
        room.Destroy();
        RoomDestroyed?.Invoke(room);
    }

    public virtual void ChangeRoomOptions(RegisteredRoom room, RoomOptions options) => room.ChangeOptions(options);

    /// <summary>
    /// The query is lazy: rooms are read when the caller enumerates the result. The filters don't
    /// drop rooms here, they are only handed to GetPublicRoomProperties.
    /// </summary>
    public virtual IEnumerable<GameInfoPacket> GetPublicGames(IPeer peer, Dictionary<string, string> filters) =>
        Rooms.Values.Where(room => room.Options.IsPublic).Select(room => new GameInfoPacket
        {
            Id = room.RoomId,
            Type = GameInfoType.Room,
            Address = $"{room.Options.RoomIp}:{room.Options.RoomPort}",
            Name = room.Options.Name,
            MaxPlayers = room.Options.MaxPlayers,
            OnlinePlayers = room.OnlineCount,
            IsPasswordProtected = room.Options.Password.Length > 0,
            Properties = GetPublicRoomProperties(peer, room, filters),
        });

    public virtual Dictionary<string, string>? GetPublicRoomProperties(
        IPeer peer, RegisteredRoom room, Dictionary<string, string> filters) =>
        room.Options.Properties;

    protected virtual bool HasRoomRegistrationPermissions(IPeer peer) => Server!.HasPermission(peer, RegisterRoomPermissionLevel);

    private static Dictionary<int, RegisteredRoom>? RoomsOf(IPeer peer) =>
        (Dictionary<int, RegisteredRoom>?)peer.GetProperty(SvmPropCodes.RegisteredRooms);

    private void DestroyRoomsOf(IPeer peer)
    {
        peer.Disconnected -= DestroyRoomsOf;
        // DestroyRoom removes from this same dictionary, so the loop needs a copy. The property
        // can't be null, because RegisterRoom sets it before it subscribes this handler.
        foreach (var room in RoomsOf(peer)!.Values.ToArray())
            DestroyRoom(room);
    }

    private IEnumerator<Wait?> ClearTimedOutAccesses()
    {
        var second = Wait.Seconds(1);
        while (true)
        {
            yield return second;
            foreach (var room in Rooms.Values)
                room.ClearTimedOutAccesses();
        }
    }
}
