/*
 * Follows a lobby from its ready members to a running game server and back. AddSpawner provides a
 * spawner that can take the order, the lobby then creates a spawn task, and RunGameServer plays
 * the process that reports for the task with the given id. Meanwhile the lobby goes from
 * Preparations through StartingGameServer to GameInProgress, and returns when the server is lost.
 * Heard gives the messages since its last call, so tests call it once without looking to discard
 * what came before. Time limits and countdowns are passed by stepping GameLoop.
 */
using Ironvale.MasterServer.Modules.Games;
using Ironvale.MasterServer.Modules.Lobbies;
using Ironvale.MasterServer.Modules.Spawners;
using Ironvale.MasterServer.Tests.Network;

namespace Ironvale.MasterServer.Tests.Lobbies;

public class LobbyGameTests : LobbyWorld
{
    [Fact]
    public void Ready_members_get_a_game_server_and_access_to_its_room()
    {
        AddSpawner();
        // The guest who creates the lobby stays outside, so this player is its one member and a
        // single ready call is enough to start.
        var player = Join(Create("Deathmatch", new Guest(), ("map", "Desert")));
        Ask(player.Socket, SvmOpCodes.LobbySetReady, 1);
        // The ready status is taken back as the start begins, so that a further game needs a new
        // ready call.
        Assert.Equal(
            [$"LobbyMemberReadyStatusChange {player.Name} True", "LobbyStatusTextChange Starting game server",
                $"LobbyMemberReadyStatusChange {player.Name} False", "LobbyStateChange StartingGameServer"],
            player.Heard());
        var task = Spawners.GetSpawnTask(0)!;
        // The lobby's id travels in the arguments and its own properties are handed on to the
        // task, as "map" shows.
        Assert.Equal(
            ("-svmLobbyId 0", "Desert", "false"),
            (task.CustomArgs, task.Properties["map"], task.Properties[SvmDictKeys.IsPublic]));

        var server = RunGameServer(0);
        Assert.Equal("LobbyStateChange GameInProgress", player.Heard()[^1]);
        // While the game runs, the lobby is listed with the address of its room. Without a game
        // the address is ":-1", as checked at the end.
        Assert.Equal("1.2.3.4:1500", Lobbies.GetPublicGames(player.Socket.Peer, []).Single().Address);
        Assert.Equal(1500, Ask(player.Socket, SvmOpCodes.GetLobbyRoomAccess, new byte[4]).Read<RoomAccessPacket>().RoomPort);

        server.Disconnect();
        Assert.Equal(
            [
                "LobbyStatusTextChange Failed to start server",
                $"LobbyMemberReadyStatusChange {player.Name} False",
                "LobbyStateChange Preparations",
            ],
            player.Heard());
        Assert.Equal(":-1", Lobbies.GetPublicGames(player.Socket.Peer, []).Single().Address);
    }

    [Fact]
    public void A_lobby_is_listed_with_the_scene_of_its_game_while_that_runs_and_keeps_its_own_choice()
    {
        AddSpawner();
        var player = Join(Create("Deathmatch", new Guest(), (SvmDictKeys.SceneName, "ANY")));
        Ask(player.Socket, SvmOpCodes.LobbySetReady, 1);
        // The game is ordered but has not reported yet, so the list still shows the lobby's own
        // scene.
        Assert.Equal("ANY", Listed());
        var server = RunGameServer(0, "Desert");
        Assert.Equal("Desert", Listed());
        // The running game's scene appears in the list alone. The lobby's property keeps "ANY",
        // which is what the list falls back to once the server is gone.
        Assert.Equal(
            "ANY", Ask(player.Socket, SvmOpCodes.GetLobbyInfo, 0).Read<LobbyDataPacket>().LobbyProperties[SvmDictKeys.SceneName]);
        server.Disconnect();
        GameLoop.StepFor(0.2);
        Assert.Equal("ANY", Listed());

        string Listed() => Lobbies.GetPublicGames(player.Socket.Peer, []).Single().Properties![SvmDictKeys.SceneName];
    }

    [Fact]
    public void A_lobbys_game_waits_for_enough_ready_members_outlives_one_who_leaves_and_takes_no_more()
    {
        AddSpawner();
        // One team of two to three players. One ready member is below the minimum of two, so the
        // lobby waits; the second starts it. No game server reports in this test, so the state
        // stays at StartingGameServer.
        Lobbies.AddFactory(new LobbyFactoryAnonymous("pair", Lobbies, static (module, _, _) => new BaseLobby(
            module.GenerateLobbyId(), [new LobbyTeam("") { MinPlayers = 2, MaxPlayers = 3 }], module,
            new LobbyConfig { StartGameWhenAllReady = true, AllowJoiningWhenGameIsLive = false })));
        var id = Create("pair", new Guest());
        var first = Join(id);
        Ask(first.Socket, SvmOpCodes.LobbySetReady, 1);
        Assert.Equal(LobbyState.Preparations, State());
        var second = Join(id);
        Ask(second.Socket, SvmOpCodes.LobbySetReady, 1);
        Assert.Equal(LobbyState.StartingGameServer, State());
        Ask(second.Socket, SvmOpCodes.LeaveLobby, id);
        Assert.Equal(LobbyState.StartingGameServer, State());
        // Only one of three places is taken by now, so the refusal comes from the game and not
        // from a lack of room. A game that is still starting already closes the lobby.
        Assert.Equal("Failed: Game is already in progress", Ask(second.Socket, SvmOpCodes.JoinLobby, id).ToString());

        LobbyState State() => Ask(first.Socket, SvmOpCodes.GetLobbyInfo, id).Read<LobbyDataPacket>().LobbyState;
    }

    /// <summary>The old game server loses its connection before or after the next game is started, and ends later.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_end_of_an_old_game_leaves_the_next_one_alone(bool isLostBefore)
    {
        var spawner = AddSpawner();
        var player = Join(Create("Deathmatch", new Guest()));
        Ask(player.Socket, SvmOpCodes.LobbySetReady, 1);
        var oldServer = RunGameServer(0);
        // If the server is lost here, the lobby is back in Preparations before the next ready
        // call. Otherwise that call starts the second game while the first server is still
        // connected.
        if (isLostBefore)
            oldServer.Disconnect();
        GameLoop.StepFor(0.2);
        Ask(player.Socket, SvmOpCodes.LobbySetReady, 1);
        GameLoop.StepFor(0.2);
        player.Heard();
        if (!isLostBefore)
            oldServer.Disconnect();
        // The late end of process 0 must not be taken for the end of task 1. The lobby stays
        // silent and the new task keeps its status, so its server can still report.
        spawner.SendMessage(SvmOpCodes.ProcessKilled, 0);
        Assert.Empty(player.Heard());
        Assert.Equal(SpawnStatus.None, Spawners.GetSpawnTask(1)!.Status);
        RunGameServer(1);
        Assert.Equal("LobbyStateChange GameInProgress", player.Heard()[^1]);
    }

    [Theory]
    [InlineData("Deathmatch", "Preparations")]
    [InlineData("3 vs 3 auto", "FailedToStart")]
    public void A_start_that_fails_leads_back_or_ends_the_lobby(string factory, string state)
    {
        var spawner = AddSpawner();
        var id = Create(factory, new Guest());
        // Two players are what the automatic lobby needs for its countdown; Deathmatch starts as
        // soon as both are ready.
        var players = new[] { Join(id), Join(id) };
        foreach (var player in players)
            Ask(player.Socket, SvmOpCodes.LobbySetReady, 1);
        // Twelve seconds outlast the countdown, so both kinds of lobby are waiting for their game
        // server when the spawner disappears.
        GameLoop.StepFor(12);
        players[0].Heard();
        spawner.Disconnect();
        GameLoop.Step();
        var heard = players[0].Heard();
        Assert.Contains("LobbyStateChange " + state, heard);
        Assert.Equal("LobbyChatMessage System: Failed to start a game server!", heard[^1]);
    }

    [Fact]
    public void A_lobby_gives_up_a_game_that_never_reports()
    {
        AddSpawner();
        var player = Join(Create("Deathmatch", new Guest()));
        Ask(player.Socket, SvmOpCodes.LobbySetReady, 1);
        GameLoop.StepFor(170);
        // Whatever was heard in the first 170 seconds is dropped here. The test thus passes only
        // if the lobby gives up within the 20 seconds that follow.
        player.Heard();
        GameLoop.StepFor(20);
        Assert.Contains("LobbyStateChange Preparations", player.Heard());
    }

    [Fact]
    public void A_lobby_that_starts_one_game_after_the_other_has_one_at_a_time()
    {
        var spawner = AddSpawner();
        var ended = new List<int>();
        // Notes the id of each process the spawner is told to end, and answers with success
        // without reporting ProcessKilled. The test sends that report itself, later.
        spawner.SetHandler(SvmOpCodes.KillSpawnedProcess, TestTerms.Free, message =>
        {
            ended.Add(message.Deserialize(new KillSpawnedProcessPacket()).SpawnId);
            message.Respond(ResponseStatus.Success);
        });
        var player = Join(Create("Deathmatch", new Guest()));
        Ask(player.Socket, SvmOpCodes.LobbySetReady, 1);
        RunGameServer(0);
        // The first game is still running. By the time the second one has reported, the spawner
        // must have been told to end process 0.
        Ask(player.Socket, SvmOpCodes.LobbySetReady, 1);
        RunGameServer(1);
        Assert.Equal([0], ended);
        player.Heard();
        spawner.SendMessage(SvmOpCodes.ProcessKilled, 0);
        Assert.Empty(player.Heard());
        // No player has entered the second game, so it ends when the lobby's last member leaves.
        player.Socket.Disconnect();
        GameLoop.StepFor(0.2);
        Assert.Equal([0, 1], ended);
    }

    [Fact]
    public void A_player_who_leaves_a_lobby_and_comes_back_gets_into_its_game_again()
    {
        AddSpawner();
        var id = Create("Deathmatch", new Guest());
        var player = Join(id);
        Ask(player.Socket, SvmOpCodes.LobbySetReady, 1);
        var server = RunGameServer(0);
        // A second member keeps the lobby from becoming empty while the player is away.
        Join(id);
        Enter();
        Ask(player.Socket, SvmOpCodes.LeaveLobby, id);
        Ask(player.Socket, SvmOpCodes.JoinLobby, id);
        Enter();

        // Walks the whole way into a room: the player asks the lobby for access, and the game
        // server has the token confirmed. An earlier access must not stand in the way of the
        // second round.
        void Enter()
        {
            var access = Ask(player.Socket, SvmOpCodes.GetLobbyRoomAccess, new byte[4]);
            Assert.Equal(ResponseStatus.Success, access.Status);
            var ticket = new RoomAccessValidatePacket { RoomId = 0, Token = access.Read<RoomAccessPacket>().Token };
            Assert.Equal(ResponseStatus.Success, Ask(server, SvmOpCodes.ValidateRoomAccess, ticket).Status);
        }
    }

    [Fact]
    public void A_manual_start_tells_its_master_alone_why_it_is_refused()
    {
        // The refusals are met one by one, each request removing the cause of the one before. The
        // master never reports ready, so a start depends on the ready status of the others.
        var id = Create("2 vs 2 vs 4", new Guest());
        var master = Join(id);
        Assert.Equal("Not enough players. Need 1 more ", Start(master));
        var other = Join(id);
        Assert.Equal("You're not the master of this game", Start(other));
        Assert.Equal("Not all players are ready", Start(master));
        Ask(other.Socket, SvmOpCodes.LobbySetReady, 1);
        // The two players were put into Team Blue and Team Red. Moving this one leaves Team Red
        // empty, which blocks the start, whereas an empty N00bs does not.
        Ask(other.Socket, SvmOpCodes.JoinLobbyTeam, new LobbyJoinTeamPacket { TeamName = "N00bs" });
        Assert.Equal("Team Team Red does not have enough players", Start(master));
        Ask(other.Socket, SvmOpCodes.JoinLobbyTeam, new LobbyJoinTeamPacket { TeamName = "Team Red" });
        Assert.Equal("Servers are busy", Start(master));
        AddSpawner();
        Assert.Equal("Success: ", Ask(master.Socket, SvmOpCodes.LobbyStartGame).ToString());
        Assert.Equal("Invalid lobby state", Start(master));

        // The answer is the same for each refusal, and the reason comes as a chat message to the
        // one who asked. The slice cuts off the prefix and the last character, so the expected
        // texts end one character early.
        static string Start(Guest guest)
        {
            guest.Heard();
            Assert.Equal("Failed: Failed starting the game", Ask(guest.Socket, SvmOpCodes.LobbyStartGame).ToString());
            return guest.Heard()[^1]["LobbyChatMessage System: ".Length..^1];
        }
    }

    [Fact]
    public void An_automatic_lobby_counts_down_once_it_has_enough_players()
    {
        AddSpawner();
        var id = Create("3 vs 3 auto", new Guest());
        var player = Join(id);
        GameLoop.StepFor(3);
        // Three seconds bring a single message: the waiting text is not repeated while the number
        // of missing players stays the same.
        Assert.Equal(["LobbyStatusTextChange Waiting for players: 1 more"], player.Heard());
        var other = Join(id);
        GameLoop.StepFor(8.5);
        Assert.Contains("LobbyStatusTextChange Starting game in 9", player.Heard());
        // After a player has left, the countdown begins anew once there are enough players again.
        other.Socket.Disconnect();
        GameLoop.StepFor(2);
        Join(id);
        GameLoop.StepFor(8.5);
        // More than 8.5 seconds of countdown had already passed before the player left. Had it
        // gone on from there, the game would have started by now; a new one needs the three
        // further seconds below.
        Assert.DoesNotContain("LobbyStateChange StartingGameServer", player.Heard());
        GameLoop.StepFor(3);
        Assert.Equal("LobbyStateChange StartingGameServer", player.Heard()[^1]);
    }

    [Fact]
    public void A_full_automatic_lobby_starts_sooner()
    {
        AddSpawner();
        var id = Create("3 vs 3 auto", new Guest());
        // Six players fill both teams. The start then comes within six seconds, where two players
        // are still waiting after 8.5.
        var players = Enumerable.Range(0, 6).Select(_ => Join(id)).ToArray();
        GameLoop.StepFor(6);
        Assert.Equal("LobbyStateChange StartingGameServer", players[0].Heard()[^1]);
    }
}
