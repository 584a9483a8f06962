/*
 * Runs the client's lobby and matchmaker code against the test's master server and checks what the
 * caller gets to see. The constructor connects and logs in as a guest, so a test can send requests
 * straight away. Answers and messages arrive while GameLoop is stepped, which is why a step stands
 * between a request and the check of its result. Callbacks and the Listener write into the shared
 * results list, so one comparison at the end checks order as well as content. xUnit builds a new
 * instance for each test, so the list starts empty.
 */
using Ironvale.MasterServer.Modules.Games;
using Ironvale.MasterServer.Modules.Lobbies;

namespace Ironvale.MasterServer.Tests.Lobbies;

public class JoinedLobbyTests : LobbyWorld
{
    private readonly List<string> results = [];

    public JoinedLobbyTests()
    {
        Svm.Connection.Connect("", 5000);
        Svm.Client.Auth.LogInAsGuest((_, _) => { });
        // Connecting and logging in need loop time. Without this step AccountInfo could still be
        // null when the first test reads the username.
        GameLoop.StepFor(0.1);
    }

    [Fact]
    public void A_view_follows_its_lobby_and_tells_its_listener()
    {
        var lobby = CreateAndJoin("2 vs 2 vs 4");
        Assert.Equal(Svm.Client.Auth.AccountInfo!.Username, lobby.Data.CurrentUserUsername);
        // The listener is set before the second player joins, so that it hears of the joining.
        // Setting it calls Initialize, which puts "initialized" first in the results.
        lobby.SetListener(new Listener(results));
        var other = Join(lobby.Id);
        Ask(other.Socket, SvmOpCodes.LobbySetReady, 1);
        Ask(other.Socket, SvmOpCodes.SetMyLobbyProperties, new Dictionary<string, string> { ["a"] = "b" }.ToBytes());
        Ask(other.Socket, SvmOpCodes.JoinLobbyTeam, new LobbyJoinTeamPacket { TeamName = "N00bs" });
        // Lobby properties are the master's to change. This client was the first to join, so it is
        // the master and the change goes through.
        lobby.SetLobbyProperty("map", "Desert");
        lobby.SendChatMessage("hello");
        GameLoop.StepFor(0.1);
        var member = lobby.Members[other.Name];
        Assert.Equal(
            (true, "b", "N00bs", "Desert"), (member.IsReady, member.Properties["a"], member.Team, lobby.Properties["map"]));
        other.Socket.Disconnect();
        GameLoop.StepFor(0.1);
        // The view drops a member whose connection is lost, which leaves the client's own entry.
        Assert.Single(lobby.Members);
        lobby.Leave(() => results.Add("callback"));
        GameLoop.StepFor(0.1);
        Assert.True(lobby.HasLeft);
        // The client is the last member, so its leaving reports a master with no name. The
        // listener hears that the lobby is left before the callback of Leave runs.
        Assert.Equal(
            ["initialized", $"joined {other.Name}", "ready True", "property a=b", "team N00bs", "lobby map=Desert", "chat hello",
                $"left {other.Name}", "master ", "lobby left", "callback"],
            results);
    }

    [Fact]
    public void A_lobby_that_is_joined_again_shows_its_members_of_now_and_can_be_left()
    {
        var first = CreateAndJoin("Deathmatch");
        // This request is sent past the client's own code for lobbies, which therefore still keeps its object for this lobby.
        Ask(Svm.Connection, SvmOpCodes.LeaveLobby, first.Id);
        // The client is no member at this moment, so its old object is not told of this player.
        // Finding the name later shows that the members were read anew.
        var other = Join(first.Id);
        JoinedLobby? again = null;
        Svm.Client.Lobbies.JoinLobby(first.Id, (lobby, _) => again = lobby);
        GameLoop.StepFor(0.1);
        // The object handed out must not be one that counts as left, or the player could not leave
        // the lobby again.
        Assert.Equal((false, true), (again!.HasLeft, again.Members.ContainsKey(other.Name)));
    }

    [Fact]
    public void Refusals_say_which_step_failed()
    {
        Svm.Client.Lobbies.CreateAndJoin("chess", [], (_, error) => results.Add(error!));
        Svm.Client.Lobbies.JoinLobby(9, (_, error) => results.Add(error!));
        GameLoop.StepFor(0.1);
        // From here on the loop is not stepped: without a connection the callbacks run within the
        // call itself. FindGames has no error to pass on and gives an empty list.
        Svm.Connection.Disconnect();
        Svm.Client.Lobbies.SetReadyStatus(true, (_, error) => results.Add(error!));
        Svm.Client.Lobbies.SetMyProperties([], (_, error) => results.Add(error!));
        Svm.Client.Matchmaker.FindGames(games => results.Add($"{games.Count} games"));
        Assert.Equal(
            [
                "Failed to create lobby: Unavailable lobby factory",
                "Lobby was not found",
                "Not connected",
                "not connected",
                "0 games",
            ],
            results);
    }

    [Fact]
    public void The_list_of_games_names_rooms_before_lobbies_whatever_the_filters()
    {
        Master.AddModuleAndInitialize(AddModule<MatchmakerModule>());
        var guest = new Guest();
        // Creating a lobby does not make the guest a member, hence the 0/12 in the expected text.
        Create("Deathmatch", guest, (SvmDictKeys.LobbyName, "first"));
        Create("Deathmatch", guest, (SvmDictKeys.LobbyName, "second"));
        Ask(Connect(), SvmOpCodes.RegisterRoom, new RoomOptions
        {
            Name = "room",
            IsPublic = true,
            RoomIp = "1.2.3.4",
            RoomPort = 5,
        });
        // No game has a property x, yet all three are expected. The room comes first although it
        // was registered last, and it shares id 0 with the first lobby because rooms and lobbies
        // are numbered separately.
        Svm.Client.Matchmaker.FindGames(new() { ["x"] = "y" }, games =>
            results.AddRange(games.Select(game => $"{game.Name}: {game}")));
        GameLoop.StepFor(0.1);
        Assert.Equal(
            [
                "room: [GameInfo: id: 0, address: 1.2.3.4:5, players: 0/0, type: Room]",
                "first: [GameInfo: id: 0, address: :-1, players: 0/12, type: Lobby]",
                "second: [GameInfo: id: 1, address: :-1, players: 0/12, type: Lobby]",
            ],
            results);
    }

    /// <summary>
    /// Waits long enough for two requests in a row, the creation and then the joining. If either is
    /// refused, the result is null and the calling test fails at its first use of the lobby.
    /// </summary>
    private static JoinedLobby CreateAndJoin(string factory)
    {
        JoinedLobby? joined = null;
        Svm.Client.Lobbies.CreateAndJoin(factory, [], (lobby, _) => joined = lobby);
        GameLoop.StepFor(0.2);
        return joined!;
    }

    /// <summary>
    /// Turns each call into one line of text. Status and state changes are written too, so an
    /// unexpected one would break the exact comparison in the test.
    /// </summary>
    private sealed class Listener(List<string> calls) : ILobbyListener
    {
        public void Initialize(JoinedLobby lobby) => calls.Add("initialized");

        public void OnMemberPropertyChanged(LobbyMemberData member, string property, string value) =>
            calls.Add($"property {property}={value}");

        public void OnMemberJoined(LobbyMemberData member) => calls.Add($"joined {member.Username}");

        public void OnMemberLeft(LobbyMemberData member) => calls.Add($"left {member.Username}");

        public void OnLobbyLeft() => calls.Add("lobby left");

        public void OnChatMessageReceived(LobbyChatPacket packet) => calls.Add($"chat {packet.Message}");

        public void OnLobbyPropertyChanged(string property, string value) => calls.Add($"lobby {property}={value}");

        public void OnMasterChanged(string masterUsername) => calls.Add($"master {masterUsername}");

        public void OnMemberReadyStatusChanged(LobbyMemberData member, bool isReady) => calls.Add($"ready {isReady}");

        public void OnMemberTeamChanged(LobbyMemberData member, LobbyTeamData team) => calls.Add($"team {team.Name}");

        public void OnLobbyStatusTextChanged(string statusText) => calls.Add($"status {statusText}");

        public void OnLobbyStateChange(LobbyState state) => calls.Add($"state {state}");
    }
}
