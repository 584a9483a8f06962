/*
 * Tests how profiles travel between the store, the master server, players' clients and game
 * servers. The constructor registers both databases and the module, whose factory is New, before
 * it starts the master. A test then logs a player in, gets a copy of the profile through Fill or
 * SvmProfilesServer, changes a value on one side, runs the game loop and compares the sides. The
 * lengths of the steps matter, because changes are sent and saved with a delay.
 */
using Ironvale.MasterServer.Modules.Profiles;
using Ironvale.MasterServer.Modules.Stores;
using Ironvale.MasterServer.Tests.Network;

namespace Ironvale.MasterServer.Tests.Profiles;

public class ProfilesModuleTests : MasterWorld
{
    private readonly ProfilesModule module;
    private readonly Store store = new();
    private readonly AuthDatabaseDummy accounts = new();
    private readonly List<string> results = [];

    public ProfilesModuleTests()
    {
        AddModule<AuthModule>();
        module = AddModule(new ProfilesModule { ProfileFactory = (name, _) => New(name) });
        Svm.Server.DbAccessors.SetAccessor<IAuthDatabase>(accounts);
        Svm.Server.DbAccessors.SetAccessor<IProfilesDatabase>(store);
        Master.StartServer();
    }

    [Fact]
    public void A_player_reads_his_profile_and_hears_of_its_changes()
    {
        var client = Connect();
        // No profile exists before the login. The 2 is the number of properties that the client
        // expects.
        Assert.Equal("Failed: Profile not found", Ask(client, SvmOpCodes.ClientProfileRequest, 2).ToString());
        LogIn(client);
        var copy = Fill(client);
        var profile = ProfileOf("Guest-0");
        // These ten changes and the one to the table must reach the client as a single message.
        for (var i = 0; i < 10; i++)
            Coins(profile).Add(1);
        Table(profile).SetValue("a", "b");
        client.Received.Clear();
        GameLoop.StepFor(0.5);
        Assert.Equal((10, "b"), (Coins(copy).Value, Table(copy).GetValue("a")));
        Assert.Single(client.Received);
        // Half a second is enough to send the changes, but not to save them.
        Assert.Equal(0, store.Saves);
        Coins(profile).Add(1);
        GameLoop.StepFor(0.6);
        // By now 1.1 seconds have passed since the first change, and one save covers both rounds
        // of changes.
        Assert.Equal((11, 1), (Coins(copy).Value, store.Saves));
        Assert.Empty(profile.UnsavedProperties);
        Coins(profile).Add(1);
        GameLoop.StepFor(1.1);
        // The next change leads to a save of its own.
        Assert.Equal((12, 2), (Coins(copy).Value, store.Saves));
    }

    [Fact]
    public void A_game_servers_changes_reach_the_master_and_the_players_client()
    {
        var client = Connect();
        var server = Connect();
        LogIn(client);
        var clientCopy = Fill(client);
        var serverCopy = New("Guest-0");
        new SvmProfilesServer(server).FillProfileValues(serverCopy, Record);
        GameLoop.StepFor(0.3);
        Assert.Single(server.Received);

        // Three changes, two of them to the same key. The master and the client must end with the
        // later value, and the client gets one message for all of them.
        Table(serverCopy).SetValue("a", "1");
        Table(serverCopy).SetValue("a", "2");
        Coins(serverCopy).Add(5);
        client.Received.Clear();
        GameLoop.StepFor(0.3);
        Assert.Equal(("2", 5), (Table(ProfileOf("Guest-0")).GetValue("a"), Coins(ProfileOf("Guest-0")).Value));
        Assert.Equal(("2", 5), (Table(clientCopy).GetValue("a"), Coins(clientCopy).Value));
        Assert.Single(client.Received);
    }

    [Fact]
    public void The_last_change_wins_on_the_client_too()
    {
        var client = Connect();
        var server = Connect();
        LogIn(client);
        var clientCopy = Fill(client);
        var copy = New("Guest-0");
        new SvmProfilesServer(server).FillProfileValues(copy, Record);
        GameLoop.StepFor(0.1);
        Table(copy).SetValue("a", "game server");
        // The master writes its own value in each frame until the game server's arrives, so both
        // change the same key at nearly the same time. The loop ends with the game server's value
        // in place, and the client must not be left with an older "master".
        while (Table(ProfileOf("Guest-0")).GetValue("a") != "game server")
        {
            Table(ProfileOf("Guest-0")).SetValue("a", "master");
            GameLoop.Step();
        }
        GameLoop.StepFor(0.1);
        Assert.Equal("game server", Table(clientCopy).GetValue("a"));
    }

    [Fact]
    public void A_game_servers_changes_wait_for_the_master()
    {
        var client = Connect();
        var server = Connect();
        LogIn(client);
        var copy = New("Guest-0");
        new SvmProfilesServer(server).FillProfileValues(copy, Record);
        GameLoop.StepFor(0.1);
        // The change below is made while the connection is down, so the game server's side has to
        // keep it for a second and send it after the reconnection. The player stays connected,
        // which lets ProfileOf find the profile.
        server.Disconnect();
        Coins(copy).Add(5);
        GameLoop.StepFor(1);
        // The memory socket finds the server by port alone.
        server.Connect("", 5000);
        GameLoop.StepFor(0.2);
        Assert.Equal(5, Coins(ProfileOf("Guest-0")).Value);
    }

    [Fact]
    public void Stored_values_come_back_at_the_login_of_guests_and_accounts()
    {
        // Set before the logins, because the store reads it when it restores a profile.
        store.Coins = 7;
        var account = accounts.CreateAccountObject();
        account.Username = "Bob";
        account.Password = SvmSecurity.CreateHash("secret");
        accounts.InsertNewAccount(account, () => { });
        var guest = Connect();
        var bob = Connect();
        LogIn(guest);
        new SvmAuthClient(bob).LogIn("Bob", "secret", (_, _) => { });
        GameLoop.StepFor(0.1);
        Assert.Equal((7, 7), (Coins(Fill(guest)).Value, Coins(Fill(bob)).Value));
    }

    [Fact]
    public void A_profile_is_not_sent_before_the_store_has_filled_it()
    {
        store.Coins = 7;
        // The first login starts a load of one second. The client leaves after 0.5 seconds and
        // logs in again, so at 0.7 seconds the values are still missing and the requests of both
        // the player and the game server must fail.
        store.SecondsToLoad = 1;
        var account = accounts.CreateAccountObject();
        account.Username = "Bob";
        account.Password = SvmSecurity.CreateHash("secret");
        accounts.InsertNewAccount(account, () => { });
        var client = Connect();
        new SvmAuthClient(client).LogIn("Bob", "secret", (_, _) => { });
        GameLoop.StepFor(0.5);
        client.Disconnect();
        client.Connect("", 5000);
        new SvmAuthClient(client).LogIn("Bob", "secret", (_, _) => { });
        GameLoop.StepFor(0.2);
        Assert.Equal(
            ("Failed: Profile not found", "Failed: "),
            (Ask(client, SvmOpCodes.ClientProfileRequest, 2).ToString(),
                Ask(Connect(), SvmOpCodes.ServerProfileRequest, "Bob").ToString()));
        // Long enough for a load that began at the second login to finish as well.
        GameLoop.StepFor(1);
        Assert.Equal(7, Coins(Fill(client)).Value);
    }

    [Fact]
    public void A_profile_waits_twenty_seconds_for_its_player()
    {
        var account = accounts.CreateAccountObject();
        account.Username = "Bob";
        account.Password = SvmSecurity.CreateHash("secret");
        accounts.InsertNewAccount(account, () => { });
        var client = Connect();
        var profile = Visit();
        GameLoop.StepFor(15);
        // Would show up as 3 coins if the profile were loaded again. The 0 below proves that it
        // wasn't.
        store.Coins = 3;
        Assert.Same(profile, Visit());
        // Thirty seconds after the first visit, but only fifteen after the second, which started
        // the wait anew.
        GameLoop.StepFor(15);
        Assert.Same(profile, Visit());
        Assert.Equal(0, Coins(profile).Value);
        // More than twenty seconds without the player, so the next visit gets a new profile.
        GameLoop.StepFor(21);
        Assert.NotSame(profile, Visit());

        // A player who logs in again within the twenty seconds keeps the profile, and game servers still find it.
        LogIn();
        // Passes the twenty seconds since the last visit ended, this time with the player
        // connected.
        GameLoop.StepFor(21);
        Assert.Equal(ResponseStatus.Success, Ask(Connect(), SvmOpCodes.ServerProfileRequest, "Bob").Status);

        void LogIn()
        {
            client.Connect("", 5000);
            new SvmAuthClient(client).LogIn("Bob", "secret", (_, _) => { });
            GameLoop.StepFor(0.1);
        }

        ObservableServerProfile Visit()
        {
            LogIn();
            var found = ProfileOf("Bob");
            client.Disconnect();
            // The master notices the lost connection in this frame, and the wait for the player
            // begins.
            GameLoop.Step();
            return found;
        }
    }

    [Fact]
    public void A_master_that_ends_before_its_players_connections_leaves_them_in_peace()
    {
        var client = Connect();
        LogIn(client);
        Master.StopServer();
        Master.Object.Destroy();
        // The server's end of the connection handles the loss only now, when the master's object
        // is already destroyed. This must not cause complaints.
        client.Disconnect();
        GameLoop.StepFor(0.1);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void Reading_and_changing_profiles_of_others_needs_a_permission_level()
    {
        module.EditProfilePermissionLevel = 1;
        // Creates the profile of Guest-0, which the stranger then tries to read and change.
        LogIn(Connect());
        var stranger = Connect();
        Assert.Equal(
            "Unauthorized: Invalid permission level", Ask(stranger, SvmOpCodes.ServerProfileRequest, "Guest-0").ToString());
        // The 14 is the length of the bytes that follow it: a count of 1, code 1, length 4 and the
        // value 9, or 4 + 2 + 4 + 4 bytes.
        var batch = Serializer.Write(writer =>
        {
            writer.Write(1);
            writer.Write("Guest-0");
            writer.Write(14);
            writer.Write(Convert.FromHexString("0000000100010000000400000009"));
        }).ToBytes();
        for (var i = 0; i < 50; i++)
            stranger.SendMessage(SvmOpCodes.UpdateServerProfile, batch);
        GameLoop.Step();
        Assert.Equal(0, Coins(ProfileOf("Guest-0")).Value);
        // Fifty refused updates must be reported, but with ten complaints at most.
        Assert.InRange(Complaints.Count, 1, 10);
        // The same batch now succeeds, which shows that only the level held it back.
        module.EditProfilePermissionLevel = 0;
        stranger.SendMessage(SvmOpCodes.UpdateServerProfile, batch);
        GameLoop.Step();
        Assert.Equal(9, Coins(ProfileOf("Guest-0")).Value);
        Assert.Equal("Failed: ", Ask(stranger, SvmOpCodes.ServerProfileRequest, "nobody").ToString());
    }

    [Fact]
    public void A_client_with_other_properties_is_served_and_reported()
    {
        var client = Connect();
        LogIn(client);
        // The client expects 9 properties where the profile has 2. It is served all the same, and
        // the difference appears among the complaints.
        Assert.Equal(ResponseStatus.Success, Ask(client, SvmOpCodes.ClientProfileRequest, 9).Status);
        Assert.Contains(Complaints, text =>
            text.Contains("Client requested a profile with 9 properties, but server constructed a profile with 2."));
    }

    /// <summary>
    /// Used for the master's profiles and for the copies alike, because values find their property
    /// by its code.
    /// </summary>
    private static ObservableServerProfile New(string name) => new(name) { new ObservableInt(1), new ObservableDictionary(777) };

    private static ObservableInt Coins(ObservableProfile profile) => profile.GetProperty<ObservableInt>(1)!;

    private static ObservableDictionary Table(ObservableProfile profile) => profile.GetProperty<ObservableDictionary>(777)!;

    private static void LogIn(MemoryClientSocket client)
    {
        new SvmAuthClient(client).LogInAsGuest((_, _) => { });
        GameLoop.StepFor(0.1);
    }

    private ObservableProfile Fill(MemoryClientSocket client)
    {
        var copy = New("");
        new SvmProfilesClient(client).GetProfileValues(copy, Record);
        GameLoop.StepFor(0.1);
        // Record has added this fill's result last; earlier fills may have left others. The copy
        // remains in use afterwards, and the master's later updates change it too.
        Assert.Equal("ok", results[^1]);
        return copy;
    }

    /// <summary>
    /// Searches the connected peers, so the player must be online with a profile, or First throws.
    /// Peers without the extension, such as game servers, give null and are passed over.
    /// </summary>
    private ObservableServerProfile ProfileOf(string username) =>
        Master.ConnectedPeers.Values
            .Select(peer => peer.GetExtension<ProfileExtension>())
            .First(e => e?.Username == username)!.Profile;

    private void Record(bool isSuccessful, string? error) => results.Add(isSuccessful ? "ok" : error!);

    private sealed class Store : IProfilesDatabase
    {
        /// <summary>
        /// The value given to each restored profile. With 0 the profile stays as the factory built
        /// it.
        /// </summary>
        public int Coins { get; set; }

        public float SecondsToLoad { get; set; }

        public int Saves { get; private set; }

        public void RestoreProfile(ObservableServerProfile profile, Action doneCallback)
        {
            // With a delay the values are set by a timer, so they arrive only while the test runs
            // the game loop.
            if (SecondsToLoad > 0)
                SvTimer.AfterSeconds(SecondsToLoad, Load);
            else
                Load();

            void Load()
            {
                if (Coins > 0)
                    profile.GetProperty<ObservableInt>(1)!.Set(Coins);
                // Called after the value is set, since it tells the module that the profile is
                // complete.
                doneCallback();
            }
        }

        public void UpdateProfile(ObservableServerProfile profile, Action doneCallback)
        {
            // Counts the save but keeps no values, so a later restore still gives the Coins that
            // the test has set.
            Saves++;
            doneCallback();
        }
    }
}
