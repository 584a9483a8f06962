using Ironvale.Content.Maps;
using Ironvale.Content.Scenes;
using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Core.Accounts;
using Ironvale.MasterServer.Core.Messages;
using Ironvale.MasterServer.Core.Servers;
using Ironvale.MasterServer.Core.Sockets;
using Ironvale.MasterServer.Modules.Games;
using Ironvale.MasterServer.Modules.Profiles;
using Ironvale.MasterServer.Tests.Network;
using Ironvale.Match;
using Ironvale.Online;
using Ironvale.Online.Rooms;
using Ironvale.Online.Spawning;
using Ironvale.Tests.Match;

namespace Ironvale.Tests.Online;

/// <summary>
/// What a master server, a match server and players do in tests of an online match. The methods run on their devices, which are
/// simulated in one test, and whose connections to the master server use the simulated network too.
/// </summary>
internal static class Internet
{
    private const string Map = nameof(ProvingGround);
    private const int MasterPort = 5000;
    private const int MatchPort = 7777;

    // The mark of a running game in the lists of games; lobbies have none.
    private const byte RunningGame = 1;

    /// <summary>Whether the player has a tank in the match, and drives it.</summary>
    public static bool HasTank => GameManager.OwnTank is { IsAlive: true, m_IsBot: false };

    public static uint TankId => GameManager.OwnTank!.m_PlayerIdentity!.NetId;

    public static int RoomId => Scenes.FindFirst<KvLanvexGameRoom>()?.Controller?.RoomId ?? -1;

    public static bool IsLoggedIn => Svm.Client.Auth.IsLoggedIn;

    public static void StartMaster()
    {
        Svm.Advanced.ServerSocketFactory = static () => new ServerSocketLanvex();
        BackgroundWork.Workers = new AtOnce();
        KvQueueRunner.Initialize();
        var master = new SceneObject("Master").Add<MasterServerBehaviour>();
        MasterModules.Add(master.Object, new CustomSpawnersModule());
        // The match server has no permission from a spawner.
        master.Object.GetAllInTree<AuthModule>().Single().GetPeerDataPermissionsLevel = 0;
        master.Object.GetAllInTree<RoomsModule>().Single().RegisterRoomPermissionLevel = 0;
        master.Object.GetAllInTree<ProfilesModule>().Single().EditProfilePermissionLevel = 0;
        master.StartServer(MasterPort);
    }

    /// <summary>Starts the program, and connects it to the master server.</summary>
    public static void Start(string peer)
    {
        Svm.Advanced.ClientSocketFactory = static () => new ClientSocketLanvex();
        Front.Start(peer);
    }

    public static void Connect() => KvConnectionToMaster.Instance!.changeConnectionTo("master", MasterPort);

    public static void LoadMatch()
    {
        var settings = GameSettings.Instance!;
        settings.SetupMultiPlayer(Map, MatchGame.Create() with { MaxSize = 3 });
        settings.isOnline = true;
        TimeEventManager.PostNotification(GameConsts.k_EVENT_START_GAME, new ResultStartGame(true, "", ""));
        Scenes.Load(Map);
    }

    public static bool IsOnMap => Scenes.ActiveName == Map;

    public static void ServeMatch()
    {
        var session = Scenes.FindFirst<GameNetworkManager>()!;
        session.Port = MatchPort;
        Assert.True(session.StartServer());
    }

    public static void Join(int room)
    {
        GameSettings.Instance!.multiPlayerMapList.itemList.Add(new SceneItemDetail { sceneName = Map });
        LobbyManager.Instance!.Join(
            MatchGame.Create() with { Scene = Map, MaxSize = 3, tag = RunningGame, _networkId = (ulong)room }, null);
    }

    /// <summary>Tells who drives a tank.</summary>
    public static string DriverOf(uint tank) => Find(tank) is { } found ? found.m_IsBot ? "a bot" : "its player" : "nobody";

    public static int KillsOf(uint tank) => Find(tank)!.m_Score;

    /// <summary>Lets a player's tank destroy a bot, on the server.</summary>
    public static void GiveKill(uint tank) =>
        Front.Kill(GameManager.s_Tanks.First(static one => !one.isHumanPlayer).GetName(), Find(tank)!.GetName());

    private static TankManager? Find(uint tank) => GameManager.s_Tanks.Find(one => one.m_PlayerIdentity!.NetId == tank);
}
