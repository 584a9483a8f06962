/*
 * Lets several players in one process find each other through a master server's meetings, by quick
 * game or by invitation, and checks who ends up together and what each is told. Each Guest opens
 * its own link, signs up and enters meetings through MeetingRooms, which reports back to it as a
 * listener. The Guest only records these reports, and the tests spin the game loop until the
 * records show what they wait for. The memory sockets and arguments set in the constructor have to
 * be there before the first Guest connects.
 */
using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Core.Messages;
using Ironvale.MasterServer.Core.Servers;
using Ironvale.MasterServer.Tests.Network;
using Ironvale.Online.GamesRooms;
using Ironvale.Players;
using Ironvale.Players.Meetings;

namespace Ironvale.Tests.Players;

/// <summary>Players who meet on a master server before a game.</summary>
public sealed class MeetingTests : GameTest
{
    private readonly string folder = Directory.CreateTempSubdirectory("meetings").FullName;
    private readonly MasterServerBehaviour master;

    public MeetingTests()
    {
        MemoryServerSocket.Forget();
        BackgroundWork.Workers = new AtOnce();
        Svm.Advanced.ClientSocketFactory = static () => new MemoryClientSocket();
        Svm.Advanced.ServerSocketFactory = static () => new MemoryServerSocket();
        Svm.Args = new SvmArgs(["ironvale", "-svmMasterIp", "127.0.0.1", "-svmMasterPort", "5000"]);
        master = new SceneObject("Master").Add<MasterServerBehaviour>();
        new SceneObject("Players", master.Object).Add(new PlayersModule { FilePath = Path.Combine(folder, "master.db") });
        new SceneObject("Meetings", master.Object).Add<MeetingsModule>();
        master.StartServer();
    }

    public override void Dispose()
    {
        GameLoop.Begin();
        Svm.Args = new SvmArgs();
        Directory.Delete(folder, recursive: true);
        base.Dispose();
    }

    [Fact]
    public void Players_who_want_a_quick_game_at_the_same_time_meet_and_can_talk()
    {
        // The constructor of Guest returns only after its sign-up has succeeded, so the players
        // come to the server in this order.
        Guest[] four = [new("Anna"), new("Ben"), new("Carl"), new("Dora")];
        var late = new Guest("Eve");
        // One to three opponents are wanted, so a meeting is full with four players. Eve comes
        // fifth and is left over.
        foreach (var guest in (Guest[])[.. four, late])
            guest.Rooms.QuickGame(1, 3, variant: 0, mask: 0, guest);
        SpinUntil(() => four.All(static guest => guest.IsConnected == true));
        // Every player must see the same members in the same order, the order in which they asked.
        Assert.All(four, guest => Assert.Equal(
            four.Select(static one => one.Name), guest.Rooms.Members.Select(static member => member.Name)));
        Assert.Equal(4, four.Select(static guest => guest.Rooms.Self!.Id).Distinct().Count());

        four[0].Rooms.Send(reliable: true, null, [1, 2]);
        four[1].Rooms.Send(reliable: true, four[0].Rooms.Self!.Id, [3]);
        // Anna's message without a receiver reaches the three others, and Ben's reaches only Anna:
        // four in all. Waiting for the sum lets the asserts below also catch a message that went
        // to the wrong player.
        SpinUntil(() => four.Sum(static guest => guest.Heard.Count) == 4);
        Assert.Equal([(four[1].Rooms.Self!.Id, "03")], four[0].Heard);
        Assert.All(four[1..], guest => Assert.Equal([(four[0].Rooms.Self!.Id, "0102")], guest.Heard));

        four[3].Rooms.Leave();
        SpinUntil(() => four[0].Gone.Count == 1);
        Assert.Equal(3, four[0].Rooms.Members.Count);
        // Null, not false: Eve's search has neither succeeded nor failed, she is still waiting.
        Assert.Null(late.IsConnected);
    }

    [Fact]
    public void A_player_whose_connection_ends_is_met_by_nobody()
    {
        var ben = new Guest("Ben");
        // Ben's connection has to be picked before Anna arrives, because Single allows only one.
        var connection = master.ConnectedPeers.Values.Single();
        var anna = new Guest("Anna");
        foreach (var guest in (Guest[])[ben, anna])
            guest.Rooms.QuickGame(1, 3, variant: 0, mask: 0, guest);
        // Both must be in the meeting before the connection is cut. Otherwise the test wouldn't
        // show that Ben is taken out of it.
        SpinUntil(() => anna.Rooms.Meeting.Members.Count == 2);
        connection.Disconnect("");
        // Longer than a meeting waits for more players.
        GameLoop.StepFor(10);
        // Anna is alone again and lacks the one opponent she needs, so she must not be told that a
        // game begins.
        Assert.Equal(["Anna"], anna.Rooms.Meeting.Members.Select(static member => member.Name));
        Assert.Null(anna.IsConnected);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void An_invited_player_is_asked_and_answers(bool accepts)
    {
        var anna = new Guest("Anna");
        var ben = new Guest("Ben");
        // The small letter is deliberate: a player is found whatever the case of the name.
        anna.Invite("ben");
        SpinUntil(() => ben.Invitations().Count > 0);
        var invitation = Assert.Single(ben.Invitations());
        Assert.Equal("Anna", invitation.From!.Name);
        // Nobody answers for somebody else.
        new Guest("Eve").Rooms.Decline(invitation.Id);
        if (accepts)
            ben.Rooms.Accept(invitation.Id, ben);
        else
            ben.Rooms.Decline(invitation.Id);
        // Either answer ends Anna's wait: OnConnected tells her true if Ben accepts, false if he
        // declines.
        SpinUntil(() => anna.IsConnected is not null);
        Assert.Equal(accepts, anna.IsConnected);
        Assert.Empty(ben.Invitations());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_player_who_declined_or_was_left_waiting_is_asked_again_only_once(bool declines)
    {
        var eve = new Guest("Eve");
        var ben = new Guest("Ben");
        // Two invitations in a row come to nothing, by Ben's refusal or by Eve's leaving. Each
        // round ends only when Ben's list and Eve's meeting are empty, so the next one starts
        // afresh.
        for (var i = 0; i < 2; i++)
        {
            eve.Invite("Ben");
            SpinUntil(() => ben.Invitations().Count > 0);
            if (declines)
                ben.Rooms.Decline(ben.Invitations()[0].Id);
            else
                eve.Rooms.Leave();
            SpinUntil(() => ben.Invitations().Count == 0 && eve.Rooms.Meeting.Members.Count == 0);
        }
        // The third invitation is refused. Eve is told so, but Ben sees nothing of it.
        eve.Invite("Ben");
        SpinUntil(() => eve.Refusals.Count == 1);
        Assert.Empty(ben.Invitations());
        Assert.Contains(Complaints, static text => text.Contains("Eve") && text.Contains("invites others too often"));
        // The limit holds for Eve alone: Anna's invitation still reaches Ben. After 61 seconds of
        // game time Eve's does too, which makes two.
        new Guest("Anna").Invite("Ben");
        SpinUntil(() => ben.Invitations().Count == 1);
        GameLoop.Step(61);
        eve.Invite("Ben");
        SpinUntil(() => ben.Invitations().Count == 2);
    }

    [Fact]
    public void A_player_invites_only_a_few_others_a_minute()
    {
        var eve = new Guest("Eve");
        var others = Enumerable.Range(0, 8).Select(static i => new Guest($"Guest {i}")).ToList();
        foreach (var other in others)
            eve.Invite(other.Name);
        SpinUntil(() => eve.Refusals.Count > 0);
        Assert.Equal("", Assert.Single(eve.Refusals));
        // The sixth guest, others[5], still gets an invitation, while the seventh and eighth get
        // none. Six a minute are let through.
        Assert.Equal([1, 0, 0], others[5..].Select(static other => other.Invitations().Count));
    }

    /// <summary>A player on a device of his own, who keeps in mind what the room tells.</summary>
    private sealed class Guest : IRoomListener
    {
        /// <summary>
        /// A link for each Guest, so that one process can hold many players with separate
        /// connections.
        /// </summary>
        private readonly MasterLink link = new();

        public Guest(string name)
        {
            Name = name;
            link.Open();
            SpinUntil(() => link.IsConnected);
            var signing = link.Ask(new SignInRequest(name, "password", IsNew: true));
            SpinUntil(() => signing.IsCompleted);
            Assert.Equal(SignInResult.Success, signing.Result.Result);
            Rooms = new MeetingRooms(link);
        }

        public string Name { get; }

        public MeetingRooms Rooms { get; }

        public bool? IsConnected { get; private set; }

        public List<string> Gone { get; } = [];

        public List<(string From, string Bytes)> Heard { get; } = [];

        /// <summary>The names that were unknown in each invitation that the master server refused.</summary>
        public List<string> Refusals { get; } = [];

        public void Invite(string name)
        {
            var wish = new MeetingRequestPacket { MinOpponents = 1, MaxOpponents = 3, Invited = { name } };
            // Refusals.Add is called if the server refuses the invitation. Success or failure of
            // the meeting itself comes through OnConnected.
            Rooms.Enter(this, MeetingOpCodes.Invite, wish, Refusals.Add);
        }

        public IReadOnlyList<RoomInvitation> Invitations()
        {
            // The list comes from a callback, so the loop spins until it is there. Each call
            // therefore lets some game time pass.
            IReadOnlyList<RoomInvitation>? known = null;
            Rooms.GetInvitations(invitations => known = invitations);
            SpinUntil(() => known is not null);
            return known!;
        }

        void IRoomListener.OnSetupProgress(float percent) { }

        /// <summary>
        /// Stays null until the room reports an outcome, which lets the tests tell waiting from
        /// failure.
        /// </summary>
        void IRoomListener.OnConnected(bool success) => IsConnected = success;

        void IRoomListener.OnLeft() { }

        void IRoomListener.OnMemberLeft(RoomMember member) { }

        void IRoomListener.OnPeersConnected(IReadOnlyList<string> ids) { }

        void IRoomListener.OnPeersDisconnected(IReadOnlyList<string> ids) => Gone.AddRange(ids);

        /// <summary>
        /// Kept as hex text, because arrays are compared by reference inside a tuple and the
        /// asserts need to compare the content.
        /// </summary>
        void IRoomListener.OnMessage(bool reliable, string senderId, byte[] message) =>
            Heard.Add((senderId, Convert.ToHexString(message)));
    }
}
