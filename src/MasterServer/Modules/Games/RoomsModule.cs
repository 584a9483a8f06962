namespace Ironvale.MasterServer.Modules.Games;

/// <summary>
/// Keeps the list of rooms, which are the games that run on the game servers, and gives players access to them.
/// </summary>
public partial class RoomsModule : ServerModuleBehaviour, IGamesProvider
{
    private int _roomIdGenerator;

    public event Action<RegisteredRoom>? RoomRegistered;

    public event Action<RegisteredRoom>? RoomDestroyed;

    /// <summary>The permission level that a connection needs to register rooms.</summary>
    public int RegisterRoomPermissionLevel { get; set; }

    protected Dictionary<int, RegisteredRoom> Rooms { get; } = [];

    public override void Initialize(IServer server)
    {
        server.SetHandler(SvmOpCodes.RegisterRoom, HandleRegisterRoom);
        server.SetHandler(SvmOpCodes.DestroyRoom, HandleDestroyRoom);
        server.SetHandler(SvmOpCodes.SaveRoomOptions, HandleSaveRoomOptions);
        server.SetHandler(SvmOpCodes.GetRoomAccess, HandleGetRoomAccess);
        server.SetHandler(SvmOpCodes.ValidateRoomAccess, HandleValidateRoomAccess);
        server.SetHandler(SvmOpCodes.PlayerLeftRoom, HandlePlayerLeftRoom);
        StartRoutine(ClearTimedOutAccesses());
    }

    public RegisteredRoom? GetRoom(int roomId) => Rooms.GetValueOrDefault(roomId);

    public IEnumerable<RegisteredRoom> GetAllRooms() => Rooms.Values;

    public virtual RegisteredRoom RegisterRoom(IPeer peer, RoomOptions options)
    {
        var room = new RegisteredRoom(_roomIdGenerator++, peer, options);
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
