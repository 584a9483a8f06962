/*
 * Checks how a game server admits players with tickets and when it shuts itself down. StartServer
 * registers a room with the test master, GetTicket fetches a ticket for that room and stores it as
 * the message of the simulated client, and setting player.Size to 1 makes that client connect and
 * send it. Each test needs this order. Time passes only through the game loop, and
 * GameLoop.IsQuitting tells whether the server has ended.
 */
using Ironvale.Engine.Multiplayer;
using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Core.Accounts;
using Ironvale.MasterServer.Core.Packets;
using Ironvale.MasterServer.Modules.Games;
using Ironvale.MasterServer.Tests.Network;
using Ironvale.Match;
using Ironvale.Online.Rooms;

namespace Ironvale.Tests.Online;

/// <summary>The server of a match, which lets players in with tickets from the master server.</summary>
public sealed class TicketTests : OnlineScreenTest
{
    /// <summary>
    /// Taken before the constructor replaces the static factory, and put back in Dispose so that
    /// later tests don't get this crowd.
    /// </summary>
    private readonly Func<ITransport> make = NetSession.MakeTransport;
    private readonly Crowd player = new();

    public TicketTests() => NetSession.MakeTransport = () => player;

    public override void Dispose()
    {
        base.Dispose();
        NetSession.MakeTransport = make;
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_player_who_is_cut_off_while_the_master_checks_the_ticket_leaves_the_place_to_others(bool alsoFromMaster)
    {
        StartServer();
        var room = Master.Object.GetAllInTree<RoomsModule>().Single().GetAllRooms().Single();
        var socket = GetTicket(room.RoomId);
        // The lag is set only after GetTicket, which allows 0.2 seconds for each answer and would
        // come back without a ticket otherwise. With it, the player is cut off at 0.3 seconds,
        // when the master already counts the place as taken.
        MemoryPeer.Lag = 0.2;
        player.Size = 1;
        GameLoop.StepFor(0.3);
        Assert.Equal(1, room.OnlineCount);
        player.IsCutOff = true;
        // The place has to become free in both cases: when the player merely loses the game
        // server, and when the connection to the master ends as well.
        if (alsoFromMaster)
            socket.Disconnect();
        GameLoop.StepFor(2);
        Assert.Equal(0, room.OnlineCount);
    }

    [Theory]
    [InlineData(NetError.None, 0)]
    [InlineData(NetError.TimedOut, GameConsts.k_waintReconnectionTimout)]
    public void A_game_server_ends_with_its_last_player_but_not_while_a_lost_one_can_come_back(NetError reason, double wait)
    {
        var arguments = Svm.Args;
        // The spawn code has to be among the arguments before the server starts. The arguments are
        // static, so the test puts the old ones back at its end.
        Svm.Args = new SvmArgs(["test", Svm.Args.Names.SpawnCode, "code"]);
        var server = StartServer();
        server.Object.Add(new KvLanvexGameTerminator { Room = server.m_GameRoom });
        new SceneObject("match").Add<GameManager>();
        GetTicket(Master.Object.GetAllInTree<RoomsModule>().Single().GetAllRooms().Single().RoomId);
        player.Size = 1;
        GameLoop.StepFor(1);
        var tank = new SceneObject("tank");
        tank.Add<NetObject>();
        // The connection gets a tank as its player object, so it belongs to somebody who is
        // playing and not just to a client that has been let in.
        NetServer.SetPlayer(NetServer.Connections.Single(), 0, tank);
        GameLoop.StepFor(90);
        Assert.False(GameLoop.IsQuitting, "It ended while somebody played.");
        player.Reason = reason;
        player.IsCutOff = true;
        // The server is checked one second before the wait is over and again four seconds after
        // it. After an ordinary leave the wait is 0, which Math.Max turns into no waiting at all,
        // and the server ends within five seconds.
        GameLoop.StepFor(Math.Max(wait - 1, 0));
        Assert.False(GameLoop.IsQuitting, "It ended while the player could still come back.");
        GameLoop.StepFor(5);
        Assert.True(GameLoop.IsQuitting);
        Svm.Args = arguments;
    }

    /// <summary>
    /// An empty server still runs after 24 seconds and has ended by 27. A patience of 0 also
    /// selects the case with a player, who stays for 30 seconds; as that is longer than the 27,
    /// only stopping the server can explain the end.
    /// </summary>
    [Theory]
    [InlineData("nobody comes", 24)]
    [InlineData("the match is over", 0)]
    public void A_game_server_ends_when(string reason, double patience)
    {
        var arguments = Svm.Args;
        Svm.Args = new SvmArgs(["test", Svm.Args.Names.SpawnCode, "code"]);
        var server = StartServer();
        server.Object.Add(new KvLanvexGameTerminator { Room = server.m_GameRoom });
        if (patience == 0)
        {
            GetTicket(Master.Object.GetAllInTree<RoomsModule>().Single().GetAllRooms().Single().RoomId);
            player.Size = 1;
            GameLoop.StepFor(30);
        }
        GameLoop.StepFor(patience);
        Assert.False(GameLoop.IsQuitting);
        if (reason == "the match is over")
            server.StopServer();
        GameLoop.StepFor(3);
        Assert.True(GameLoop.IsQuitting);
        Svm.Args = arguments;
    }

    [Fact]
    public void A_game_server_whose_players_quit_at_once_waits_a_minute_for_those_who_still_load()
    {
        var arguments = Svm.Args;
        Svm.Args = new SvmArgs(["test", Svm.Args.Names.SpawnCode, "code"]);
        var server = StartServer();
        server.Object.Add(new KvLanvexGameTerminator { Room = server.m_GameRoom });
        var room = Master.Object.GetAllInTree<RoomsModule>().Single().GetAllRooms().Single();
        GetTicket(room.RoomId);
        // Both tickets go through the same message field, so the client sends this second one. The
        // first stays unused and stands for a player who is still loading.
        var quick = GetTicket(room.RoomId);
        player.Size = 1;
        GameLoop.StepFor(2);
        player.IsCutOff = true;
        quick.Disconnect();
        // The server still runs 50 seconds after the quick player has gone, and has ended after
        // 65.
        GameLoop.StepFor(50);
        Assert.False(GameLoop.IsQuitting);
        GameLoop.StepFor(15);
        Assert.True(GameLoop.IsQuitting);
        Svm.Args = arguments;
    }

    [Fact]
    public void A_game_server_goes_on_however_often_its_last_player_is_away_for_less_than_a_minute()
    {
        var arguments = Svm.Args;
        Svm.Args = new SvmArgs(["test", Svm.Args.Names.SpawnCode, "code"]);
        var server = StartServer();
        server.Object.Add(new KvLanvexGameTerminator { Room = server.m_GameRoom });
        new SceneObject("match").Add<GameManager>();
        var room = Master.Object.GetAllInTree<RoomsModule>().Single().GetAllRooms().Single();
        player.Reason = NetError.TimedOut;
        // Each absence lasts about 40 seconds. Both together exceed a minute, so the server would
        // end in the second one if it added them up instead of counting afresh after each return.
        for (var visit = 1; visit <= 2; visit++)
        {
            player.IsCutOff = false;
            var socket = GetTicket(room.RoomId);
            player.Size = 1;
            GameLoop.StepFor(1);
            var tank = new SceneObject("tank");
            tank.Add<NetObject>();
            NetServer.SetPlayer(NetServer.Connections.Single(), 0, tank);
            GameLoop.StepFor(70);
            player.IsCutOff = true;
            socket.Disconnect();
            GameLoop.StepFor(40);
            Assert.False(GameLoop.IsQuitting, $"It ended during absence {visit}.");
        }
        Svm.Args = arguments;
    }

    private GameNetworkManager StartServer()
    {
        LetAnybodyServe(Master.Object);
        var network = new SceneObject("network");
        var server = network.Add(new GameNetworkManager { m_GameRoom = network.Add<KvLanvexGameRoom>() });
        Assert.True(server.StartServer());
        // Gives the room time to register with the master, where the tests look it up right after
        // this method.
        GameLoop.StepFor(0.2);
        return server;
    }

    /// <summary>Logs a player in, and lets the first client of the server send the player's ticket.</summary>
    private MemoryClientSocket GetTicket(int room)
    {
        var socket = new MemoryClientSocket();
        socket.Connect("127.0.0.1", Svm.Connection.ConnectionPort);
        new SvmAuthClient(socket).LogInAsGuest(
            static (_, _) => { }, new Dictionary<string, string> { [GameConsts.k_userID] = "secret" });
        GameLoop.StepFor(0.2);
        var ticket = "";
        new SvmRoomsClient(socket).GetAccess(room, (access, _) => ticket = access!.Token);
        GameLoop.StepFor(0.2);
        var message = NetWriter.Message(KvLanvexGameRoom.AccessMsgType);
        message.Write(ticket);
        message.EndMessage();
        player.Message = [0, .. message.Written];
        return socket;
    }
}
