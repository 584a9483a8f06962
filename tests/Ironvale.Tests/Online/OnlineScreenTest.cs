using Ironvale.Content.Maps;
using Ironvale.Content.Rules;
using Ironvale.Content.Scenes;
using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Core.Accounts;
using Ironvale.MasterServer.Core.Messages;
using Ironvale.MasterServer.Core.Servers;
using Ironvale.MasterServer.Modules.Lobbies;
using Ironvale.MasterServer.Tests.Network;
using Ironvale.Match;
using Ironvale.Online;
using Ironvale.Online.Spawning;
using Ironvale.Tests.UI;

namespace Ironvale.Tests.Online;

/// <summary>A player in the menus who is logged in to a master, which runs in the same process.</summary>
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
        Master = new SceneObject("Master").Add<MasterServerBehaviour>();
        MasterModules.Add(Master.Object, new CustomSpawnersModule());
        Master.StartServer();
        new SceneObject("Lobbies").Add<LobbyManager>();
        GameLoop.Step();
        Svm.Connection.Connect("127.0.0.1", Master.Port);
        Svm.Client.Auth.LogInAsGuest(static (_, _) => { });
        GameLoop.StepFor(0.5);
    }

    protected MasterServerBehaviour Master { get; }

    /// <summary>Somebody else logs in and opens a lobby.</summary>
    protected static JoinedLobby OpenLobby()
    {
        var socket = new MemoryClientSocket();
        socket.Connect("127.0.0.1", Svm.Connection.ConnectionPort);
        new SvmAuthClient(socket).LogInAsGuest(static (_, _) => { });
        GameLoop.StepFor(0.2);
        JoinedLobby? lobby = null;
        new SvmLobbiesClient(socket).CreateAndJoin("Deathmatch", [], (joined, _) => lobby = joined);
        GameLoop.StepFor(0.2);
        return lobby!;
    }
}
