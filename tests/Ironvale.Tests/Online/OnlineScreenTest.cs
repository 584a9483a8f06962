using Ironvale.Content.Maps;
using Ironvale.Content.Rules;
using Ironvale.Content.Scenes;
using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Core.Accounts;
using Ironvale.MasterServer.Core.Messages;
using Ironvale.MasterServer.Core.Servers;
using Ironvale.MasterServer.Modules.Games;
using Ironvale.MasterServer.Modules.Lobbies;
using Ironvale.MasterServer.Modules.Spawners;
using Ironvale.MasterServer.Tests.Network;
using Ironvale.Match;
using Ironvale.Online;
using Ironvale.Online.Discovery;
using Ironvale.Online.Spawning;
using Ironvale.Tests.UI;

namespace Ironvale.Tests.Online;

/// <summary>A player in the menus who is logged in to a master server, which runs in the same process.</summary>
public abstract class OnlineScreenTest : ScreenTest
{
    protected OnlineScreenTest()
    {
        GameScenes.Register();
        new SceneObject("Games").Add(new GameSettings
        {
            modeList = ModeEntry.ReadAll(),
            multiPlayerMapList = MapEntry.Read("Maps/multiplayer.json"),
        });
        MemoryServerSocket.Forget();
        BackgroundWork.Workers = new AtOnce();
        Svm.Advanced.ClientSocketFactory = static () => new MemoryClientSocket();
        Svm.Advanced.ServerSocketFactory = static () => new MemoryServerSocket();
        Master = StartMaster();
        var lobbies = new SceneObject("Lobbies");
        lobbies.Add<LobbyManager>();
        // The test and the games on the local network don't hear each other.
        Discovery = lobbies.Add(new KVONetworkDiscovery { broadcastPort = 0, broadcastInterval = int.MaxValue });
        GameLoop.Step();
        Svm.Connection.Connect("127.0.0.1", Master.Port);
        Svm.Client.Auth.LogInAsGuest(static (_, _) => { });
        GameLoop.StepFor(0.5);
    }

    protected MasterServerBehaviour Master { get; }

    protected KVONetworkDiscovery Discovery { get; }

    protected static MasterServerBehaviour StartMaster()
    {
        var master = new SceneObject("Master").Add<MasterServerBehaviour>();
        MasterModules.Add(master.Object, new CustomSpawnersModule());
        master.StartServer();
        return master;
    }

    /// <summary>
    /// Lets game servers, and the spawners that start them, work for a master server of this process without any permission.
    /// </summary>
    protected static void LetAnybodyServe(SceneObject master)
    {
        master.GetAllInTree<AuthModule>().Single().GetPeerDataPermissionsLevel = 0;
        master.GetAllInTree<RoomsModule>().Single().RegisterRoomPermissionLevel = 0;
        var spawners = master.GetAllInTree<SpawnersModule>().Single();
        spawners.CreateSpawnerPermissionLevel = 0;
        spawners.SpawnedProcessPermissionLevel = 0;
    }

    /// <summary>Logs another player in, who opens a lobby.</summary>
    protected static JoinedLobby OpenLobby(params (string Key, string Value)[] properties)
    {
        var socket = new MemoryClientSocket();
        socket.Connect("127.0.0.1", Svm.Connection.ConnectionPort);
        new SvmAuthClient(socket).LogInAsGuest(static (_, _) => { });
        GameLoop.StepFor(0.2);
        JoinedLobby? lobby = null;
        new SvmLobbiesClient(socket).CreateAndJoin(
            "Deathmatch", properties.ToDictionary(static one => one.Key, static one => one.Value), (joined, _) => lobby = joined);
        GameLoop.StepFor(0.2);
        return lobby!;
    }
}
