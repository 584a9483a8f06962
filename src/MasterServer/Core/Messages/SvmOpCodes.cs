namespace Ironvale.MasterServer.Core.Messages;

/// <summary>The operation codes of the master server's own messages. Those of the game use other numbers, from 1 on.</summary>
public static class SvmOpCodes
{
    /// <summary>
    /// The operation code of responses that weren't received, but were created by the process that sent the request: after a
    /// time-out, and if there is no connection.
    /// </summary>
    public const short Error = -1;

    /// <summary>The number before the first operation code.</summary>
    public const short SvmStart = 32000;

    // Security and identity of a connection.
    public const short AesKeyRequest = 32001;
    public const short RequestPermissionLevel = 32002;
    public const short PeerGuidRequest = 32003;

    // Rooms, the games that run on game servers.
    public const short RegisterRoom = 32004;
    public const short DestroyRoom = 32005;
    public const short SaveRoomOptions = 32006;
    public const short GetRoomAccess = 32007;
    public const short ProvideRoomAccessCheck = 32008;
    public const short ValidateRoomAccess = 32009;
    public const short PlayerLeftRoom = 32010;

    // Spawners, the programs that start game servers, and the servers that they start.
    public const short RegisterSpawner = 32011;
    public const short SpawnRequest = 32012;
    public const short ClientsSpawnRequest = 32013;
    public const short SpawnRequestStatusChange = 32014;
    public const short RegisterSpawnedProcess = 32015;
    public const short CompleteSpawnProcess = 32016;
    public const short KillSpawnedProcess = 32017;
    public const short ProcessStarted = 32018;
    public const short ProcessKilled = 32019;
    public const short AbortSpawnRequest = 32020;
    public const short GetSpawnFinalizationData = 32021;
    public const short UpdateSpawnerProcessesCount = 32022;

    // The list of games.
    public const short FindGames = 32023;

    // Accounts.
    public const short LogIn = 32024;
    public const short RegisterAccount = 32025;
    public const short PasswordResetCodeRequest = 32026;
    public const short RequestEmailConfirmCode = 32027;
    public const short ConfirmEmail = 32028;
    public const short GetLoggedInCount = 32029;
    public const short PasswordChange = 32030;
    public const short GetPeerAccountInfo = 32031;

    // Chat.
    public const short PickUsername = 32032;
    public const short JoinChannel = 32033;
    public const short LeaveChannel = 32034;
    public const short GetCurrentChannels = 32035;
    public const short ChatMessage = 32036;
    public const short GetUsersInChannel = 32037;
    public const short UserJoinedChannel = 32038;
    public const short UserLeftChannel = 32039;
    public const short SetDefaultChannel = 32040;

    // Requests to a lobby, and LobbyChatMessage, with which it sends chat messages to its members.
    public const short JoinLobby = 32041;
    public const short LeaveLobby = 32042;
    public const short CreateLobby = 32043;
    public const short LobbyInfo = 32044; // a fixed name that nothing uses
    public const short SetLobbyProperties = 32045;
    public const short SetMyLobbyProperties = 32046;
    public const short LobbySetReady = 32047;
    public const short LobbyStartGame = 32048;
    public const short LobbyChatMessage = 32049;
    public const short LobbySendChatMessage = 32050;
    public const short JoinLobbyTeam = 32051;
    public const short LobbyGameAccessRequest = 32052; // a fixed name that nothing uses
    public const short LobbyIsInLobby = 32053; // a fixed name that nothing uses

    // Messages from a lobby to its members.
    public const short LobbyMasterChange = 32054;
    public const short LobbyStateChange = 32055;
    public const short LobbyStatusTextChange = 32056;
    public const short LobbyMemberPropertySet = 32057; // a fixed name that nothing uses
    public const short LeftLobby = 32058;
    public const short LobbyPropertyChanged = 32059;
    public const short LobbyMemberJoined = 32060;
    public const short LobbyMemberLeft = 32061;
    public const short LobbyMemberChangedTeam = 32062;
    public const short LobbyMemberReadyStatusChange = 32063;
    public const short LobbyMemberPropertyChanged = 32064;

    // Requests about a lobby's game: the first from players, the others from game servers.
    public const short GetLobbyRoomAccess = 32065;
    public const short GetLobbyMemberData = 32066;
    public const short GetLobbyInfo = 32067;

    // Profiles.
    public const short ClientProfileRequest = 32068;
    public const short ServerProfileRequest = 32069;
    public const short UpdateServerProfile = 32070;
    public const short UpdateClientProfile = 32071;
}
