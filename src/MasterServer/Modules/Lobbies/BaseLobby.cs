using Ironvale.MasterServer.Modules.Games;
using Ironvale.MasterServer.Modules.Spawners;

namespace Ironvale.MasterServer.Modules.Lobbies;

/// <summary>
/// Players gather in a lobby before a match. They choose teams and properties, and then start a game server that they can join.
/// All members are notified of changes.
/// </summary>
public partial class BaseLobby : ILobby
{
    // A new lobby that no player joins ends after this time, unless its configuration keeps empty lobbies.
    private const float SecondsToBeJoined = 60;

    private LobbyState _state;
    private string _statusText = "";
    private LobbyMember? _gameMaster;
    private Routine? _delayedDestroy;

    public BaseLobby(int lobbyId, IEnumerable<LobbyTeam> teams, LobbiesModule module, LobbyConfig config)
    {
        Id = lobbyId;
        Module = module;
        Config = config;
        foreach (var team in teams)
            Teams.Add(team.Name, team);
        MaxPlayers = Teams.Values.Sum(team => team.MaxPlayers);
        MinPlayers = Teams.Values.Sum(team => team.MinPlayers);
        DestroyLaterIfEmpty(SecondsToBeJoined);
        Logger.Trace($"Lobby {lobbyId} is made.");
    }

    public event Action<LobbyMember>? PlayerAdded;

    public event Action<LobbyMember>? PlayerRemoved;

    public event Action<ILobby>? Destroyed;

    public int Id { get; }

    public string Type { get; set; } = "";

    public string Name { get; set; } = "";

    public int MaxPlayers { get; }

    public int MinPlayers { get; }

    public int PlayerCount => Members.Count;

    public bool IsDestroyed { get; private set; }

    public string GameIp => Room?.Options.RoomIp ?? "";

    public int GamePort => Room?.Options.RoomPort ?? -1;

    /// <summary>The lobby's game server, which may still start; null if there is none.</summary>
    public SpawnTask? GameSpawnTask { get; private set; }

    /// <summary>The game that members can join, or null.</summary>
    public RegisteredRoom? Room => GameSpawnTask?.Room;

    public LobbyState State
    {
        get => _state;
        protected set
        {
            if (_state == value)
                return;
            _state = value;
            OnLobbyStateChange(value);
        }
    }

    public string StatusText
    {
        get => _statusText;
        protected set
        {
            if (_statusText == value)
                return;
            _statusText = value;
            OnStatusTextChange(value);
        }
    }

    /// <summary>
    /// The game master, the member who can start the game and change the lobby's properties. It stays null if the lobby's rules
    /// don't provide for one. Otherwise setting it notifies all members, even if it stays the same.
    /// </summary>
    public LobbyMember? GameMaster
    {
        get => _gameMaster;
        protected set
        {
            if (!Config.EnableGameMasters)
                return;
            _gameMaster = value;
            OnGameMasterChange();
        }
    }

    protected static Logger Logger { get; } = Svm.Create.Logger(nameof(BaseLobby), LogLevel.Trace);

    protected LobbiesModule Module { get; }

    protected LobbyConfig Config { get; }

    /// <summary>The members by username, in the order in which they joined.</summary>
    protected OrderedDictionary<string, LobbyMember> Members { get; } = [];

    protected Dictionary<int, LobbyMember> MembersByPeerId { get; } = [];

    protected Dictionary<string, string> Properties { get; } = [];

    /// <summary>The teams by name, in their original order.</summary>
    protected OrderedDictionary<string, LobbyTeam> Teams { get; } = [];

    /// <summary>The connections that are notified of changes.</summary>
    protected HashSet<IPeer> Subscribers { get; } = [];

    protected List<LobbyPropertyData> Controls { get; } = [];

    public virtual bool AddPlayer(LobbyUserExtension playerExt, out string? error)
    {
        var username = TryGetUsername(playerExt.Peer);
        error = FindReasonToRefuse(playerExt, username);
        if (error is not null)
            return false;
        var member = CreateMember(username!, playerExt);
        var team = PickTeamForPlayer(member);
        error = team is null ? "Invalid lobby team" : !team.AddMember(member) ? "Not allowed to join a team" : null;
        if (error is not null)
            return false;

        Members.Add(member.Username, member);
        MembersByPeerId.Add(playerExt.Peer.Id, member);
        playerExt.CurrentLobby = this;
        if (GameMaster is null)
            PickNewGameMaster();
        Subscribe(playerExt.Peer);
        playerExt.Peer.Disconnected += OnPeerDisconnected;
        OnPlayerAdded(member);
        PlayerAdded?.Invoke(member);
        Logger.Trace($"Peer {playerExt.Peer.Id} joined lobby {Id}.");
        return true;
    }

    public virtual void RemovePlayer(LobbyUserExtension playerExt)
    {
        var peer = playerExt.Peer;
        if (TryGetUsername(peer) is not { } username || !Members.Remove(username, out var member))
            return;
        MembersByPeerId.Remove(peer.Id);
        if (playerExt.CurrentLobby == this)
            playerExt.CurrentLobby = null;
        member.Team?.RemoveMember(member);
        Logger.Trace($"Peer {peer.Id} left lobby {Id}.");
        if (GameMaster == member)
            PickNewGameMaster();
        peer.Disconnected -= OnPeerDisconnected;
        Unsubscribe(peer);
        peer.SendMessage(SvmOpCodes.LeftLobby, Id);
        // The game goes on while the lobby has members or players are in the match. The leaving player also counts if still in
        // the match, because perhaps only the connection to the master server was lost. If the lobby itself ends, so does its
        // game.
        var isGameWanted = Members.Count > 0 || Room is { OnlineCount: > 0 };
        Room?.OnPlayerLeft(peer.Id);
        OnPlayerRemoved(member);
        if (!isGameWanted && !IsDestroyed && GameSpawnTask is not null)
        {
            GiveUpGame();
            LeaveGame(LobbyState.GameOver);
        }
        PlayerRemoved?.Invoke(member);
        if (Members.Values.All(other => other.IsReady))
            OnAllPlayersReady();
    }

    public LobbyMember? GetMember(LobbyUserExtension playerExt) => GetMemberByPeerId(playerExt.Peer.Id);

    public LobbyMember? GetMember(string username) => Members.GetValueOrDefault(username);

    public LobbyMember? GetMemberByPeerId(int peerId) => MembersByPeerId.GetValueOrDefault(peerId);

    public void Subscribe(IPeer peer) => Subscribers.Add(peer);

    public void Unsubscribe(IPeer peer) => Subscribers.Remove(peer);

    /// <summary>Removes all members and ends the game server.</summary>
    public void Destroy()
    {
        if (IsDestroyed)
            return;
        Logger.Trace($"Lobby {Id} ends.");
        IsDestroyed = true;
        foreach (var member in Members.Values.ToArray())
            RemovePlayer(member.Extension);
        GiveUpGame();
        Destroyed?.Invoke(this);
    }

    /// <summary>The name of a player; null if the player isn't logged in.</summary>
    protected virtual string? TryGetUsername(IPeer peer) => peer.GetExtension<IUserExtension>()?.Username;

    protected virtual LobbyMember CreateMember(string username, LobbyUserExtension extension) => new(username, extension);

    protected virtual bool IsPlayerAllowed(string username, LobbyUserExtension user) => true;

    /// <summary>
    /// Of the teams that have a free place, the one with the fewest members; the first one if there are several.
    /// </summary>
    protected virtual LobbyTeam? PickTeamForPlayer(LobbyMember member) =>
        Teams.Values.Where(team => team.CanAddPlayer(member)).MinBy(team => team.PlayerCount);

    protected virtual void PickNewGameMaster()
    {
        if (Config.EnableGameMasters)
            GameMaster = Members.Values.FirstOrDefault();
    }

    protected virtual void OnPlayerRemoved(LobbyMember member)
    {
        if (Members.Count == 0 && !Config.KeepAliveWithZeroPlayers)
        {
            if (Config.DelayDestroyWithZeroPlayers == 0)
                DestroyEmpty();
            else
                DestroyLaterIfEmpty(Config.DelayDestroyWithZeroPlayers);
        }
        Broadcast(MessageHelper.Create(SvmOpCodes.LobbyMemberLeft, member.Username));
    }

    protected virtual void OnPeerDisconnected(IPeer peer)
    {
        if (GetMemberByPeerId(peer.Id) is { } member)
            RemovePlayer(member.Extension);
    }

    private string? FindReasonToRefuse(LobbyUserExtension playerExt, string? username)
    {
        if (playerExt.CurrentLobby is not null)
            return Refusals.InLobby;
        if (username is null)
            return "Invalid username";
        if (Members.ContainsKey(username))
            return "Already in the lobby";
        if (IsDestroyed)
        {
            Logger.Error($"Peer {playerExt.Peer.Id} wants to join lobby {Id}, which has ended.");
            return Refusals.LobbyOver;
        }
        if (!IsPlayerAllowed(username, playerExt))
            return "You're not allowed";
        if (PlayerCount >= MaxPlayers)
            return Refusals.LobbyFull;
        return Config.AllowJoiningWhenGameIsLive || State == LobbyState.Preparations ? null : "Game is already in progress";
    }

    private void DestroyLaterIfEmpty(float seconds)
    {
        _delayedDestroy?.Stop();
        _delayedDestroy = SvTimer.Instance.StartRoutine(Steps());

        IEnumerator<Wait?> Steps()
        {
            yield return Wait.Seconds(seconds);
            if (Members.Count == 0 && !Config.KeepAliveWithZeroPlayers)
                DestroyEmpty();
        }
    }

    private void DestroyEmpty()
    {
        Destroy();
        Logger.Info($"Lobby \"{Name}\" with id {Id} was destroyed: the last player has left.");
    }
}
