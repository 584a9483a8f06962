using Ironvale.MasterServer.Modules.Games;
using Ironvale.MasterServer.Modules.Spawners;

namespace Ironvale.MasterServer.Modules.Lobbies;

/// <summary>
/// Keeps the list of lobbies and the factories that create them, and passes players' requests to their lobbies.
/// </summary>
public partial class LobbiesModule : ServerModuleBehaviour, IGamesProvider
{
    // The most bytes of properties of a lobby or member that are sent together, and of each key and value.
    private const int LongestProperties = 10_000;
    private const int LongestProperty = 4000;

    // Who has opened a lobby, by its id: the address, or the connection if the address is unknown.
    private readonly Dictionary<int, string> _openers = [];

    private int _nextLobbyId;

    /// <summary>The permission level that a connection needs to create lobbies.</summary>
    public int CreateLobbiesPermissionLevel { get; set; }

    public LogLevel LogLevel { get; set; } = LogLevel.Warn;

    public bool DontAllowCreatingIfJoined { get; set; } = true;

    /// <summary>
    /// In how many lobbies a player may be. Since a player can be in only one lobby anyway, only 0 has an effect: it forbids
    /// joining.
    /// </summary>
    public int JoinedLobbiesLimit { get; set; } = 1;

    public SpawnersModule? SpawnersModule { get; private set; }

    public RoomsModule? RoomsModule { get; private set; }

    protected static Logger Logger { get; } = Svm.Create.Logger(nameof(LobbiesModule));

    protected Dictionary<string, ILobbyFactory> Factories { get; } = [];

    /// <summary>The lobbies by id, in the order in which they were created.</summary>
    protected OrderedDictionary<int, ILobby> Lobbies { get; } = [];

    public override void Initialize(IServer server)
    {
        Logger.Level = LogLevel;
        SpawnersModule = server.GetModule<SpawnersModule>();
        RoomsModule = server.GetModule<RoomsModule>();
        var properties = new MessageTerms(Sender.Anybody, LongestProperties, LongestProperty);
        var creators = new Sender(CheckIfHasPermissionToCreate, "Insufficient permissions");
        server.SetHandler(SvmOpCodes.CreateLobby, properties with { From = creators }, HandleCreateLobby);
        server.SetHandler(SvmOpCodes.JoinLobby, MessageTerms.Number(Sender.Anybody), HandleJoinLobby);
        server.SetHandler(SvmOpCodes.LeaveLobby, MessageTerms.Number(Sender.Anybody), HandleLeaveLobby);
        server.SetHandler(SvmOpCodes.SetLobbyProperties, properties, HandleSetLobbyProperties);
        server.SetHandler(SvmOpCodes.SetMyLobbyProperties, properties, HandleSetMyProperties);
        server.SetHandler(SvmOpCodes.JoinLobbyTeam, new(Sender.Anybody, 500, 200), HandleJoinTeam);
        server.SetHandler(SvmOpCodes.LobbySendChatMessage, MessageTerms.Text(Sender.Anybody, 4000), HandleSendChatMessage);
        server.SetHandler(SvmOpCodes.LobbySetReady, MessageTerms.Number(Sender.Anybody), HandleSetReadyStatus);
        server.SetHandler(SvmOpCodes.LobbyStartGame, MessageTerms.Number(Sender.Anybody), HandleStartGame);
        server.SetHandler(SvmOpCodes.GetLobbyRoomAccess, properties, HandleGetLobbyRoomAccess);
        server.SetHandler(SvmOpCodes.GetLobbyMemberData, new(Sender.Anybody, 8, 0), HandleGetLobbyMemberData);
        server.SetHandler(SvmOpCodes.GetLobbyInfo, MessageTerms.Number(Sender.Anybody), HandleGetLobbyInfo);
    }

    /// <summary>Adds a factory, replacing one with the same id. It can be called before the module is initialised.</summary>
    public void AddFactory(ILobbyFactory factory)
    {
        if (Factories.ContainsKey(factory.Id))
            Logger.Warn("You are overriding a factory with same id");
        Factories[factory.Id] = factory;
    }

    public bool AddLobby(ILobby lobby)
    {
        if (!Lobbies.TryAdd(lobby.Id, lobby))
        {
            Logger.Error("Failed to add a lobby - lobby with same id already exists");
            return false;
        }
        lobby.Destroyed += OnLobbyDestroyed;
        return true;
    }

    /// <summary>Returns a new id. Ids aren't reused.</summary>
    public int GenerateLobbyId() => _nextLobbyId++;

    public virtual IEnumerable<GameInfoPacket> GetPublicGames(IPeer peer, Dictionary<string, string> filters) =>
        InTurn().Select(lobby => new GameInfoPacket
        {
            Address = $"{lobby.GameIp}:{lobby.GamePort}",
            Id = lobby.Id,
            Type = GameInfoType.Lobby,
            Name = lobby.Name,
            MaxPlayers = lobby.MaxPlayers,
            OnlinePlayers = lobby.PlayerCount,
            Properties = GetPublicLobbyProperties(peer, lobby, filters),
        });

    public virtual Dictionary<string, string> GetPublicLobbyProperties(
        IPeer peer, ILobby lobby, Dictionary<string, string> playerFilters) =>
        lobby.GetPublicProperties(peer);

    protected override void OnCreated()
    {
        AddOptionalDependency<SpawnersModule>();
        AddOptionalDependency<RoomsModule>();
    }

    protected override void OnDestroyed()
    {
        // An empty lobby may end some seconds after the master server, when this module has lost its data.
        foreach (var lobby in Lobbies.Values)
            lobby.Destroyed -= OnLobbyDestroyed;
    }

    protected virtual bool CheckIfHasPermissionToCreate(IPeer peer) => Server!.HasPermission(peer, CreateLobbiesPermissionLevel);

    protected virtual void OnLobbyDestroyed(ILobby lobby)
    {
        Lobbies.Remove(lobby.Id);
        _openers.Remove(lobby.Id);
        lobby.Destroyed -= OnLobbyDestroyed;
    }

    /// <summary>
    /// Returns first one lobby of each player, then the second ones, and so on. The list of games has limited room, which nobody
    /// can fill alone.
    /// </summary>
    private IEnumerable<ILobby> InTurn() => Lobbies.Values.GroupBy(lobby => _openers.GetValueOrDefault(lobby.Id, ""))
        .SelectMany(static own => own.Index())
        .OrderBy(static one => (one.Index, one.Item.Id))
        .Select(static one => one.Item);

    protected virtual LobbyUserExtension GetOrCreateLobbiesExtension(IPeer peer) =>
        peer.GetExtension<LobbyUserExtension>() ?? peer.AddExtension(new LobbyUserExtension(peer));
}
