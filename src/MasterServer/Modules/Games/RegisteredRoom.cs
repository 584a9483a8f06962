namespace Ironvale.MasterServer.Modules.Games;

/// <summary>
/// What the master server knows of a room, which is a game on a game server. To let a player in, the game server creates a token,
/// which the master server sends to the player. The player presents it to the game server, which then asks the master server to
/// confirm it.
/// </summary>
public class RegisteredRoom
{
    // A game server answers at once. From one that doesn't, the player would wait for nothing.
    private const int SecondsToAnswer = 10;

    private readonly Dictionary<string, RoomAccessData> _unconfirmedAccesses = [];
    private readonly Dictionary<int, RoomAccessPacket> _accessesInUse = [];
    private readonly Dictionary<int, IPeer> _players = [];
    private readonly Dictionary<IPeer, GetAccessCallback> _requestsInProgress = [];

    public RegisteredRoom(int roomId, IPeer peer, RoomOptions options)
    {
        RoomId = roomId;
        Peer = peer;
        Options = options;
        OverrideOptionsWithProperties();
    }

    /// <summary>Exactly one of the arguments is null.</summary>
    public delegate void GetAccessCallback(RoomAccessPacket? access, string? error);

    public event Action<IPeer>? PlayerJoined;

    public event Action<IPeer>? PlayerLeft;

    public event Action<RegisteredRoom>? Destroyed;

    public int RoomId { get; }

    /// <summary>The connection of the game server.</summary>
    public IPeer Peer { get; }

    public RoomOptions Options { get; private set; }

    /// <summary>The number of players in the room.</summary>
    public int OnlineCount => _accessesInUse.Count;

    /// <summary>
    /// The ids of the players who take a place: those in the room, and those who have a token or wait for one. A player who is gone
    /// can't use a token any more.
    /// </summary>
    public IEnumerable<int> Occupants =>
    [
        .. _accessesInUse.Keys,
        .. _unconfirmedAccesses.Values.Select(static access => access.Peer).Concat(_requestsInProgress.Keys)
            .Where(static peer => peer.IsConnected).Select(static peer => peer.Id),
    ];

    public void GetAccess(IPeer peer, GetAccessCallback callback) => GetAccess(peer, [], callback);

    /// <summary>Requests access for a player from the game server. The properties aren't used.</summary>
    public void GetAccess(IPeer peer, Dictionary<string, string> properties, GetAccessCallback callback)
    {
        if (_requestsInProgress.ContainsKey(peer))
            callback(null, "You've already requested an access to this room");
        else if (_players.ContainsKey(peer.Id))
            callback(null, "You are already in this room");
        else if (_unconfirmedAccesses.Values.FirstOrDefault(access => access.Peer == peer) is { } unconfirmed)
            callback(Renew(unconfirmed), null);
        else if (Options.MaxPlayers != 0 && Occupants.Count() >= Options.MaxPlayers)
            callback(null, Refusals.RoomFull);
        else
            AskGameServer(peer, callback);
    }

    /// <summary>Takes back the token of a player who doesn't want to come any more.</summary>
    public void WithdrawAccess(IPeer peer)
    {
        if (_requestsInProgress.Remove(peer, out var callback))
            callback(null, Refusals.NoGame);
        foreach (var (token, access) in _unconfirmedAccesses)
        {
            if (access.Peer == peer)
                _unconfirmedAccesses.Remove(token);
        }
    }

    /// <summary>Checks a token and returns its player. A token can be checked only once, whatever the result.</summary>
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
            // Removing entries from a dictionary in a loop is allowed.
            if (access.Timeout < Clock.RealTime)
                _unconfirmedAccesses.Remove(token);
        }
    }

    public void ChangeOptions(RoomOptions options) => Options = options;

    /// <summary>Makes the room public or private if its properties say so.</summary>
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
        // Players who still wait for access get an error.
        foreach (var callback in _requestsInProgress.Values.ToArray())
            callback(null, Refusals.NoRoom);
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
        _requestsInProgress.Add(peer, callback);
        Peer.SendMessage(SvmOpCodes.ProvideRoomAccessCheck, question, (status, response) =>
        {
            // The player may have given up meanwhile, and even have asked again.
            if (_requestsInProgress.GetValueOrDefault(peer) != callback)
                return;
            _requestsInProgress.Remove(peer);
            if (status != ResponseStatus.Success)
            {
                callback(null, response.AsString(Refusals.NoCause));
                return;
            }
            var access = response.Deserialize(new RoomAccessPacket());
            var data = new RoomAccessData(access, peer);
            _unconfirmedAccesses[access.Token] = data;
            Renew(data);
            callback(access, null);
        }, SecondsToAnswer);
    }

    private RoomAccessPacket Renew(RoomAccessData access)
    {
        // The time is counted from the program's start, because the machine's date may be changed.
        access.Timeout = Clock.RealTime + Options.AccessTimeoutPeriod;
        return access.Access;
    }

    private sealed record RoomAccessData(RoomAccessPacket Access, IPeer Peer)
    {
        public double Timeout { get; set; }
    }
}
