using Ironvale.Engine.Multiplayer;
using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Core.Logging;
using Ironvale.MasterServer.Core.Peers;
using Ironvale.MasterServer.Modules.Games;
using Ironvale.MasterServer.Modules.Spawners;

namespace Ironvale.Online.Rooms;

/// <summary>
/// Represents a match's server at the master server, as a room that players can enter. A player gets a ticket, a text that allows
/// the player to enter, from the master server. The room asks the master server whose ticket it is before the player gets a tank.
/// </summary>
public sealed partial class KvLanvexGameRoom : Component
{
    /// <summary>The type of the client's message with the text of the ticket.</summary>
    public const short AccessMsgType = 3000;

    /// <summary>
    /// The most bytes of a ticket. The room creates them itself, with 36. The master server would end the connection of a room
    /// that sends it very long ones, and with it the match.
    /// </summary>
    private const int k_LongestTicket = 100;

    private const string k_EmptyIP = "xxx.xxx.xxx.xxx";

    private static readonly Logger Logger = Svm.Create.Logger(nameof(KvLanvexGameRoom), LogLevel.Warn);

    // The connection through which the room was registered. The socket may be connected to another master server by now.
    private IPeer? m_registrar;

    static KvLanvexGameRoom() => GameLoop.Resetting += static () => SpawnTaskController = null;

    public event Action<LanvexSvmPlayer>? PlayerJoined;

    public event Action<LanvexSvmPlayer>? PlayerLeft;

    /// <summary>The master server's task for which this process runs its present or last game; null before the first.</summary>
    public static SpawnTaskController? SpawnTaskController { get; set; }

    /// <summary>The address at which players reach this machine.</summary>
    public string PublicIp { get; set; } = k_EmptyIP;

    public string RoomName { get; set; } = "Room Name";

    public int MaxPlayers { get; set; } = 5;

    /// <summary>Whether the room is listed. A room that belongs to a lobby never is.</summary>
    public bool IsPublic { get; set; } = true;

    public string Password { get; set; } = "";

    /// <summary>Whether players may request tickets themselves. For a room that belongs to a lobby they never may.</summary>
    public bool AllowUsersRequestAccess { get; set; } = true;

    public string MapName { get; set; } = "Amazing Map";

    public RoomController? Controller { get; private set; }

    public bool IsRoomRegistered { get; private set; }

    /// <summary>Whether the room belongs to a lobby or stands alone.</summary>
    public GameInfoType type => LobbyId < 0 ? GameInfoType.Room : GameInfoType.Lobby;

    private bool IsKnownToMaster => m_registrar is { IsConnected: true };

    private static Dictionary<string, string> SpawnProperties => SpawnTaskController?.Properties ?? [];

    protected override void OnCreated() => NetServer.Handle(
        AccessMsgType, new NetTerms(NetSender.Anybody, k_LongestTicket + 2, k_LongestTicket), HandleReceivedAccess);

    protected override void OnDestroyed()
    {
        // A player who hosts a game also runs a master server. It has often stopped before this object is destroyed, and then
        // doesn't know the room any more.
        if (IsKnownToMaster)
            Controller!.Destroy();
    }
}
