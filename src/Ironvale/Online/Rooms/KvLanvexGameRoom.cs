using Ironvale.Engine.Multiplayer;
using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Core.Logging;
using Ironvale.MasterServer.Core.Peers;
using Ironvale.MasterServer.Core.Servers;
using Ironvale.MasterServer.Modules.Games;
using Ironvale.MasterServer.Modules.Rooms;
using Ironvale.MasterServer.Modules.Spawners;

namespace Ironvale.Online.Rooms;

/// <summary>
/// A match's server as the master knows it: a room. Players come with a ticket from the master, which is asked whose it is before
/// anybody gets a tank.
/// </summary>
public sealed partial class KvLanvexGameRoom : Component
{
    /// <summary>From a client: the text of the ticket.</summary>
    public const short AccessMsgType = 3000;

    private const string k_EmptyIP = "xxx.xxx.xxx.xxx";

    private static readonly Logger Logger = Svm.Create.Logger(nameof(KvLanvexGameRoom), LogLevel.Warn);

    // The connection by which the master knows the room. Its socket may have gone on to another master.
    private IPeer? m_registrar;

    static KvLanvexGameRoom() => GameLoop.Resetting += static () => SpawnTaskController = null;

    public event Action<LanvexSvmPlayer>? PlayerJoined;

    public event Action<LanvexSvmPlayer>? PlayerLeft;

    /// <summary>The task for which this process runs a game; null before it is registered.</summary>
    public static SpawnTaskController? SpawnTaskController { get; set; }

    /// <summary>Where players reach this machine.</summary>
    public string PublicIp { get; set; } = k_EmptyIP;

    /// <summary>The room's name.</summary>
    public string RoomName { get; set; } = "Room Name";

    public int MaxPlayers { get; set; } = 5;

    /// <summary>Whether the room is listed, unless it belongs to a lobby.</summary>
    public bool IsPublic { get; set; } = true;

    public string Password { get; set; } = "";

    /// <summary>Whether players may ask for tickets themselves, unless the room belongs to a lobby.</summary>
    public bool AllowUsersRequestAccess { get; set; } = true;

    public string MapName { get; set; } = "Amazing Map";

    /// <summary>Whether the process ends with its connection to the master.</summary>
    public bool QuitAppIfDisconnected { get; set; } = true;

    [NotAuthored]
    public RoomController? Controller { get; private set; }

    [NotAuthored]
    public bool IsRoomRegistered { get; private set; }

    /// <summary>Whether the room belongs to a lobby; else it is one by itself.</summary>
    public GameInfoType type => LobbyId < 0 ? GameInfoType.Room : GameInfoType.Lobby;

    private bool IsKnownToMaster => m_registrar is { IsConnected: true };

    private static Dictionary<string, string> SpawnProperties => SpawnTaskController?.Properties ?? [];

    protected override void OnCreated() => NetServer.Handle(AccessMsgType, HandleReceivedAccess);

    protected override void OnFirstFrame() => Svm.Connection.Disconnected += OnDisconnectedFromMaster;

    protected override void OnDestroyed()
    {
        Svm.Connection.Disconnected -= OnDisconnectedFromMaster;
        // A host's own master has often ended before, and forgotten the room.
        if (IsKnownToMaster)
            Controller!.Destroy();
    }

    protected override void OnQuit() => Svm.Connection.Disconnected -= OnDisconnectedFromMaster;

    private void OnDisconnectedFromMaster()
    {
        // A host's own master ends with the game, and so does the connection of a server that quits.
        if (GameLoop.IsQuitting || MasterServerBehaviour.IsMasterRunning || !QuitAppIfDisconnected || !KvSystemInfo.IsGameServer())
            return;
        Logger.Error("Terminating game server, no connection to Master");
        GameLoop.Quit("the game server has lost its master");
    }
}
