using Ironvale.Engine.Multiplayer;
using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Core.Logging;
using Ironvale.MasterServer.Core.Peers;
using Ironvale.MasterServer.Core.Servers;
using Ironvale.MasterServer.Modules.Games;
using Ironvale.MasterServer.Modules.Spawners;

namespace Ironvale.Online.Rooms;

/// <summary>
/// The room as which the master server lists this match. Players enter it with a ticket from the master server.
/// </summary>
public sealed partial class KvLanvexGameRoom : Component
{
    /// <summary>The type of the client's message with the text of the ticket.</summary>
    public const short AccessMsgType = 3000;

    private const string k_EmptyIP = "xxx.xxx.xxx.xxx";

    private static readonly Logger Logger = Svm.Create.Logger(nameof(KvLanvexGameRoom), LogLevel.Warn);

    // The connection through which the room was registered. The socket may be connected to another master server by now.
    private IPeer? m_registrar;

    static KvLanvexGameRoom() => GameLoop.Resetting += static () => SpawnTaskController = null;

    public event Action<LanvexSvmPlayer>? PlayerJoined;

    public event Action<LanvexSvmPlayer>? PlayerLeft;

    /// <summary>
    /// The task from the master server for which this process was started; null before the process is registered.
    /// </summary>
    public static SpawnTaskController? SpawnTaskController { get; set; }

    /// <summary>The address at which players reach this machine.</summary>
    public string PublicIp { get; set; } = k_EmptyIP;

    public string RoomName { get; set; } = "Room Name";

    public int MaxPlayers { get; set; } = 5;

    /// <summary>Whether the room is listed. A room that belongs to a lobby never is.</summary>
    public bool IsPublic { get; set; } = true;

    public string Password { get; set; } = "";

    /// <summary>Whether players may request tickets themselves.</summary>
    public bool AllowUsersRequestAccess { get; set; } = true;

    public string MapName { get; set; } = "Amazing Map";

    /// <summary>Whether a game server's process ends when its connection to the master server is lost.</summary>
    public bool QuitAppIfDisconnected { get; set; } = true;

    [NotAuthored]
    public RoomController? Controller { get; private set; }

    [NotAuthored]
    public bool IsRoomRegistered { get; private set; }

    public GameInfoType type => LobbyId < 0 ? GameInfoType.Room : GameInfoType.Lobby;

    private bool IsKnownToMaster => m_registrar is { IsConnected: true };

    private static Dictionary<string, string> SpawnProperties => SpawnTaskController?.Properties ?? [];

    protected override void OnCreated() => NetServer.Handle(AccessMsgType, HandleReceivedAccess);

    protected override void OnFirstFrame() => Svm.Connection.Disconnected += OnDisconnectedFromMaster;

    protected override void OnDestroyed()
    {
        Svm.Connection.Disconnected -= OnDisconnectedFromMaster;
        // The master server may have stopped before.
        if (IsKnownToMaster)
            Controller!.Destroy();
    }

    protected override void OnQuit() => Svm.Connection.Disconnected -= OnDisconnectedFromMaster;

    private void OnDisconnectedFromMaster()
    {
        // When the game quits, losing the connection is normal.
        if (GameLoop.IsQuitting || MasterServerBehaviour.IsMasterRunning || !QuitAppIfDisconnected
            || !KvSystemInfo.IsGameServer())
            return;
        Logger.Error("Terminating game server, no connection to Master");
        GameLoop.Quit("the game server has lost its master");
    }
}
