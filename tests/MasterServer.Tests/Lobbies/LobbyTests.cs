/*
 * Checks the rules of lobbies apart from their games: creating, joining, teams, properties, the
 * public list and the end of empty lobbies. Guests send requests through Ask, and answers are
 * compared as "Status: text", so the wording of a refusal is part of what is tested. Heard returns
 * what a guest was sent since the last call, which is why it is sometimes called just to clear old
 * messages. Create gives back the lobby's id and does not make the creator a member; Join adds a
 * new guest.
 */
using Ironvale.MasterServer.Modules.Games;
using Ironvale.MasterServer.Modules.Lobbies;
using Ironvale.MasterServer.Tests.Network;

namespace Ironvale.MasterServer.Tests.Lobbies;

public class LobbyTests : LobbyWorld
{
    [Fact]
    public void A_lobby_takes_its_creators_properties_and_its_controls_defaults()
    {
        var guest = new Guest();
        Assert.Equal(0, Create("Deathmatch", guest, (SvmDictKeys.LobbyName, "Mine"), ("speed", "3x"), ("map", "Desert")));
        Assert.Equal(1, Create("1 vs 1", guest));
        var info = Ask(guest.Socket, SvmOpCodes.GetLobbyInfo, 0).Read<LobbyDataPacket>();
        // Nobody has joined yet, so there are no players and the master's name is empty.
        Assert.Equal(
            ("Mine", "Deathmatch", 12, "", 0),
            (info.LobbyName, info.LobbyType, info.MaxPlayers, info.GameMaster, info.Players.Count));
        // The creator asked for a speed of "3x", but the default of the lobby's control wins,
        // although "3x" is among its options. The map is kept as the creator gave it.
        Assert.Equal(
            ("2x", "Desert", "Mine"),
            (info.LobbyProperties["speed"], info.LobbyProperties["map"], info.LobbyProperties["svm.lobbyName"]));
        Assert.Equal(["1x", "2x", "3x"], Assert.Single(info.Controls).Options);
        Assert.Equal((true, true, true), (info.EnableManualStart, info.EnableReadySystem, info.EnableTeamSwitching));
        var second = Ask(guest.Socket, SvmOpCodes.GetLobbyInfo, 1).Read<LobbyDataPacket>();
        Assert.Equal(("Untitled Lobby", 2, "On"), (second.LobbyName, second.MaxPlayers, second.LobbyProperties["gravity"]));
        Assert.Equal("0000FF", second.Teams["Team Blue"].Properties["color"]);
    }

    [Fact]
    public void Requests_that_make_no_sense_are_refused_with_their_reason()
    {
        var stranger = Connect();
        var guest = new Guest();
        Assert.Equal(
            "Failed: Invalid request (undefined factory)", Ask(guest.Socket, SvmOpCodes.CreateLobby, new byte[4]).ToString());
        var unknown = new Dictionary<string, string> { [SvmDictKeys.LobbyFactoryId] = "chess" }.ToBytes();
        Assert.Equal("Failed: Unavailable lobby factory", Ask(guest.Socket, SvmOpCodes.CreateLobby, unknown).ToString());
        Assert.Equal("Failed: Lobby was not found", Ask(guest.Socket, SvmOpCodes.JoinLobby, 5).ToString());
        Assert.Equal("Failed: Lobby not found", Ask(guest.Socket, SvmOpCodes.GetLobbyInfo, 5).ToString());
        Assert.Equal("Failed: You're not in a lobby", Ask(guest.Socket, SvmOpCodes.LobbyStartGame).ToString());
        // Leaving a lobby that does not exist counts as success, so a client may repeat the
        // request.
        Assert.Equal("Success: ", Ask(guest.Socket, SvmOpCodes.LeaveLobby, 5).ToString());
        Lobbies.CreateLobbiesPermissionLevel = 1;
        // The factory is unknown here as well, so this answer shows that permission is checked
        // first. The level is set back afterwards because the lobby below is created by an
        // ordinary guest.
        Assert.Equal("Unauthorized: Insufficient permissions", Ask(guest.Socket, SvmOpCodes.CreateLobby, unknown).ToString());
        Lobbies.CreateLobbiesPermissionLevel = 0;

        var id = Create("1 vs 1", guest);
        // This connection has not logged in and therefore has no username to join with.
        Assert.Equal("Failed: Invalid username", Ask(stranger, SvmOpCodes.JoinLobby, id).ToString());
        var first = Join(id);
        _ = Join(id);
        Assert.Equal("Failed: Lobby is full", Ask(guest.Socket, SvmOpCodes.JoinLobby, id).ToString());
        // The lobby is also full, but membership is checked before room. In the same way the next
        // request is refused for membership before its unknown factory is looked at.
        Assert.Equal("Failed: You're already in a lobby", Ask(first.Socket, SvmOpCodes.JoinLobby, id).ToString());
        Assert.Equal("Failed: You are already in a lobby", Ask(first.Socket, SvmOpCodes.CreateLobby, unknown).ToString());
        Assert.Equal("Failed: Game is not running", Ask(first.Socket, SvmOpCodes.GetLobbyRoomAccess, new byte[4]).ToString());
        Assert.Equal(
            "Failed: Player is not in the lobby",
            Ask(stranger, SvmOpCodes.GetLobbyMemberData, new IntPairPacket { A = id, B = 99 }).ToString());
    }

    [Fact]
    public void Members_join_the_smaller_team_and_the_next_one_leads_when_the_master_leaves()
    {
        var id = Create("2 vs 2 vs 4", new Guest());
        var first = Join(id);
        var second = Join(id);
        var third = Join(id);
        Assert.Equal(["LobbyMemberJoined " + second.Name, "LobbyMemberJoined " + third.Name], first.Heard());
        var info = Ask(third.Socket, SvmOpCodes.GetLobbyInfo, id).Read<LobbyDataPacket>();
        // A new member goes to the team with the fewest players, and among equals to the one
        // listed first. Three players therefore end up in three different teams.
        Assert.Equal(["Team Blue", "Team Red", "N00bs"], info.Players.Values.Select(member => member.Team));
        Assert.Equal(first.Name, info.GameMaster);

        Ask(first.Socket, SvmOpCodes.LeaveLobby, id);
        // The new master is announced before the leaving itself, both to the one who leaves and,
        // further down, to those who stay.
        Assert.Equal([$"LobbyMasterChange {second.Name}", $"LeftLobby {id}"], first.Heard());
        third.Heard();
        // A lost connection counts as leaving.
        second.Socket.Disconnect();
        Assert.Equal([$"LobbyMasterChange {third.Name}", $"LobbyMemberLeft {second.Name}"], third.Heard());
    }

    [Fact]
    public void Players_fill_all_teams_to_their_size_and_do_not_hear_of_their_own_joining()
    {
        var id = Create("2 vs 2 vs 4", new Guest());
        for (var i = 0; i < 7; i++)
            Join(id);
        var last = new Guest();
        Ask(last.Socket, SvmOpCodes.JoinLobby, id);
        Assert.Empty(last.Heard());
        var info = Ask(last.Socket, SvmOpCodes.GetLobbyInfo, id).Read<LobbyDataPacket>();
        // The places add up to 2 + 2 + 4 = 8. The first six players fill the teams evenly with two
        // each, and the last two find room in N00bs alone.
        Assert.Equal(
            [("Team Blue", 2), ("Team Red", 2), ("N00bs", 4)], info.Players.Values.CountBy(member => member.Team)
                .Select(team => (team.Key, team.Value)));
    }

    [Fact]
    public void All_members_are_told_what_one_of_them_changes()
    {
        var id = Create("1 vs 1", new Guest());
        var master = Join(id);
        var other = Join(id);
        master.Heard();
        var color = new Dictionary<string, string> { ["color"] = "green" }.ToBytes();
        Ask(other.Socket, SvmOpCodes.SetMyLobbyProperties, color);
        // The member was not ready before either, yet setting the same value again is announced to
        // the others.
        Ask(other.Socket, SvmOpCodes.LobbySetReady, 0);
        Ask(other.Socket, SvmOpCodes.LobbySetReady, 1);
        other.Socket.SendMessage(SvmOpCodes.LobbySendChatMessage, "hello");
        // 1001 characters are too many. The message does not reach the master, and only its sender
        // is told why.
        other.Socket.SendMessage(SvmOpCodes.LobbySendChatMessage, new string('x', 1001));
        Assert.Equal(
            [
                $"LobbyMemberPropertyChanged {id} {other.Name} color=green",
                $"LobbyMemberReadyStatusChange {other.Name} False",
                $"LobbyMemberReadyStatusChange {other.Name} True",
                $"LobbyChatMessage {other.Name}: hello",
            ],
            master.Heard());

        var set = new LobbyPropertiesSetPacket { LobbyId = id, Properties = new() { ["a"] = "1" } };
        // Unlike a member's own properties, those of the lobby are refused to anyone but the
        // master.
        Assert.Equal("Failed: Failed to set the property: a", Ask(other.Socket, SvmOpCodes.SetLobbyProperties, set).ToString());
        Ask(master.Socket, SvmOpCodes.SetLobbyProperties, set);
        Assert.Equal(["LobbyChatMessage System: The message is too long!", "LobbyPropertyChanged a 1"], other.Heard()[^2..]);
        // The connection that asks is not a member and still gets the data. The third lowest peer
        // id belongs to the other player, because creator, master and other connected in this
        // order; the test relies on ids that rise.
        var member = Ask(Connect(), SvmOpCodes.GetLobbyMemberData, new IntPairPacket
        {
            A = id,
            B = Master.ConnectedPeers.Keys.Order().ElementAt(2),
        });
        Assert.Equal((true, "green", "Team Red"),
            (member.Read<LobbyMemberData>().IsReady, member.Read<LobbyMemberData>().Properties["color"],
                member.Read<LobbyMemberData>().Team));
    }

    [Fact]
    public void Members_have_at_most_a_hundred_properties_however_short()
    {
        var member = Join(Create("1 vs 1", new Guest()));
        Assert.Equal(ResponseStatus.Error, Set(0, 101).Status);
        Assert.Equal(ResponseStatus.Success, Set(0, 60).Status);
        // Names 50 to 59 exist already and are replaced, and 60 to 99 bring the total to a
        // hundred. Name 100 is the first without room. The next call names just the hundred
        // allowed ones and passes.
        Assert.Equal("Failed: Failed to set property: 100", Set(50, 60).ToString());
        Assert.Equal(ResponseStatus.Success, Set(0, 100).Status);

        // Names are plain numbers and values are empty, so the number of properties sets the limit
        // here and not their length.
        Answer Set(int first, int count) => Ask(
            member.Socket, SvmOpCodes.SetMyLobbyProperties,
            Enumerable.Range(first, count).ToDictionary(static i => $"{i}", static _ => "").ToBytes());
    }

    [Fact]
    public void Members_add_properties_while_there_is_room()
    {
        var master = Join(Create("1 vs 1", new Guest()));
        var (some, others) = (Many(0), Many(45));
        Ask(master.Socket, SvmOpCodes.SetMyLobbyProperties, some.ToBytes());
        // Fewer than a hundred properties are involved, so length decides. Names and values of
        // keys 0 to 79 make 10 × 199 + 70 × 200 = 15990 characters; key 80 would raise that to
        // 16190.
        Assert.Equal(
            "Failed: Failed to set property: key 80",
            Ask(master.Socket, SvmOpCodes.SetMyLobbyProperties, others.ToBytes()).ToString());
        Ask(master.Socket, SvmOpCodes.SetLobbyProperties, new LobbyPropertiesSetPacket { Properties = some });
        var answer = Ask(master.Socket, SvmOpCodes.SetLobbyProperties, new LobbyPropertiesSetPacket { Properties = others });
        // A lobby has properties of its own that take up room, so it is full somewhat earlier, at
        // one of the keys from 70 to 79.
        Assert.StartsWith("Failed: Failed to set the property: key 7", answer.ToString());
        // A full lobby still accepts changes to what it has: key 1 shrinks from 194 characters to
        // one.
        var known = new LobbyPropertiesSetPacket { Properties = new() { ["speed"] = "1x", ["key 1"] = "x" } };
        Assert.Equal(ResponseStatus.Success, Ask(master.Socket, SvmOpCodes.SetLobbyProperties, known).Status);

        static Dictionary<string, string> Many(int first) =>
            Enumerable.Range(first, 45).ToDictionary(i => $"key {i}", _ => new string('x', 194));
    }

    [Fact]
    public void Teams_can_be_changed_while_there_is_room()
    {
        var id = Create("2 vs 2 vs 4", new Guest());
        // By the rule of the smallest team these five go to Blue, Red, N00bs, Blue and Red. Blue
        // and Red are then full, and N00bs has three places left.
        var members = Enumerable.Range(0, 5).Select(_ => Join(id)).ToArray();
        foreach (var member in members)
            member.Heard();
        Assert.Equal("Failed: Failed to join a team: Team Red", JoinTeam(members[0], "Team Red"));
        Assert.Equal("Failed: Failed to join a team: Team Blue", JoinTeam(members[0], "Team Blue"));
        Assert.Equal("Success: ", JoinTeam(members[0], "N00bs"));
        // Two requests were refused, but there is a single message about a full team: asking for
        // the team one is already in brings none.
        Assert.Equal(
            ["LobbyChatMessage System: Team is full!", $"LobbyMemberChangedTeam {members[0].Name} N00bs"], members[0].Heard());
        Assert.Equal("Success: ", JoinTeam(members[4], "N00bs"));

        // Lobby 99 does not exist, and the requests work all the same. The server goes by the
        // lobby the sender is in, not by the id in the packet.
        static string JoinTeam(Guest guest, string team) =>
            Ask(guest.Socket, SvmOpCodes.JoinLobbyTeam, new LobbyJoinTeamPacket { LobbyId = 99, TeamName = team }).ToString();
    }

    [Fact]
    public void Strangers_with_many_long_descriptions_hide_no_other_lobby_from_the_list()
    {
        Assert.True(Master.AddModuleAndInitialize(new SceneObject("List").Add<MatchmakerModule>()));
        for (var i = 0; i < 12; i++)
        {
            var stranger = new Guest();
            // Each stranger's first five lobbies carry a text of 1800 characters and the other
            // five one of 4000, so lengths on both sides of the 2000 checked below occur.
            for (var left = 10; left > 0; left--)
                Create("Deathmatch", stranger, ("story", new string('x', left > 5 ? 1800 : 4000)));
        }
        // Created after 120 others, this lobby would be the first to go missing if the list were
        // cut off at a total size.
        var honest = Create("Deathmatch", new Guest(), (SvmDictKeys.LobbyName, "Ours"));
        List<GameInfoPacket> games = [];
        new SvmMatchmakerClient(Connect()).FindGames(found => games = found);
        GameLoop.StepFor(0.1);
        Assert.Contains(honest, games.Select(static game => game.Id));
        // Listed games carry less than 2000 characters of property values, so the long stories
        // cannot appear in full.
        Assert.All(games, static game => Assert.True(game.Properties!.Values.Sum(static text => text.Length) < 2000));
    }

    [Fact]
    public void An_empty_lobby_ends_at_once_or_after_its_delay()
    {
        var creator = new Guest();
        var duel = Create("1 vs 1", creator);
        var deathmatch = Create("Deathmatch", creator);
        var unjoined = Create("1 vs 1", creator);
        Join(duel).Socket.Disconnect();
        Join(deathmatch).Socket.Disconnect();
        GameLoop.StepFor(19);
        // The duel ended as soon as its player left. Deathmatch is within its delay, and the third
        // lobby has not been entered at all.
        Assert.Equal([deathmatch, unjoined], Listed());
        // A visit starts the delay anew. Ten seconds later, 29 after the first player left, the
        // lobby is still there; after 21 seconds it is gone.
        Join(deathmatch).Socket.Disconnect();
        GameLoop.StepFor(10);
        Assert.Equal([deathmatch, unjoined], Listed());
        GameLoop.StepFor(11);
        // A lobby that nobody has entered gets more time: it is still listed after 40 seconds, and
        // gone after 70.
        Assert.Equal([unjoined], Listed());
        GameLoop.StepFor(30);
        Assert.Empty(Listed());

        for (var i = 0; i < 10; i++)
            Create("Deathmatch", creator);
        Assert.Equal(ResponseStatus.Failed, Ask(creator.Socket, SvmOpCodes.CreateLobby, new byte[4]).Status);

        // Asks the module directly instead of sending a request, so reading the list takes no loop
        // time and does not disturb the delays.
        IEnumerable<int> Listed() => Lobbies.GetPublicGames(creator.Socket.Peer, []).Select(game => game.Id);
    }
}
