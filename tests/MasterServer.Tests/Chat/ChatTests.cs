/*
 * Drives a chat module on a running master through client objects and checks, as lines of text,
 * what each client is told. Enter makes a named client whose chat events go into one shared list,
 * and the Record callback adds the answers to requests to the same list. Requests and answers
 * travel only while the game loop is stepped, so a test queues calls, steps, and then compares.
 * AssertResults does this with sorted lines and empties the list; tests that compare the list
 * directly also check the order of arrival.
 */
using Ironvale.MasterServer.Modules.Chat;
using Ironvale.MasterServer.Modules.Stores;
using Ironvale.MasterServer.Tests.Network;

namespace Ironvale.MasterServer.Tests.Chat;

public class ChatTests : MasterWorld
{
    /// <summary>
    /// Kept so that tests can change settings or call the module on the server's side, without
    /// going through a client.
    /// </summary>
    private readonly ChatModule module;
    /// <summary>
    /// Answers are stored bare, as "ok" or the error text, while events start with the name of the
    /// client that heard them. That prefix tells the two apart.
    /// </summary>
    private readonly List<string> results = [];

    /// <summary>
    /// Modules, the forbidden word and the database accessor are all in place before the server
    /// starts. xUnit makes a new instance for each test, so each one begins with its own master
    /// set-up and an empty list.
    /// </summary>
    public ChatTests()
    {
        AddModule<AuthModule>();
        module = AddModule<ChatModule>();
        module.ForbiddenWordsInChNames.Add("badword");
        Svm.Server.DbAccessors.SetAccessor<IAuthDatabase>(new AuthDatabaseDummy());
        Master.StartServer();
    }

    [Fact]
    public void Members_of_a_channel_hear_each_other_and_are_told_of_joins_and_leaves()
    {
        var ann = Enter("Ann");
        var bob = Enter("Bob");
        ann.JoinChannel("Tanks", Record);
        AssertResults("ok");
        // Channel names are matched without regard to case, and the channel keeps the spelling of
        // whoever created it: Bob asks for "TANKS", yet Ann is told of "Tanks".
        bob.JoinChannel("TANKS", Record);
        AssertResults("Ann: Tanks joined by Bob", "ok");
        // A second join in another spelling must fail without a second event for Ann, which
        // AssertResults would show as an extra line.
        bob.JoinChannel("tanks", Record);
        AssertResults("Failed to join a channel");
        bob.SendToDefaultChannel("hello", Record);
        AssertResults("Ann: Bob to Tanks: hello", "Bob: Bob to Tanks: hello", "ok");
        // Bob never calls LeaveChannel; losing the connection alone has to take him out of the
        // channel and tell the others.
        bob.Connection.Disconnect();
        AssertResults("Ann: Tanks left by Bob");
    }

    [Fact]
    public void The_default_channel_follows_what_is_joined_and_left()
    {
        var ann = Enter("Ann");
        ann.SendToDefaultChannel("x", Record);
        ann.JoinChannel("one", Ignore);
        ann.JoinChannel("two", Ignore);
        // The first channel joined is the default, and joining "two" does not change that. Leaving
        // "one" therefore has to move the default on to "two", where the next message arrives.
        ann.LeaveChannel("one", Ignore);
        ann.SendToDefaultChannel("x", Record);
        ann.SendChannelMessage("one", "x", Record);
        // Ann never joined "three": setting a default channel also joins it, which is why it
        // appears in the list of her channels at the end.
        ann.SetDefaultChannel("three", Ignore);
        ann.SendToDefaultChannel("x", Record);
        ann.GetMyChannels((names, _) => results.Add(string.Join(",", names.Order())));
        GameLoop.StepFor(0.1);
        // Compared unsorted, so this also fixes that a sender gets her own message before the "ok"
        // for sending it.
        Assert.Equal(
            [
                "No channel is set to be your local channel",
                "Ann: Ann to two: x",
                "ok",
                "You're not in the 'one' channel",
                "Ann: Ann to three: x",
                "ok",
                "three,two",
            ],
            results);
    }

    [Fact]
    public void Private_messages_reach_one_player_under_the_senders_true_name()
    {
        var ann = Enter("Ann");
        Enter("Bob");
        // The packet claims to come from "Admin", but Bob must see "Ann", because the server puts
        // in the name it knows for the connection. The receiver is found without regard to case
        // and stays spelled as it was typed.
        ann.SendMessage(
            new ChatMessagePacket { Type = ChatMessageType.PrivateMessage, Receiver = "BOB", Sender = "Admin", Message = "hi" },
            Record);
        AssertResults("Bob: Ann to BOB: hi", "ok");
        ann.SendPrivateMessage("Carl", "hi", Record);
        AssertResults("User 'Carl' is not online");
        ann.SendPrivateMessage("Bob", new string('!', 1001), Record);
        AssertResults("The message is too long");
        // The cast makes a message type of 9, which the server has to answer with an error instead
        // of passing the message on.
        ann.SendMessage(new ChatMessagePacket { Type = (ChatMessageType)9 }, Record);
        AssertResults("Invalid message");
    }

    [Fact]
    public void The_name_of_a_registered_player_can_not_be_picked_while_that_player_is_away()
    {
        var bob = new AccountDataDummy { Username = "Bob" };
        // The account goes straight into the database and nobody logs in with it, so the refusal
        // below can only come from a look at the stored accounts, not from the users who are
        // online.
        Svm.Server.DbAccessors.GetAccessor<IAuthDatabase>()!.InsertNewAccount(bob, () => { });
        var stranger = Connect();
        Assert.Equal(
            "Failed: There's already a user who has the same username",
            Ask(stranger, SvmOpCodes.PickUsername, "BOB").ToString());
        // A refused name does not spoil the connection: the same client may try again with another
        // one.
        Assert.Equal(ResponseStatus.Success, Ask(stranger, SvmOpCodes.PickUsername, "Carl").Status);
    }

    [Fact]
    public void A_player_neither_throws_a_namesake_out_of_a_channel_nor_writes_there()
    {
        var first = Enter("Bob");
        first.JoinChannel("one", Ignore);
        // The account is added only after the first client has picked "Bob", since the name of a
        // registered player could not be picked any more. The login by token then gives a second
        // connection the same name.
        Svm.Server.DbAccessors.GetAccessor<IAuthDatabase>()!.InsertNewAccount(
            new AccountDataDummy { Username = "Bob", Token = "secret" }, () => { });
        var second = new SvmChatClient(Connect());
        new SvmAuthClient(second.Connection).LogIn(new() { ["token"] = "secret" }, (_, _) => { });
        GameLoop.StepFor(0.1);
        second.LeaveChannel("one", Record);
        second.SetDefaultChannel("one", Record);
        second.SendToDefaultChannel("it's me", Record);
        first.SendToDefaultChannel("it's Bob", Record);
        // The two "ok" belong to the second client's LeaveChannel, which succeeds without being in
        // the channel, and to the first client's message. That this message still arrives shows
        // that the namesake's leaving did not remove the first Bob.
        AssertResults(
            "Bob: Bob to one: it's Bob", "Failed to join a channel", "No channel is set to be your local channel", "ok", "ok");
    }

    /// <summary>
    /// The cases sit on both sides of the limits: 1 character is too short and 2 are enough, 25 are
    /// allowed and 26 are too many. "my BadWord" shows that a forbidden word is found inside a
    /// longer name and in any case.
    /// </summary>
    [Theory]
    [InlineData("x", "This channel is forbidden")]
    [InlineData("xx", "ok")]
    [InlineData("1234567890123456789012345", "ok")]
    [InlineData("12345678901234567890123456", "This channel is forbidden")]
    [InlineData("my BadWord", "This channel is forbidden")]
    public void New_channels_have_decent_names(string name, string result)
    {
        Enter("Ann").JoinChannel(name, Record);
        GameLoop.StepFor(0.1);
        Assert.Equal([result], results);
    }

    [Fact]
    public void Chatting_needs_a_name_and_no_name_is_taken_twice()
    {
        var stranger = new SvmChatClient(Connect());
        stranger.JoinChannel("one", Record);
        stranger.PickUsername("two words", Record);
        GameLoop.StepFor(0.1);
        Enter("Ann");
        stranger.PickUsername("ANN", Record);
        stranger.PickUsername("Carl", Record);
        stranger.PickUsername("Dora", Record);
        // Logging in replaces the picked name: the refusal of "Dora" before it still names Carl,
        // the one after it names Guest-0. The step that follows lets the login finish before the
        // name is asked for again.
        new SvmAuthClient(stranger.Connection).LogInAsGuest((_, _) => { });
        GameLoop.StepFor(0.1);
        stranger.PickUsername("Dora", Record);
        GameLoop.StepFor(0.1);
        Assert.Equal(
            [
                "Chat cannot identify you",
                "Username cannot contain whitespaces",
                "There's already a user who has the same username",
                "ok",
                "You're already identified as: Carl",
                "You're already identified as: Guest-0",
            ],
            results);
    }

    [Fact]
    public void A_name_is_free_again_when_its_user_has_gone()
    {
        var ann = Enter("Ann");
        ann.JoinChannel("one", Ignore);
        ann.LeaveChannel("one", Ignore);
        // Leaving the only channel must also clear the default, or this message would go to a
        // channel that Ann has left.
        ann.SendToDefaultChannel("x", Record);
        AssertResults("No channel is set to be your local channel");
        ann.Connection.Disconnect();
        GameLoop.StepFor(0.1);
        new SvmChatClient(Connect()).PickUsername("Ann", Record);
        AssertResults("ok");
    }

    [Fact]
    public void A_renamed_user_stays_in_the_channels_and_the_old_name_is_free()
    {
        var ann = Enter("Ann");
        ann.JoinChannel("one", Ignore);
        ann.JoinChannel("two", Ignore);
        ann.SendToDefaultChannel("x", Record);
        AssertResults("Ann: Ann to one: x", "ok");
        // Single works because Ann is the only one connected here; the stranger connects later.
        module.ChangeUsername(Master.ConnectedPeers.Values.Single(), "Anna");
        ann.SendToDefaultChannel("x", Record);
        ann.GetMyChannels((names, _) => results.Add(string.Join(",", names.Order())));
        new SvmChatClient(Connect()).PickUsername("Ann", Record);
        // The leading "Ann" is the label that Enter gave the client and does not follow the
        // renaming; the sender after it does. One "ok" is for the message, the other for the
        // stranger who picks the old name.
        AssertResults("Ann: Anna to one: x", "ok", "ok", "one,two");
    }

    [Fact]
    public void A_user_who_logs_in_gives_up_the_name_that_was_picked_before()
    {
        var ann = Enter("Ann");
        var bob = Enter("Bob");
        ann.JoinChannel("one", Ignore);
        bob.JoinChannel("one", Ignore);
        GameLoop.StepFor(0.1);
        // Drops the line that told Ann of Bob's joining, so that only the effects of the login are
        // compared.
        results.Clear();
        // The login gives Bob a new name, and he leaves the channel under the old one instead of
        // being renamed in it, unlike with ChangeUsername.
        new SvmAuthClient(bob.Connection).LogInAsGuest((_, _) => { });
        AssertResults("Ann: one left by Bob");
        new SvmChatClient(Connect()).PickUsername("Bob", Record);
        AssertResults("ok");
    }

    [Fact]
    public void A_master_can_forbid_to_pick_names()
    {
        module.AllowUsernamePicking = false;
        new SvmChatClient(Connect()).PickUsername("Ann", Record);
        AssertResults("Username picking is disabled");
    }

    [Fact]
    public void A_client_that_changes_its_connection_hears_messages_there()
    {
        var ann = Enter("Ann");
        // The client object keeps its event handlers while the connection under it changes. The
        // new connection has no name yet, so one is picked again, and the message to "Anna" must
        // reach the handlers attached in Enter.
        ann.ChangeConnection(Connect());
        ann.PickUsername("Anna", Ignore);
        GameLoop.StepFor(0.1);
        Enter("Bob").SendPrivateMessage("Anna", "hi", Record);
        AssertResults("Ann: Bob to Anna: hi", "ok");
    }

    [Fact]
    public void Asking_about_many_channels_does_not_fill_the_memory()
    {
        var used = module.GetOrCreateChannel("used")!;
        // A user in the channel is what sets it apart from the 20,000 empty ones below, and what
        // must keep it from being discarded.
        used.AddUser(new ChatUserExtension(Connect().Peer, "Ann"));
        for (var i = 0; i < 20_000; i++)
            module.GetOrCreateChannel($"channel {i}");
        Assert.Same(used, module.GetOrCreateChannel("USED"));
        // A channel keeps its first spelling, so a kept "channel 5" would be returned under that
        // name. Another name proves that the empty channel was dropped and made anew.
        Assert.NotEqual("channel 5", module.GetOrCreateChannel("CHANNEL 5")!.Name);
    }

    [Fact]
    public void A_user_joins_a_limited_number_of_channels()
    {
        var ann = Enter("Ann");
        for (var i = 0; i < 100; i++)
            ann.JoinChannel($"channel {i}", Ignore);
        // After a hundred channels the next one is refused, by JoinChannel and equally by
        // SetDefaultChannel, which would have to join it. Choosing a channel that Ann is already
        // in still works.
        ann.JoinChannel("one more", Record);
        ann.SetDefaultChannel("one more", Record);
        ann.SetDefaultChannel("channel 5", Record);
        AssertResults("Failed to join a channel", "Failed to join a channel", "ok");
    }

    /// <summary>
    /// Checks the answers and events since the last call. They are sorted first, so the expected ones must be in alphabetical
    /// order.
    /// </summary>
    private void AssertResults(params string[] expected)
    {
        GameLoop.StepFor(0.1);
        // Ordinal order puts capitals before small letters, so "Bob: ..." and "No channel ..."
        // come before "ok" in the expected lines.
        Assert.Equal(expected, results.Order(StringComparer.Ordinal));
        results.Clear();
    }

    /// <summary>
    /// Connects a client, listens to its events and picks its name. The step makes sure that the
    /// server has handled the name before the client is returned. The answer is ignored, so a
    /// refused name shows only in what the test does next.
    /// </summary>
    private SvmChatClient Enter(string name)
    {
        var chat = new SvmChatClient(Connect());
        chat.MessageReceived += packet => results.Add($"{name}: {packet.Sender} to {packet.Receiver}: {packet.Message}");
        chat.UserJoinedChannel += (channel, user) => results.Add($"{name}: {channel} joined by {user}");
        chat.UserLeftChannel += (channel, user) => results.Add($"{name}: {channel} left by {user}");
        chat.PickUsername(name, Ignore);
        GameLoop.StepFor(0.1);
        return chat;
    }

    /// <summary>
    /// For requests that only prepare a test; a failure here leaves no line in the results.
    /// </summary>
    private static void Ignore(bool isSuccessful, string? error)
    {
    }

    private void Record(bool isSuccessful, string? error) => results.Add(isSuccessful ? "ok" : error!);
}
