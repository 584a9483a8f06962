/*
 * Tests rooms from all three sides: the module on the master, the game server that registers
 * rooms, and the players who ask for access. A player's request goes to the master, which has the
 * game server supply a token, and the game server later hands that token back to the master to be
 * confirmed. Register and the Record callbacks are shared by the tests, and results collects what
 * the callbacks say, in order. Nothing arrives until GameLoop has stepped.
 */
using Ironvale.MasterServer.Modules.Games;
using Ironvale.MasterServer.Tests.Network;

namespace Ironvale.MasterServer.Tests.Games;

public class RoomTests : MasterWorld
{
    private readonly RoomsModule rooms;
    private readonly MemoryClientSocket gameServer;
    private readonly SvmRoomsServer server;
    private readonly List<string> results = [];

    /// <summary>
    /// The module is added before the start, so that the master initializes it. The game server
    /// connects before any player, so its peer is the first one on the master and has the lowest
    /// id.
    /// </summary>
    public RoomTests()
    {
        rooms = AddModule<RoomsModule>();
        Master.StartServer();
        gameServer = Connect();
        server = new SvmRoomsServer(gameServer);
    }

    [Fact]
    public void A_token_from_the_rooms_own_server_lets_a_player_in_once()
    {
        var room = Register(new RoomOptions { RoomIp = "1.2.3.4", RoomPort = 1500 });
        room.SetAccessProvider((requester, answer) =>
            answer(
                new RoomAccessPacket { Token = $"token of {requester.PeerId}", RoomIp = "1.2.3.4", SceneName = "Desert" }, null));
        var player = Connect();
        var client = new SvmRoomsClient(player);
        // Reports whether LastReceivedAccess is already set when the event is raised. The results
        // below show that the callback of the request runs before the event.
        client.AccessReceived += access => results.Add($"event {client.LastReceivedAccess == access}");
        client.GetAccess(room.RoomId, Record);
        GameLoop.StepFor(0.2);
        // Ids rise with each connection, so the highest belongs to the player who connected last.
        var peerId = Master.ConnectedPeers.Keys.Max();
        Assert.Equal([$"token of {peerId} Desert", "event True"], results);

        room.ValidateAccess($"token of {peerId}", Record);
        // The first confirmation uses up the token, so the same token fails the second time.
        room.ValidateAccess($"token of {peerId}", Record);
        GameLoop.StepFor(0.2);
        // The user name is empty, as this player has not logged in.
        Assert.Equal([$"[Username: , Peer ID: {peerId}]", "Failed to confirm the access"], results[2..]);
        Assert.Equal(1, rooms.GetRoom(room.RoomId)!.OnlineCount);

        client.GetAccess(room.RoomId, Record);
        GameLoop.StepFor(0.2);
        // Until the game server reports that the player left, the master counts him as inside and
        // refuses him another access.
        room.PlayerLeft(peerId);
        GameLoop.StepFor(0.2);
        client.GetAccess(room.RoomId, Record);
        GameLoop.StepFor(0.2);
        Assert.Equal(["You are already in this room", $"token of {peerId} Desert", "event True"], results[4..]);
    }

    [Fact]
    public void A_full_room_still_renews_the_token_of_a_player_who_is_expected()
    {
        var room = Register(new RoomOptions { MaxPlayers = 2 });
        var players = Enumerable.Range(0, 3).Select(_ => new SvmRoomsClient(Connect())).ToArray();
        // Takes the first of the two places for good, while players[1] only holds an unused token
        // for the other.
        players[0].GetAccess(room.RoomId, (access, _) => room.ValidateAccess(access!.Token, (_, _) => { }));
        players[1].GetAccess(room.RoomId, Record);
        // Sent while the first request is still on its way to the game server, so its refusal
        // comes back before the token and is the first result.
        players[1].GetAccess(room.RoomId, Record);
        GameLoop.StepFor(8);
        players[2].GetAccess(room.RoomId, Record);
        GameLoop.StepFor(0.1);
        players[1].GetAccess(room.RoomId, Record);
        GameLoop.StepFor(8);
        Assert.Equal("You've already requested an access to this room", results[0]);
        // An unused token counts as a taken place, so the third player is refused although only
        // one player is inside.
        Assert.Equal("Room is already full", results[2]);
        // Asking again gives the same token with a new term, not a second one.
        Assert.Equal(results[1], results[3]);

        // A token is valid for 10 seconds. That of players[1] was renewed after 8 seconds, so it is valid after 16 but not 20.
        players[2].GetAccess(room.RoomId, Record);
        GameLoop.StepFor(4);
        // Record puts a blank and the scene name after the token. The scene is empty here, so Trim
        // leaves the bare token.
        room.ValidateAccess(results[1].Trim(), Record);
        GameLoop.StepFor(0.2);
        Assert.Equal(["Room is already full", "Failed to confirm the access"], results[4..]);
    }

    [Fact]
    public void A_player_who_leaves_a_full_room_or_is_gone_before_entering_it_makes_room_for_the_next()
    {
        var room = Register(new RoomOptions { MaxPlayers = 1 });
        var sockets = Enumerable.Range(0, 3).Select(_ => Connect()).ToArray();
        var players = sockets.Select(socket => new SvmRoomsClient(socket)).ToArray();
        // The game server has the lowest id, so the second lowest is that of players[0].
        players[0].GetAccess(room.RoomId, (access, _) => room.ValidateAccess(access!.Token, (player, _) =>
            results.Add($"in {player!.PeerId == Master.ConnectedPeers.Keys.Order().ElementAt(1)}")));
        GameLoop.StepFor(0.2);
        players[1].GetAccess(room.RoomId, Record);
        GameLoop.StepFor(0.1);
        room.PlayerLeft(Master.ConnectedPeers.Keys.Order().ElementAt(1));
        GameLoop.StepFor(0.1);
        var token = "";
        players[1].GetAccess(room.RoomId, (access, _) => token = access!.Token);
        GameLoop.StepFor(0.1);
        // This player has a token but has not entered. His place must become free with the
        // connection, not only when the token runs out after 10 seconds.
        sockets[1].Disconnect();
        GameLoop.StepFor(0.1);
        players[2].GetAccess(room.RoomId, (access, _) => results.Add($"room {access!.RoomId}"));
        GameLoop.StepFor(0.1);
        // The token of the player who is gone must not let anybody in any more.
        room.ValidateAccess(token, Record);
        GameLoop.StepFor(0.1);
        Assert.Equal(["in True", "Room is already full", "room 0", "Failed to confirm the access"], results);
    }

    [Fact]
    public void Players_can_not_enter_directly_where_only_a_lobby_lets_them_in()
    {
        var room = Register(new RoomOptions { AllowUsersRequestAccess = false });
        var player = Connect();
        Assert.Equal(
            ResponseStatus.Unauthorized,
            Ask(player, SvmOpCodes.GetRoomAccess, new RoomAccessRequestPacket { RoomId = room.RoomId }).Status);
        // The same room gives access when code on the master asks for the player, as a lobby does.
        // The option blocks only the request that comes from the player himself.
        rooms.GetRoom(room.RoomId)!.GetAccess(Master.ConnectedPeers.Values.Last(), Record);
        GameLoop.StepFor(0.2);
        Assert.DoesNotContain("directly", Assert.Single(results));
    }

    /// <summary>
    /// A room without a password accepts whatever is given. Otherwise the comparison respects upper
    /// and lower case, and an empty text is no match.
    /// </summary>
    [Theory]
    [InlineData("", "anything", true)]
    [InlineData("Secret", "Secret", true)]
    [InlineData("Secret", "secret", false)]
    [InlineData("Secret", "", false)]
    public void A_password_is_compared_exactly(string password, string given, bool isAccepted)
    {
        var room = Register(new RoomOptions { Password = password });
        var answer = Ask(Connect(), SvmOpCodes.GetRoomAccess, new RoomAccessRequestPacket
        {
            RoomId = room.RoomId,
            Password = given,
        });
        Assert.Equal(isAccepted, answer.Status == ResponseStatus.Success);
        // Makes sure that a refusal is about the password and not about something else.
        Assert.Equal(isAccepted, answer.Text != "Invalid password");
    }

    [Fact]
    public void Only_its_own_server_speaks_for_a_room()
    {
        var room = Register(new RoomOptions());
        var other = Connect();
        const string refusal = "Unauthorized: You're not the creator of the room";
        Assert.Equal(refusal, Ask(other, SvmOpCodes.DestroyRoom, room.RoomId).ToString());
        // Packets without a RoomId mean room 0, which is the one registered above, so they are
        // refused because of the sender and not for want of a room.
        Assert.Equal(refusal, Ask(other, SvmOpCodes.SaveRoomOptions, new SaveRoomOptionsPacket()).ToString());
        Assert.Equal(refusal, Ask(other, SvmOpCodes.ValidateRoomAccess, new RoomAccessValidatePacket()).ToString());
        Assert.Equal(refusal, Ask(other, SvmOpCodes.PlayerLeftRoom, new PlayerLeftRoomPacket()).ToString());
        Assert.Equal(
            "Failed: Room does not exist",
            Ask(other, SvmOpCodes.GetRoomAccess, new RoomAccessRequestPacket { RoomId = 9 }).ToString());

        // The level of a new connection is 0, so a required level of 1 already keeps it from
        // registering rooms.
        rooms.RegisterRoomPermissionLevel = 1;
        Assert.Equal("Unauthorized: Insufficient permissions", Ask(other, SvmOpCodes.RegisterRoom, new RoomOptions()).ToString());
    }

    [Fact]
    public void A_lost_game_server_takes_its_rooms_with_it()
    {
        rooms.RoomDestroyed += room => results.Add($"module {room.RoomId}");
        for (var i = 0; i < 2; i++)
            rooms.GetRoom(Register(new RoomOptions()).RoomId)!.Destroyed += room => results.Add($"room {room.RoomId}");
        // This provider never answers, so the player's request is still open when the game server
        // is lost.
        server.GetRoomController(1)!.SetAccessProvider((_, _) => { });
        new SvmRoomsClient(Connect()).GetAccess(1, Record);
        GameLoop.Step();
        gameServer.Disconnect();
        GameLoop.StepFor(0.2);
        // Each room reports its own end before the module does, and the waiting player is told as
        // well instead of being left without an answer.
        Assert.Equal(["room 0", "module 0", "room 1", "module 1", "Room does not exist"], results);
        Assert.Null(rooms.GetRoom(0));

        gameServer.Connect("", 5000);
        // Ids are not used again: after rooms 0 and 1 the next one is 2, also for the same server
        // after it has reconnected.
        Assert.Equal(2, Register(new RoomOptions()).RoomId);
    }

    [Fact]
    public void The_properties_of_a_room_can_make_it_public_or_private()
    {
        // The property wins over the IsPublic option in both directions. It is read without regard
        // to case or surrounding blanks, so " TRUE " makes the second room public.
        Register(new RoomOptions { Name = "a", IsPublic = true, Properties = new() { [SvmDictKeys.IsPublic] = "false" } });
        Register(new RoomOptions { Name = "b", Properties = new() { [SvmDictKeys.IsPublic] = " TRUE " } });
        Register(new RoomOptions
        {
            Name = "c",
            IsPublic = true,
            RoomIp = "1.2.3.4",
            RoomPort = 5,
            Password = "x",
            MaxPlayers = 3,
        });
        Assert.Equal(
            ["b :-1 False", "c 1.2.3.4:5 True"],
            rooms.GetPublicGames(Master.ConnectedPeers.Values.First(), [])
                .Select(game => $"{game.Name} {game.Address} {game.IsPasswordProtected}"));
    }

    [Fact]
    public void A_game_server_shows_its_room_when_it_is_ready_and_closes_it()
    {
        server.RoomDestroyed += controller => results.Add($"destroyed {controller.RoomId}");
        var room = Register(new RoomOptions { Name = "a" });
        Assert.Empty(Listed());
        // Rooms start hidden, so a game server can finish its preparations before players see it.
        room.MakePublic(() => results.Add("public"));
        GameLoop.StepFor(0.1);
        Assert.Equal(["a"], Listed());
        room.SaveOptions(new RoomOptions { Name = "b", IsPublic = true });
        GameLoop.StepFor(0.1);
        // Without an argument the options that the controller holds are sent. The name stays "b",
        // so the controller has taken over the options saved before.
        room.SaveOptions();
        GameLoop.StepFor(0.1);
        Assert.Equal(["b"], Listed());
        server.DestroyRoom(room.RoomId, (isSuccessful, _) => results.Add($"closed {isSuccessful}"));
        GameLoop.StepFor(0.1);
        Assert.Empty(Listed());
        // The callback of DestroyRoom runs before the RoomDestroyed event.
        Assert.Equal(["public", "closed True", "destroyed 0"], results);

        IEnumerable<string> Listed() => rooms.GetPublicGames(Master.ConnectedPeers.Values.First(), []).Select(game => game.Name);
    }

    [Fact]
    public void Each_room_of_a_server_answers_for_itself_and_a_silent_provider_is_cut_off()
    {
        var first = Register(new RoomOptions { RoomPort = 1 });
        var second = Register(new RoomOptions { RoomPort = 2 });
        RoomAccessProviderCallback? late = null;
        // Keeps the answer back, so that it can be given after the time is up.
        second.SetAccessProvider((_, answer) => late = answer);
        var player = new SvmRoomsClient(Connect());
        player.GetAccess(first.RoomId, (access, _) => results.Add($"port {access!.RoomPort}"));
        player.GetAccess(second.RoomId, Record);
        // The other room answers at once, so the silent one does not hold it up. Its own request
        // is still open after 2.8 seconds and has been cut off by 3.3.
        GameLoop.StepFor(2.8);
        Assert.Equal(["port 1"], results);
        GameLoop.StepFor(0.5);
        Assert.Equal(["port 1", "Timed out"], results);
        // The player already has his refusal, so this answer must not produce a second result.
        late!(new RoomAccessPacket(), null);
        GameLoop.StepFor(0.2);
        Assert.Equal(2, results.Count);

        // The first peer is the game server. It is asked directly about a room it does not have,
        // and has to say so instead of staying silent.
        Master.ConnectedPeers.Values.First().SendMessage(
            SvmOpCodes.ProvideRoomAccessCheck,
            new RoomAccessProvideCheckPacket { RoomId = 77 },
            (status, response) => results.Add($"{status} {response.AsString()}"));
        GameLoop.StepFor(0.1);
        Assert.Equal("NotHandled There's no room controller with room id 77", results[2]);
    }

    [Fact]
    public void A_player_does_not_wait_long_for_a_game_server_that_has_frozen()
    {
        var room = Register(new RoomOptions());
        // Replaces the handler that would cut off a silent provider by itself, so here the master
        // has to end the wait, within 13 seconds.
        gameServer.SetHandler(SvmOpCodes.ProvideRoomAccessCheck, TestTerms.Free, static _ => { });
        new SvmRoomsClient(Connect()).GetAccess(room.RoomId, Record);
        GameLoop.StepFor(13);
        Assert.Equal([Refusals.NoAnswer], results);
    }

    /// <summary>
    /// Steps the loop so that the answer is there on return. If the master refuses the
    /// registration, the result is null despite the return type.
    /// </summary>
    private RoomController Register(RoomOptions options)
    {
        RoomController? registered = null;
        server.RegisterRoom(options, (controller, _) => registered = controller);
        GameLoop.StepFor(0.1);
        return registered!;
    }

    /// <summary>
    /// An error is recorded alone, a success as token and scene with a blank between them. The
    /// compiler chooses between the two overloads by the packet that the callback receives.
    /// </summary>
    private void Record(RoomAccessPacket? access, string? error) => results.Add(error ?? $"{access!.Token} {access.SceneName}");

    private void Record(UsernameAndPeerIdPacket? player, string? error) => results.Add(error ?? player!.ToString());
}
