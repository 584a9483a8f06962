/*
 * Checks how GPlayMultiplayer leads the players of an online-games room into a lobby on the master
 * server, and how the game treats invitations. The nested Service plays the platform: tests make
 * it report events to the listener that the game gave it, and read what the game asked of it. One
 * member of the room opens a lobby and sends its number and game in message 53 (hexadecimal 35).
 * The others join and report their arrival with message 54 (36), after which the room is no longer
 * needed.
 */
using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Core.Accounts;
using Ironvale.MasterServer.Modules.Lobbies;
using Ironvale.MasterServer.Tests.Network;
using Ironvale.Match;
using Ironvale.Net;
using Ironvale.Online;
using Ironvale.Online.GamesRooms;
using Ironvale.Players;
using Ironvale.Profile;
using Ironvale.UI.Framework;
using Ironvale.UI.Menus;

namespace Ironvale.Tests.Online;

/// <summary>Players whom the online-games service brings together, and who then play with the help of a master server.</summary>
public sealed class GamesRoomTests : OnlineScreenTest
{
    private readonly Service service = new();

    /// <summary>
    /// The game finds the service through this static property, so it has to be set before a test
    /// starts a room.
    /// </summary>
    public GamesRoomTests() => GamesService.Rooms = service;

    [Fact]
    public void The_first_of_the_room_opens_a_game_for_the_others_and_stays_until_all_are_there()
    {
        // The order of the ids decides who is first, not the order in the room: "a" opens the game
        // although "b" is listed before it.
        service.Gather(self: "a", "b", "a", "c");
        Assert.Equal("Lobby", CurrentPanel);
        Assert.Equal(["b", "c"], service.Sent.Select(static sent => sent.To));
        var told = service.Sent[0].Bytes;
        // The length, the message's number, then the lobby's number: the first lobby of a master server has 0.
        Assert.Equal($"{told.Length - 4:X2}00350000", Convert.ToHexString(told[..5]));
        // Skips the five bytes checked above and two more that hold the length of the game's
        // description.
        var game = MatchGame.Deserialize(told[7..]);
        Assert.Equal((0ul, 4, false), (game._networkId, game.MaxSize, game.Intranet));

        // Three bytes of content follow the message's number: the text's length in two bytes and
        // the letter "b". One of two guests has now arrived, so the room has to stay until "c"
        // reports as well.
        service.Tell("b", "03003600 0100 62");
        Assert.True(GPlayMultiplayer.HasInstance);
        service.Tell("c", "03003600 0100 63");
        Assert.False(GPlayMultiplayer.HasInstance);
        Assert.Equal("Lobby", CurrentPanel);
    }

    [Fact]
    public void The_other_players_join_the_game_of_the_first_one_alone()
    {
        JoinedLobby? lobby = null;
        // This is the first lobby on the master server, so it gets the number 0 that the message
        // below names.
        ConnectFriend().CreateAndJoin("Deathmatch", [], (joined, _) => lobby = joined);
        GameLoop.StepFor(0.2);

        service.Gather(self: "b", "c", "b", "a");
        // The description of a game in lobby 0 on the map "LanternBay".
        const string game = "00 00000000 00000000 00 04000000 0000 0A00 4C616E7465726E426179 00 0000 00000000 00000000";
        // Two digits make a byte, so the description has 39 bytes (hexadecimal 27). The message's
        // content has three more, 42 (2A), for the lobby's number and the description's length.
        var length = game.Replace(" ", "").Length / 2;
        var message = $"{length + 3:X2}003500 00 {length:X2}00 {game}";
        // The same message from "c" must have no effect, because "a" is the first of the room and
        // only its game counts.
        service.Tell("c", message);
        Assert.Single(lobby!.Members);
        service.Tell("a", message);
        Assert.Equal(2, lobby.Members.Count);
        Assert.Equal("Lobby", CurrentPanel);
        // The player reports to both other members that "b" has arrived. The notes are sorted
        // because the order of sending doesn't matter.
        Assert.Equal(["a 03003600010062", "c 03003600010062"], service.Sent.Select(static sent =>
            $"{sent.To} {Convert.ToHexString(sent.Bytes)}").Order());
    }

    [Fact]
    public void A_new_player_who_is_called_into_a_running_match_has_a_tank_that_aims()
    {
        var player = PlayerDataManager.Instance!;
        // Locks the player's tank and clears his choice, as for someone who has never picked one,
        // so that Join has to provide a tank with its upgrades.
        player.SetTankUnlocked(player.SelectedTank, pUnlock: false, "test", "", pRestore: true, pAutoSave: false);
        player.SelectedTank = "";
        LobbyManager.Instance!.Join(MatchGame.Create() with { Scene = "LanternBay", tag = 1 }, null);
        Assert.True(player.HaveUpgradeItemInTank(player.SelectedTank, GameConsts.k_INC_TurretTurnN2));
    }

    [Fact]
    public void A_player_who_joins_the_lobby_is_announced_by_name()
    {
        service.Gather(self: "a", "a", "b");
        JoinedLobby? lobby = null;
        ConnectFriend().JoinLobby(0, (joined, _) => lobby = joined);
        GameLoop.StepFor(0.3);
        // The name arrives after the player.
        lobby!.SetMyProperties(new() { ["playerName"] = "Bob" }, static (_, _) => { });
        GameLoop.StepFor(0.3);
        Assert.True(WindowsManager.ExistToast(Strings.GetValue("Geral.PlayerEnterGame", "Bob")));
        // A toast shown as soon as the player appeared would have had an empty name, so it has to
        // wait for the name.
        Assert.False(WindowsManager.ExistToast(Strings.GetValue("Geral.PlayerEnterGame", "")));
    }

    [Fact]
    public void A_room_without_a_game_ends_and_its_player_reads_that()
    {
        service.Gather(self: "b", "a", "b");
        // The content is only the lobby's number, 0, without a description of a game.
        service.Tell("a", "01003500 00");
        Assert.False(GPlayMultiplayer.HasInstance);
        Assert.True(service.HasLeft);
        Assert.True(Windows.AnyModalActive());
    }

    [Fact]
    public void A_room_that_fails_or_empties_ends_and_leaves_nothing_on_the_screen()
    {
        GPlayMultiplayer.CreateQuickGame();
        Assert.True(Windows.IsBlockPanel());
        // The failure has to end the room and also lift the block that the request laid over the
        // screen.
        service.Connect(success: false);
        Assert.Equal((false, false), (GPlayMultiplayer.HasInstance, Windows.IsBlockPanel()));

        service.Gather(self: "b", "a", "b", "c");
        // Without "c" there are still two players. When "a" goes as well, the player is alone and
        // the room ends.
        service.Lose("c");
        Assert.True(GPlayMultiplayer.HasInstance);
        service.Lose("a");
        Assert.False(GPlayMultiplayer.HasInstance);
    }

    [Fact]
    public void A_second_request_shows_the_room_that_is_filling_and_packets_have_a_limit()
    {
        GPlayMultiplayer.CreateQuickGame();
        service.Fill(40);
        var room = GPlayMultiplayer.Instance;
        GPlayMultiplayer.CreateQuickGame();
        // The second request shows the same room once more instead of starting another.
        Assert.Equal((room, 2), (GPlayMultiplayer.Instance, service.Shown));

        // The message's length, its number and the length of its text take six bytes of the packet.
        Assert.True(GPlayMultiplayer.SendToAll(55, new StringMessage(new string('a', 1168 - 6)), reliable: true));
        // One more letter makes a packet of 1169 bytes. It is refused as a whole, so Sent holds
        // only the first packet.
        Assert.False(GPlayMultiplayer.SendToAll(55, new StringMessage(new string('a', 1168 - 5)), reliable: true));
        Assert.Equal(1168, Assert.Single(service.Sent).Bytes.Length);
    }

    [Fact]
    public void The_game_looks_for_invitations_three_times_and_the_player_answers_each_once()
    {
        new SceneObject("Invitations").Add<InviteCheck>().CheckInvitation();
        var start = Clock.GameTime;
        GameLoop.StepFor(100);
        // The first look comes after 7 seconds and the others 30 seconds apart. The 100 seconds
        // would leave time for a fourth at 97, so the list also proves that the game stops after
        // three.
        Assert.Equal([7, 37, 67], service.Asked.Select(time => (int)(time - start)));

        Invite("first", "Ann");
        // The second button of the question declines the invitation, and the first one accepts it.
        Click("Second");
        GameLoop.StepFor(1);
        Assert.Equal(["declined first"], service.Answers);
        Assert.False(Windows.AnyModalActive());
        Assert.False(IsOffered());
        Invite("second", null);
        Click("First");
        Assert.Equal("accepted second", service.Answers[^1]);
        Windows.CloseBlockMessage();
        Assert.False(IsOffered());
        // An invitation doesn't interrupt a battle, but afterwards the menu for online games has a button for it.
        Windows.ShowSplashInProgress();
        Invite("third", "Ann");
        Assert.False(Windows.AnyModalActive());
        Windows.ExitGameScene(null);
        // The count is still that of the first two invitations: neither the battle nor its end has
        // answered the third.
        Assert.Equal(2, service.Answers.Count);
        Assert.False(Windows.AnyModalActive());
        Windows.ChangeTo(Windows.m_PlayNetworkPanel, saveHistory: true);
        Click("Invitation");
        Assert.Equal("inbox", service.Answers[^1]);
        // The player has answered all invitations in the platform's own list.
        GameLoop.ReportFocus(true);
        GameLoop.StepFor(0.6);
        // FindShown throws when no such button is visible, so the exception shows that the button
        // has gone.
        Assert.Throws<InvalidOperationException>(() => FindShown("Invitation"));
        // With shouldAutoAccept, the game accepts at once without a question, even if it isn't
        // known who sent the invitation.
        InvitationManager.Instance.OnInvitationReceived(new RoomInvitation("fourth", null), shouldAutoAccept: true);
        GameLoop.StepFor(0.5);
        Assert.Equal("accepted fourth", service.Answers[^1]);
        Assert.False(IsOffered());

        // The menu for online games has a button for an invitation that waits for an answer.
        bool IsOffered()
        {
            // Starts and ends on the main panel, so that a check depends neither on the panel
            // shown before nor on an earlier check.
            Windows.BackToMainPanel();
            Windows.ChangeTo(Windows.m_PlayNetworkPanel, saveHistory: true);
            GameLoop.StepFor(0.6);
            var isOffered = Windows.currentPanel!.Object.GetAllInTree<UIInviteClick>().Single().m_bb_invitation.Object.Active;
            Windows.BackToMainPanel();
            GameLoop.StepFor(0.5);
            return isOffered;
        }

        static void Invite(string id, string? from)
        {
            InvitationManager.Instance.OnInvitationReceived(
                new RoomInvitation(id, new RoomMember("x", from)), shouldAutoAccept: false);
            GameLoop.StepFor(0.5);
        }
    }

    [Fact]
    public void Friends_are_invited_to_the_chosen_mode_and_only_over_the_internet()
    {
        Windows.ChangeTo(Windows.m_PlayPanel1, saveHistory: true);
        Click("NextMode");
        GameLoop.StepFor(0.5);
        Click("Invite");
        Windows.CloseBlockMessage();
        Click("Back");
        Windows.ChangeTo(Windows.m_PlayNetworkNewRoomPanel, saveHistory: true);
        Click("Invite");
        // The mode is 1 on the first panel, where "NextMode" was clicked once, and 0 on the panel
        // for new rooms. The highest number of opponents differs between the panels too.
        Assert.Equal(["invites 1 to 8 to mode 1", "invites 1 to 11 to mode 0"], service.Answers);
        Windows.CloseBlockMessage();
        Click("LocalNetwork");
        Assert.Throws<InvalidOperationException>(() => FindShown("Invite"));
    }

    /// <summary>Connects another player to the same master server.</summary>
    private static SvmLobbiesClient ConnectFriend()
    {
        // The friend needs a connection and a login of his own, so that the master takes him for
        // another player. The steps of the game loop let the login finish before the client is
        // used.
        var friend = new MemoryClientSocket();
        friend.Connect("127.0.0.1", Svm.Connection.ConnectionPort);
        new SvmAuthClient(friend).LogInAsGuest(static (_, _) => { });
        GameLoop.StepFor(0.2);
        return new SvmLobbiesClient(friend);
    }

    /// <summary>An online-games service that the tests control.</summary>
    private sealed class Service : GamesRooms
    {
        /// <summary>
        /// Set when the game calls QuickGame. Fill, Connect, Lose and Tell need it, so a test has
        /// to request a room before it uses them.
        /// </summary>
        private IRoomListener? listener;
        private RoomMember[] members = [];
        private string self = "";

        public List<(string? To, byte[] Bytes)> Sent { get; } = [];

        public List<string> Answers { get; } = [];

        /// <summary>The times at which the game looked for invitations.</summary>
        public List<double> Asked { get; } = [];

        public bool HasLeft { get; private set; }

        /// <summary>How often the room was shown while it filled.</summary>
        public int Shown { get; private set; }

        public override IReadOnlyList<RoomMember> Members => members;

        public override RoomMember? Self => Array.Find(members, member => member.Id == self);

        public void Gather(string self, params string[] all)
        {
            // The request comes first because it provides the listener. The members are in place
            // before Connect, so that the game finds them when it hears that the room is ready.
            GPlayMultiplayer.CreateQuickGame();
            this.self = self;
            members = [.. all.Select(static id => new RoomMember(id, id))];
            Fill(100);
            Connect(success: true);
        }

        public void Fill(float percent) => listener!.OnSetupProgress(percent);

        public void Connect(bool success)
        {
            listener!.OnConnected(success);
            GameLoop.StepFor(1);
        }

        public void Lose(string id)
        {
            // Removes the member before the listener hears of it, so that Members is already up to
            // date when the game looks.
            members = [.. members.Where(member => member.Id != id)];
            listener!.OnPeersDisconnected([id]);
        }

        public void Tell(string from, string bytes)
        {
            // The spaces in the text only separate its fields for the reader and have to go before
            // it is converted.
            listener!.OnMessage(true, from, Convert.FromHexString(bytes.Replace(" ", "")));
            GameLoop.StepFor(0.5);
        }

        public override void QuickGame(int minOpponents, int maxOpponents, uint variant, ulong mask, IRoomListener listener) =>
            this.listener = listener;

        /// <summary>
        /// Only notes the request and doesn't keep the listener, so no room comes of it.
        /// </summary>
        public override void InviteByScreen(int minOpponents, int maxOpponents, uint variant, IRoomListener listener) =>
            Answers.Add($"invites {minOpponents} to {maxOpponents} to mode {variant}");

        public override void AcceptFromInbox(IRoomListener listener) => Answers.Add("inbox");

        public override void Accept(string invitationId, IRoomListener listener) => Answers.Add("accepted " + invitationId);

        public override void Decline(string invitationId) => Answers.Add("declined " + invitationId);

        public override void GetInvitations(Action<IReadOnlyList<RoomInvitation>> done)
        {
            Asked.Add(Clock.GameTime);
            // Answers at once that there are no invitations, so tests bring them in through
            // InvitationManager instead.
            done([]);
        }

        public override void ShowWaitingRoom() => Shown++;

        public override void Leave() => HasLeft = true;

        public override void Send(bool reliable, string? memberId, byte[] message) => Sent.Add((memberId, message));
    }
}
