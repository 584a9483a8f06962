using Ironvale.Engine.Multiplayer;
using Ironvale.MasterServer.Core.Packets;
using Ironvale.Net;
using Ironvale.Online.Rooms;

namespace Ironvale.Match;

/// <summary>
/// Connects a match scene to the network and gives players their tanks. For a match on this device alone it also runs the server,
/// which is closed to other devices. In an online match the <see cref="KvLanvexGameRoom"/> decides which players may take part.
/// </summary>
public sealed partial class GameNetworkManager : NetSession
{
    // Players' tanks, and vehicles that the map places. It is more than any match has.
    private static readonly int k_MostTanks = 3 * GameConsts.k_MaxPlayes;

    private WayBackIntoMatch m_wayBack = null!;
    private bool m_hasLeft;

    /// <summary>Whether this device starts to host the match when the scene is loaded.</summary>
    public bool m_autoStartHost { get; set; }

    /// <summary>The room of an online match; null for a match on this device alone.</summary>
    public KvLanvexGameRoom? m_GameRoom { get; set; }

    /// <summary>
    /// Whether the client takes part in the match: it has a tank, or it runs in the same process as the server.
    /// </summary>
    public static bool IsAdmitted(NetConnection connection) => connection.IsLocal || connection.Players.Count > 0;

    /// <summary>
    /// Whether the end of the connection needs no explanation, because the player is leaving the match, all rivals have left it,
    /// or it is over. Otherwise the player has to be told.
    /// </summary>
    public static bool IsEndExpected =>
        GameManager.Instance is { gameIsFinished: true } or { CurrentOrNextState: GameState.EveryoneBailed }
        || Scenes.FindFirst<GameNetworkManager>() is null or { m_hasLeft: true };

    /// <summary>On a client: tells the server that the player leaves, so that the server doesn't keep the tank.</summary>
    public static void leaveConnection()
    {
        Scenes.FindFirst<GameNetworkManager>()?.m_hasLeft = true;
        NetClient.Connection?.Send(KVOMsgType.MsgLeaveConnection);
    }

    protected override void OnCreated() => m_wayBack = Object.Add(new WayBackIntoMatch());

    protected override void OnFirstFrame()
    {
        if (m_GameRoom is not null)
        {
            m_GameRoom.PlayerJoined += OnPlayerJoined;
            m_GameRoom.PlayerLeft += OnPlayerLeft;
        }
        TimeEventManager.addListener(GameConsts.k_EVENT_GAME_END, eventGameEnd);
        if (m_autoStartHost)
            StartHost();
    }

    protected override void OnServerStarted()
    {
        base.OnServerStarted();
        RegisterMsg.RegisterServeMsg();
        m_GameRoom?.RegisterRoom();
    }

    protected override void OnServerReady(NetConnection connection) => GameManager.Instance?.TellNewcomer(connection);

    protected override void OnClientConnected(NetConnection connection)
    {
        RegisterMsg.RegisterClientMsg(connection);
        base.OnClientConnected(connection);
        m_wayBack.OnClientConnected();
        if (connection.IsLocal && m_GameRoom is null)
            WantTank();
    }

    protected override void OnClientDisconnected(NetConnection connection)
    {
        NetLog.Debug($"OnClientDisconnect {connection} - {connection.LastError}");
        m_wayBack.OnClientDisconnected(connection);
    }

    protected override void OnClientError(NetConnection connection)
    {
        NetLog.Debug($"OnClientError {connection} - {connection.LastError}");
        m_wayBack.OnClientError();
    }

    protected override void OnClientCaughtUp() => m_wayBack.OnClientCaughtUp();

    protected override bool HasRoomFor(Template template) =>
        template.Original.Get<PlayerIdentity>() is null
        || NetClient.Objects.Count(static one => one.Object.Get<PlayerIdentity>() is not null) < k_MostTanks;

    /// <summary>
    /// Creates a tank for a client that asks for one. In an online match the player's data comes from the master server. In a
    /// match on this device alone, the client describes its player itself.
    /// </summary>
    protected override void OnPlayerWanted(NetConnection connection, short playerId, NetReader? extra)
    {
        if (m_GameRoom?.getSvmPlayerByConnectionID(connection.Id) is { } player)
        {
            if (extra is null)
                TryCreatePlayerWithProfile(player);
            return;
        }
        if (m_GameRoom is not null || !connection.IsLocal || extra is null)
            return;
        var message = new MessageBytes();
        message.Read(extra);
        TryCreatePlayer(connection, playerId, new Dictionary<string, string>().FromBytes(message.bytes!));
    }

    protected override void OnDestroyed()
    {
        TimeEventManager.RemoveListener(GameConsts.k_EVENT_GAME_END, eventGameEnd);
        base.OnDestroyed();
    }

    [HandlesMessage(KVOMsgType.MsgLeaveConnection, NetSender.Anybody, 0)]
    private static void HandleLeaveConnection(NetMessage message) => message.Connection.Disconnect();

    private static void WantTank()
    {
        var player = PlayerCard.OfThisDevice();
        if (!GameManager.IsMultiPlayerMode)
            player = player with { Name = "" };
        if (GameSettings.Instance is { gameType: NetworkGameType.Tutorial })
        {
            var lent = player.Vehicle with
            {
                vehicleID = GameConsts.k_DefaultVehicleTutorial,
                durability = GameConsts.k_maxDurability,
            };
            player = player with { Vehicle = lent };
        }
        NetClient.WantPlayer(player.Controller, new MessageBytes(player.ToTable().ToBytes()));
    }

    /// <summary>Stops a dedicated server. On a player's device, other listeners of the event open the menus.</summary>
    private void eventGameEnd(object? result)
    {
        if (NetServer.IsActive && !NetServer.HasLocalClient)
            StopServer();
    }
}
