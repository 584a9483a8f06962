/*
 * Tests logins, registrations and account codes by running AuthModule in a master server and
 * talking to it through SvmAuthClient over sockets in memory. The constructor puts a Store behind
 * the module and a mailer that keeps the last code, so tests can prepare accounts and read what a
 * player would get by mail. Requests are answered while the game loop is stepped. The Record
 * callbacks then append "ok", a user name or an error to the shared list of results, so most tests
 * compare one list that shows outcomes and their order. Patient replaces the background workers
 * where a test must stop a login halfway.
 */
using Ironvale.MasterServer.Modules.Stores;
using Ironvale.MasterServer.Tests.Network;

namespace Ironvale.MasterServer.Tests.Accounts;

public class AuthTests : MasterWorld
{
    private readonly AuthModule auth;
    private readonly Store store = new();
    private readonly Letters letters;
    private readonly List<string> results = [];

    public AuthTests()
    {
        auth = AddModule<AuthModule>();
        letters = new SceneObject("mailer").Add<Letters>();
        // The store is registered before the server starts, so that it is in place for the first
        // request.
        Svm.Server.DbAccessors.SetAccessor<IAuthDatabase>(store);
        Master.StartServer();
    }

    [Fact]
    public void A_stranger_who_creates_accounts_without_end_needs_only_so_much_memory()
    {
        var store = new AuthDatabaseDummy();
        // The loop runs one time more than Most, so the last insertion exceeds the limit by one.
        // The oldest account, "0", has to make room, while "1" and the newest stay.
        for (var i = 0; i <= AuthDatabaseDummy.Most; i++)
        {
            var account = store.CreateAccountObject();
            account.Username = account.Email = $"{i}";
            store.InsertNewAccount(account, static () => { });
        }
        var found = new List<bool>();
        foreach (var name in (string[])["0", "1", $"{AuthDatabaseDummy.Most}"])
            store.GetAccount(name, account => found.Add(account is not null));
        Assert.Equal([false, true, true], found);
    }

    [Fact]
    public void Guests_get_numbered_names_and_keep_the_properties_they_came_with()
    {
        var properties = new Dictionary<string, string> { ["userID"] = "7" };
        auth.LoggedIn += user => results.Add($"master: {user.Username}");
        // The three logins share one dictionary, and the client adds the key "guest" to it, as the
        // assertion below shows. A second login must therefore cope with the key being there, and
        // the master must not list it among the user's properties.
        for (var i = 0; i < 3; i++)
            Client()
                .LogInAsGuest(
                    (info, error) => results.Add($"{info!.Username} {info.IsGuest} {info.Properties.ToReadableString()}"),
                    properties);
        GameLoop.StepFor(0.2);
        Assert.Equal(
            ["master: Guest-0", "master: Guest-1", "master: Guest-2",
                "Guest-0 True [userID : 7]", "Guest-1 True [userID : 7]", "Guest-2 True [userID : 7]"],
            results);
        Assert.Equal("", properties["guest"]);
        Assert.NotNull(auth.GetLoggedInUser("GUEST-1"));
        // GetLoggedInUser ignores case, but IsUserLoggedIn finds only the lower-case form of the
        // name, so its callers have to convert the name first.
        Assert.Equal((false, true), (auth.IsUserLoggedIn("Guest-1"), auth.IsUserLoggedIn("guest-1")));
    }

    [Fact]
    public void A_login_lasts_as_long_as_its_connection()
    {
        var first = Connect();
        var second = Connect();
        Client(first).LogInAsGuest(Record);
        Client(second).LogInAsGuest(Record);
        GameLoop.StepFor(0.2);
        // This is a new client object on the old connection. The login belongs to the connection,
        // so it is refused all the same.
        Client(first).LogInAsGuest(Record);
        GameLoop.StepFor(0.2);
        Assert.Equal(["Guest-0", "Guest-1", "Already logged in"], results);
        Assert.Equal(2, Ask(first, SvmOpCodes.GetLoggedInCount).Number);
        second.Disconnect();
        GameLoop.Step();
        Assert.Equal(1, Ask(first, SvmOpCodes.GetLoggedInCount).Number);
    }

    [Fact]
    public void Credentials_need_a_key_and_a_kind_of_login()
    {
        var client = Connect();
        Assert.Equal("Unauthorized: Insecure request", Ask(client, SvmOpCodes.LogIn, new byte[40]).ToString());
        Assert.Equal("Unauthorized: Insecure request", Ask(client, SvmOpCodes.PasswordChange, new byte[40]).ToString());
        // Empty credentials name no kind of login and are refused, but by now the connection has a
        // key. The same 40 bytes therefore pass the key check below and fail only later, with
        // another error.
        Client(client).LogIn([], Record);
        GameLoop.StepFor(0.2);
        Assert.Equal(["Invalid request"], results);
        Assert.Equal("Error: Internal Server Error", Ask(client, SvmOpCodes.LogIn, new byte[40]).ToString());
    }

    [Theory]
    [InlineData("Ab", "a@b.c", "Invalid usernanme length")]
    [InlineData("a b c", "a@b.c", "Invalid Username")]
    [InlineData("abcdefghijklm", "a@b.c", "Invalid usernanme length")]
    [InlineData("xADMINx", "a@b.c", "Forbidden word used in username")]
    [InlineData("fine", "a@b", "Invalid Email")]
    [InlineData("Taken", "a@b.c", "Username or E-mail is already registered")]
    [InlineData("TAKEN", "a@b.c", "Username or E-mail is already registered")]
    [InlineData("fine", "TAKEN@b.c", "Username or E-mail is already registered")]
    [InlineData("fine", "a@b.c", null)]
    [InlineData("abcdefghijkl", "a@b.c", null)]
    public void A_registration_is_checked(string username, string email, string? error)
    {
        auth.Config.ForbiddenWordsInUsernames.Add("admin");
        Register("Taken", "taken@b.c");
        Register(username, email);
        Assert.Equal(["ok", error ?? "ok"], results);
    }

    [Fact]
    public void A_second_login_to_an_account_ends_the_first_and_has_to_be_repeated()
    {
        Register("Bob", "bob@b.c");
        // The token is put into the store directly, so that the second player can reach the same
        // account by another kind of login than the first.
        store.InsertToken(store.Find("Bob"), "token", () => { });
        Client().LogIn("Bob", "secret", Record);
        GameLoop.StepFor(0.2);
        var second = Client();
        second.LogIn(new Dictionary<string, string> { ["token"] = "token" }, Record);
        GameLoop.StepFor(0.2);
        // The refused attempt has ended the first login, so the same client succeeds when it
        // simply tries again.
        second.LogIn("Bob", "secret", Record);
        GameLoop.StepFor(0.2);
        Assert.Equal(["ok", "Bob", "This account is already logged in", "Bob"], results);
    }

    [Fact]
    public void A_module_that_fails_does_not_undo_a_login()
    {
        // The failing handler is added first on purpose. A plain event call would stop at its
        // exception and never reach the second handler, nor the answer to the client.
        auth.LoggedIn += _ => throw new InvalidOperationException("profile lost");
        auth.LoggedIn += user => results.Add($"welcome {user.Username}");
        Client().LogInAsGuest(Record);
        GameLoop.StepFor(0.2);
        Assert.Equal(["welcome Guest-0", "Guest-0"], results);
        Assert.Contains(Complaints, text => text.Contains("profile lost"));
    }

    [Fact]
    public void Wrong_and_empty_credentials_are_refused()
    {
        Register("Bob", "bob@b.c");
        // Password and user name are both compared with regard to case here, unlike the name in a
        // registration. An unknown name and a wrong password give the same answer.
        Client().LogIn("Bob", "Secret", Record);
        Client().LogIn("bob", "secret", Record);
        Client().LogIn(new Dictionary<string, string> { ["token"] = "" }, Record);
        GameLoop.StepFor(0.2);
        // Guest logins are switched off only after the three attempts above have been answered.
        auth.EnableGuestLogin = false;
        Client().LogInAsGuest(Record);
        GameLoop.StepFor(0.2);
        Assert.Equal(["ok", "Invalid Credentials", "Invalid Credentials", "Invalid Credentials", "Invalid request"], results);
    }

    [Fact]
    public void A_player_registers_after_a_refused_login_and_only_once()
    {
        var data = new Dictionary<string, string> { ["username"] = "Bob", ["email"] = "bob@b.c", ["password"] = "secret" };
        var socket = Connect();
        var client = Client(socket);
        client.LogIn("Bob", "secret", Record);
        GameLoop.StepFor(0.2);
        client.Register(data, Record);
        GameLoop.StepFor(0.2);
        // The flag is set on the stored account before the login, because the client gets its
        // account info with the answer to the login.
        store.Find("Bob").IsAdmin = true;
        client.LogIn("Bob", "secret", Record);
        GameLoop.StepFor(0.2);
        // Name and address are new, so the refusal can't be about a duplicate: it comes from the
        // connection being logged in already.
        data["username"] = "Ann";
        data["email"] = "ann@b.c";
        Client(socket).Register(data, Record);
        GameLoop.StepFor(0.2);
        Assert.Equal(["Invalid Credentials", "ok", "Bob", "Invalid registration request"], results);
        Assert.Equal((true, false), (client.AccountInfo!.IsAdmin, client.AccountInfo.IsGuest));
    }

    [Fact]
    public void A_player_who_logs_out_is_logged_in_no_more()
    {
        Register("Bob", "bob@b.c");
        var client = Client();
        client.LogIn("Bob", "secret", Record);
        GameLoop.StepFor(0.2);
        // Client and master both have to forget the login, so the assertion looks at each side.
        client.LogOut();
        GameLoop.StepFor(0.2);
        Assert.Equal((false, null, null), (client.IsLoggedIn, client.AccountInfo, auth.GetLoggedInUser("Bob")));
    }

    [Fact]
    public void A_player_whose_connection_was_lost_logs_in_with_the_password_again()
    {
        Register("Bob", "bob@b.c");
        var socket = Connect();
        Client(socket).LogIn("Bob", "secret", Record);
        GameLoop.StepFor(0.2);
        socket.Disconnect();
        GameLoop.StepFor(0.2);
        socket.Reconnect();
        // The account isn't reported as logged in already, because the master dropped the old
        // login when the connection was lost.
        Client(socket).LogIn("Bob", "secret", Record);
        GameLoop.StepFor(0.2);
        Assert.Equal(["ok", "Bob", "Bob"], results);
    }

    /// <summary>The master has noticed that the connection is lost before it goes on with the login.</summary>
    [Theory]
    [InlineData("guest", "")]
    [InlineData("token", "token")]
    [InlineData("username", "Bob")]
    public void A_player_who_is_gone_at_any_moment_of_a_login_is_not_logged_in(string key, string value)
    {
        Register("Bob", "bob@b.c");
        store.InsertToken(store.Find("Bob"), "token", static () => { });
        var workers = new Patient();
        BackgroundWork.Workers = workers;
        var works = 0;
        // Each round lets one more piece of background work run before the connection is cut,
        // starting with none, until a round gets as far as a finished login. Every possible gap
        // between two pieces is thus tried once.
        for (var isLoggedIn = false; !isLoggedIn; works++)
        {
            var socket = Connect();
            Client(socket).LogIn(new Dictionary<string, string> { [key] = value, ["password"] = "secret" }, Record);
            GameLoop.StepFor(0.2);
            for (var i = 0; i < works; i++)
            {
                workers.WorkOnce();
                GameLoop.StepFor(0.2);
            }
            // Asked over another connection, because the requests of the player's own one wait for
            // the login.
            isLoggedIn = Ask(Connect(), SvmOpCodes.GetLoggedInCount).Number > 0;
            socket.Disconnect();
            GameLoop.StepFor(0.2);
            // Finishes what is left after the disconnect. The steps in between let a finished
            // piece queue the next one. An abandoned login must not appear even then, and the next
            // round starts with an empty queue.
            while (workers.WorkOnce())
                GameLoop.StepFor(0.2);
            Assert.Equal(0, Ask(Connect(), SvmOpCodes.GetLoggedInCount).Number);
        }
        // The counter is raised once more after the successful round, so 3 to 5 means that a login
        // takes 2 to 4 pieces of work. Fewer would mean that hardly any gap was tested.
        Assert.InRange(works, 3, 5);
    }

    [Fact]
    public void A_registered_player_who_took_a_guests_name_leaves_the_guest_alone()
    {
        // The name differs from the guest's "Guest-0" only in case, so both meet in the lookup of
        // logged-in users. Unlike a second login to one account, this refusal must not end the
        // login that is there.
        Register("guest-0", "bob@b.c");
        Client().LogInAsGuest(Record);
        GameLoop.StepFor(0.2);
        Client().LogIn("guest-0", "secret", Record);
        GameLoop.StepFor(0.2);
        Assert.Equal(["ok", "Guest-0", "This account is already logged in"], results);
        Assert.NotNull(auth.GetLoggedInUser("Guest-0"));
    }

    [Fact]
    public void An_address_is_confirmed_by_the_code_from_the_mail_and_not_by_an_empty_one()
    {
        Register("Bob", "bob@b.c");
        var client = Client();
        client.LogIn("Bob", "secret", Record);
        GameLoop.StepFor(0.2);
        // Stored and sent code are equal now, and still the confirmation has to be refused.
        store.ConfirmationCode = "";
        client.ConfirmEmail("", Record);
        GameLoop.StepFor(0.2);
        client.RequestEmailConfirmationCode(Record);
        GameLoop.StepFor(0.2);
        // The code can be read only after the step above, in which the mail is sent.
        client.ConfirmEmail(letters.LastCode, Record);
        GameLoop.StepFor(0.2);
        Assert.Equal(["ok", "Bob", "Invalid activation code", "ok", "ok"], results);
        Assert.True(store.Find("Bob").IsEmailConfirmed);

        var guest = Client();
        guest.LogInAsGuest(Record);
        GameLoop.StepFor(0.2);
        guest.RequestEmailConfirmationCode(Record);
        GameLoop.StepFor(0.2);
        Assert.Equal("Guests cannot confirm e-mails", results[^1]);
    }

    [Fact]
    public void A_forgotten_password_is_replaced_with_the_code_from_the_mail_once()
    {
        Register("Bob", "bob@b.c");
        RequestCode();
        ChangePassword(letters.LastCode, "new");
        // The first change uses the code up, so the same code fails now and the password remains
        // "new".
        ChangePassword(letters.LastCode, "other");
        Client().LogIn("Bob", "new", Record);
        GameLoop.StepFor(0.2);
        Assert.Equal(["ok", "ok", "ok", "Invalid code provided", "Bob"], results);
    }

    [Fact]
    public void A_reset_code_can_neither_be_tried_out_nor_used_late()
    {
        Register("Bob", "bob@b.c");
        RequestCode();
        // Five wrong codes use up the attempts. After that, even the right code and a freshly
        // requested one are refused, which makes 1 + 4 + 1 + 1 = 7 refusals. The assertion
        // subtracts 1 and expects 6.
        ChangePassword("", "new");
        for (var i = 0; i < 4; i++)
            ChangePassword("none", "new");
        ChangePassword(letters.LastCode, "new");
        RequestCode();
        ChangePassword(letters.LastCode, "new");
        Assert.Equal(6, results.Count(result => result == "Invalid code provided") - 1);

        // After too many wrong codes, none is accepted for some time. New requests don't extend that time.
        GameLoop.Step(10 * 60);
        RequestCode();
        results.Clear();
        GameLoop.Step(6 * 60);
        RequestCode();
        // The code in the last mail is at least 16 minutes old after this step and is refused for
        // that. A new one, used straight away, is accepted, so the block has ended too.
        GameLoop.Step(16 * 60);
        ChangePassword(letters.LastCode, "new");
        RequestCode();
        ChangePassword(letters.LastCode, "new");
        Assert.Equal(["ok", "Invalid code provided", "ok", "ok"], results);
    }

    [Fact]
    public void A_login_holds_up_the_next_request_of_its_player_and_nobody_else_s()
    {
        var workers = new Patient();
        BackgroundWork.Workers = workers;
        var player = Connect();
        Client(player).LogInAsGuest(Record);
        GameLoop.StepFor(0.2);
        // The login waits for background work that nobody runs yet, so this request stays
        // unanswered. The same question over another connection is answered at once and counts no
        // login.
        player.SendMessage(SvmOpCodes.GetLoggedInCount, [], (_, _) => results.Add("answered"));
        Assert.Equal(0, Ask(Connect(), SvmOpCodes.GetLoggedInCount).Number);
        Assert.Empty(results);
        while (workers.WorkOnce())
            GameLoop.StepFor(0.2);
        // The held-up answer arrives before the client reports its login.
        Assert.Equal(["answered", "Guest-0"], results);
    }

    [Fact]
    public void Account_data_of_others_needs_a_permission_level()
    {
        auth.GetPeerDataPermissionsLevel = 1;
        Master.Permissions.Add(new ServerBehaviour.PermissionEntry("server", 1));
        var player = Connect();
        var server = Connect();
        Client(player).LogInAsGuest(Record, new Dictionary<string, string> { ["a"] = "b" });
        // The player connected first and so has the lowest ID. The next one belongs to the server,
        // which is connected but not logged in, and 99 belongs to nobody.
        var playerId = Master.ConnectedPeers.Keys.Min();
        GameLoop.StepFor(0.2);
        Assert.Equal("Unauthorized: Unauthorized", Ask(server, SvmOpCodes.GetPeerAccountInfo, playerId).ToString());
        // The entry added above turns this word into level 1, the level that account data needs.
        // The same request was refused before.
        Ask(server, SvmOpCodes.RequestPermissionLevel, "server");
        var info = Ask(server, SvmOpCodes.GetPeerAccountInfo, playerId).Read<PeerAccountInfoPacket>();
        Assert.Equal($"[Peer account info: Peer ID: {playerId}, Username: Guest-0, Properties: [a : b]]", info.ToString());
        Assert.Equal(
            "Failed: Peer has not been authenticated", Ask(server, SvmOpCodes.GetPeerAccountInfo, playerId + 1).ToString());
        Assert.Equal("Error: Peer with a given ID is not in the game", Ask(server, SvmOpCodes.GetPeerAccountInfo, 99).ToString());
    }

    [Fact]
    public void Operations_that_can_not_work_end_before_anything_is_sent()
    {
        var socket = Connect();
        var client = Client(socket);
        client.ConfirmEmail("x", Record);
        client.LogInAsGuest(Record);
        client.Register([], Record);
        // No step has been made, so both errors come from the client itself. The guest login has
        // begun but has no result yet.
        Assert.Equal(["You're not logged in", "Log in is already in progress"], results);
        // Reconnecting drops the unfinished login, or the registration would be refused as well.
        // That login never reports back: after the "ok" is removed, the last assertion finds only
        // the three new errors.
        socket.Reconnect();
        client.Register(new() { ["username"] = "Bob", ["email"] = "bob@b.c", ["password"] = "secret" }, Record);
        GameLoop.StepFor(0.2);
        Assert.Equal("ok", results[2]);
        results.RemoveAt(2);
        socket.Disconnect();
        client.LogInAsGuest(Record);
        client.RequestPasswordReset("x", Record);
        client.Register([], Record);
        Assert.Equal(["Not connected to server", "Not connected to server", "Not connected to server"], results[2..]);
    }

    [Fact]
    public void A_login_fails_when_the_master_has_no_proper_key()
    {
        // Replaces the master's answer to the request for a key with three bytes that the client
        // can't use. It must give up there instead of sending credentials.
        Master.SetHandler(
            SvmOpCodes.AesKeyRequest, TestTerms.Free, static message => message.Respond([1, 2, 3], ResponseStatus.Success));
        Client().LogInAsGuest(Record);
        GameLoop.StepFor(0.2);
        Assert.Equal(["Failed to log in due to security issues"], results);
    }

    /// <summary>
    /// Without a socket, each call makes a connection of its own and so acts as another player.
    /// </summary>
    private static SvmAuthClient Client(MemoryClientSocket? socket = null) => new(socket ?? Connect());

    private void Register(string username, string email)
    {
        var data = new Dictionary<string, string> { ["username"] = username, ["email"] = email, ["password"] = "secret" };
        Client().Register(data, Record);
        GameLoop.StepFor(0.2);
    }

    private void RequestCode()
    {
        // Phone keyboards write a capital first letter and leave a space at the end.
        Client().RequestPasswordReset("Bob@b.c ", Record);
        GameLoop.StepFor(0.2);
    }

    private void ChangePassword(string code, string password)
    {
        Client().ChangePassword(new PasswordChangeData("Bob@b.c ", code, password), Record);
        GameLoop.StepFor(0.2);
    }

    /// <summary>
    /// Both overloads are passed as plain "Record", and the callback type that a client method asks
    /// for picks one. A failure has to come with an error text.
    /// </summary>
    private void Record(bool isSuccessful, string? error) => results.Add(isSuccessful ? "ok" : error!);

    private void Record(AccountInfoPacket? info, string? error) => results.Add(info?.Username ?? error!);

    /// <summary>Runs background work only when the test calls <see cref="WorkOnce"/>.</summary>
    private sealed class Patient : TaskScheduler
    {
        private readonly Queue<Task> tasks = [];

        /// <summary>
        /// Returns false when the queue is empty, so that a while loop can run all the work there
        /// is.
        /// </summary>
        public bool WorkOnce() => tasks.TryDequeue(out var task) && TryExecuteTask(task);

        protected override void QueueTask(Task task) => tasks.Enqueue(task);

        /// <summary>
        /// Refusing to run inline keeps a task from starting early, for instance when something
        /// waits for it. It has to go through WorkOnce.
        /// </summary>
        protected override bool TryExecuteTaskInline(Task task, bool wasQueued) => false;

        protected override IEnumerable<Task> GetScheduledTasks() => tasks;
    }

    private sealed class Letters : Mailer
    {
        public string LastCode { get; private set; } = "";

        public override bool SendMail(string to, string subject, string body)
        {
            // Takes the text of the first bold element: a body with "42" in bold gives "42". A
            // mail without one makes the test fail here with an index error.
            LastCode = body.Split("<b>")[1].Split("</b>")[0];
            return true;
        }
    }
}
