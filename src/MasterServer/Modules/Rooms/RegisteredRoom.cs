namespace Ironvale.MasterServer.Modules.Rooms;

/// <summary>
/// The master's record of one room. A player gets in by a token that the room's own game server makes: the master keeps it
/// until the game server, to which the player shows it, asks for its confirmation.
/// </summary>
public class RegisteredRoom
{
    private readonly Dictionary<string, RoomAccessData> _unconfirmedAccesses = [];
    private readonly Dictionary<int, RoomAccessPacket> _accessesInUse = [];
    private readonly Dictionary<int, IPeer> _players = [];
    private readonly Dictionary<int, GetAccessCallback> _requestsInProgress = [];

    public RegisteredRoom(int roomId, IPeer peer, RoomOptions options)
    {
        RoomId = roomId;
        Peer = peer;
        Options = options;
        OverrideOptionsWithProperties();
    }

    /// <summary>One of the two is null.</summary>
    public delegate void GetAccessCallback(RoomAccessPacket? access, string? error);

    public event Action<IPeer>? PlayerJoined;

    public event Action<IPeer>? PlayerLeft;

    public event Action<RegisteredRoom>? Destroyed;

    public int RoomId { get; }

    /// <summary>The game server.</summary>
    public IPeer Peer { get; }

    public RoomOptions Options { get; private set; }

    /// <summary>Players who have entered.</summary>
    public int OnlineCount => _accessesInUse.Count;

    public void GetAccess(IPeer peer, GetAccessCallback callback) => GetAccess(peer, [], callback);

    /// <summary>Asks the game server. The properties have no place in that question.</summary>
    public void GetAccess(IPeer peer, Dictionary<string, string> properties, GetAccessCallback callback)
    {
        if (_requestsInProgress.ContainsKey(peer.Id))
            callback(null, "You've already requested an access to this room");
        else if (_players.ContainsKey(peer.Id))
            callback(null, "You are already in this room");
        else if (_unconfirmedAccesses.Values.FirstOrDefault(access => access.Peer == peer) is { } unconfirmed)
            callback(Renew(unconfirmed), null);
        else if (Options.MaxPlayers != 0
            && _requestsInProgress.Count + _accessesInUse.Count + _unconfirmedAccesses.Count >= Options.MaxPlayers)
            callback(null, "Room is already full");
        else
            AskGameServer(peer, callback);
    }

    /// <summary>The player whose token it is. A token is spent by the first question, whatever the answer.</summary>
    public bool ValidateAccess(string token, out IPeer? peer)
    {
        peer = null;
        if (!_unconfirmedAccesses.Remove(token, out var access) || !access.Peer.IsConnected)
            return false;
        peer = access.Peer;
        _accessesInUse[peer.Id] = access.Access;
        _players[peer.Id] = peer;
        PlayerJoined?.Invoke(peer);
        return true;
    }

    public void OnPlayerLeft(int peerId)
    {
        _accessesInUse.Remove(peerId);
        if (_players.Remove(peerId, out var peer))
            PlayerLeft?.Invoke(peer);
    }

    public void ClearTimedOutAccesses()
    {
        foreach (var (token, access) in _unconfirmedAccesses)
        {
            // Removing while enumerating is allowed, adding is not.
            if (access.Timeout < Clock.RealTime)
                _unconfirmedAccesses.Remove(token);
        }
    }

    public void ChangeOptions(RoomOptions options) => Options = options;

    /// <summary>A room can be made public or private by the properties of its spawned process.</summary>
    public void OverrideOptionsWithProperties()
    {
        if (Options.Properties?.TryGetValue(SvmDictKeys.IsPublic, out var isPublic) == true)
            Options.IsPublic = isPublic.Trim().Equals("true", StringComparison.OrdinalIgnoreCase);
    }

    public void Destroy()
    {
        Destroyed?.Invoke(this);
        _unconfirmedAccesses.Clear();
        PlayerJoined = null;
        PlayerLeft = null;
        Destroyed = null;
        // The game server won't answer them any more.
        foreach (var callback in _requestsInProgress.Values.ToArray())
            callback(null, "Room does not exist");
        _requestsInProgress.Clear();
    }

    public override string ToString() =>
        $"RoomId: {RoomId}, RoomIp:{Options.RoomIp}:{Options.RoomPort}, "
            + $"MaxPlayers:{Options.MaxPlayers}, OnlineCount: {OnlineCount} ";

    private void AskGameServer(IPeer peer, GetAccessCallback callback)
    {
        var question = new RoomAccessProvideCheckPacket
        {
            PeerId = peer.Id,
            RoomId = RoomId,
            Username = peer.GetExtension<IUserExtension>()?.Username ?? "",
        };
        _requestsInProgress.Add(peer.Id, callback);
        Peer.SendMessage(SvmOpCodes.ProvideRoomAccessCheck, question, (status, response) =>
        {
            if (!_requestsInProgress.Remove(peer.Id))
                return;
            if (status != ResponseStatus.Success)
            {
                callback(null, response.AsString("Unknown Error"));
                return;
            }
            var access = response.Deserialize(new RoomAccessPacket());
            var data = new RoomAccessData(access, peer);
            _unconfirmedAccesses[access.Token] = data;
            Renew(data);
            callback(access, null);
        });
    }

    private RoomAccessPacket Renew(RoomAccessData access)
    {
        // Not by the date, which somebody may correct meanwhile.
        access.Timeout = Clock.RealTime + Options.AccessTimeoutPeriod;
        return access.Access;
    }

    private sealed record RoomAccessData(RoomAccessPacket Access, IPeer Peer)
    {
        public double Timeout { get; set; }
    }
}
