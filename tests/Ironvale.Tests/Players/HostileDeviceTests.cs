/*
 * Plays hostile or careless clients against a master server that runs in the same process over
 * memory sockets. The constructor starts the server on a fresh database and signs Anna in with
 * profile [5] and 5 kills, values that many tests check again after an attempt to harm them. An
 * Intruder connects, agrees on a secret line, presents a token and can then send proper requests,
 * odd texts or raw bytes. Its calls step the game loop themselves, so server and clients advance
 * on one thread. Some tests also open the database or call the service directly, to reach states
 * that no client could bring about.
 */
using System.Security.Cryptography;
using System.Text.Json;
using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Core.Messages;
using Ironvale.MasterServer.Core.Peers;
using Ironvale.MasterServer.Core.Servers;
using Ironvale.MasterServer.Tests.Network;
using Ironvale.Players;
using Ironvale.Profile;

namespace Ironvale.Tests.Players;

/// <summary>Changed clients, which send the master server whatever they like.</summary>
public sealed class HostileDeviceTests : GameTest
{
    private readonly string folder = Directory.CreateTempSubdirectory("hostile").FullName;
    private readonly Intruder anna;

    public HostileDeviceTests()
    {
        MemoryServerSocket.Forget();
        BackgroundWork.Workers = new AtOnce();
        // Only the server's socket needs a factory here, since each Intruder makes its client
        // socket itself.
        Svm.Advanced.ServerSocketFactory = static () => new MemoryServerSocket();
        var master = new SceneObject("Master").Add<MasterServerBehaviour>();
        new SceneObject("Players", master.Object).Add(new PlayersModule { FilePath = FilePath, Boards = Leaderboards.All });
        master.StartServer();
        anna = new Intruder("10.0.0.1");
        Assert.Equal(SignInResult.Success, anna.SignIn("Anna", "my secret", isNew: true));
        Assert.NotNull(anna.Save([5], scores: new() { [Leaderboards.Kills] = 5 }).State);
    }

    private string FilePath => Path.Combine(folder, "master.db");

    public override void Dispose()
    {
        // Beginning the game loop anew ends the running master server, as MasterWorld.StopMaster
        // does too. It comes first because that server works with the database in the folder.
        GameLoop.Begin();
        Directory.Delete(folder, recursive: true);
        base.Dispose();
    }

    [Fact]
    public void Nobody_reaches_the_profile_of_another_player()
    {
        var eve = new Intruder("10.0.0.2");
        // Eve has presented her token but saved nothing, so a load finds no account and gives
        // null, while the requests for scores and games are refused with an error.
        Assert.Null(eve.Ask(new LoadRequest(1)));
        foreach (var request in (PlayersRequest[])[new ScoresRequest(Leaderboards.Kills), new GamesRequest()])
            Assert.Equal(CloudError.PermissionDenied, eve.ErrorOf(request));
        // Saving works without a name. The sign-in that follows gives this account its name, and
        // the profile [6] stays with it.
        eve.Save([6]);
        eve.SignIn("Eve", "my secret", isNew: true);
        Assert.Equal([6], eve.Load()!.Profile);
        Assert.Equal([5], anna.Load()!.Profile);
    }

    [Fact]
    public void A_save_is_refused_as_a_whole_if_another_device_has_saved_since()
    {
        var other = new Intruder("10.0.0.3");
        other.SignIn("Anna", "my secret", isNew: false);
        // This state is read before Anna saves, so it is out of date when the other device uses
        // it. Without passing it on, MakeSave would load the present state and the save would
        // succeed.
        var known = other.Load()!.State;
        Assert.NotNull(anna.Save([7], entries: [1, 2]).State);
        // A null State is the refusal. The asserts below check profile, entries and score one by
        // one, since none of them may be stored when the save is refused.
        Assert.Null(other.Save([8], entries: [9], scores: new() { [Leaderboards.Kills] = 9 }, state: known).State);
        Assert.Equal([7], other.Load()!.Profile);
        Assert.Equal([1, 2], other.Load()!.Entries);
        Assert.Equal(5, other.Ask(new ScoresRequest(Leaderboards.Kills)).Single().Score);
    }

    [Fact]
    public void A_long_ledger_arrives_in_parts_and_in_order()
    {
        var ledger = new List<byte>();
        // The lengths add up to 509,097 bytes. With at most 200,000 in a part, that takes at least
        // three parts, hence the check for more than two below.
        foreach (var length in (int[])[1, 5000, 300_000, 4096, 200_000])
        {
            var entries = RandomNumberGenerator.GetBytes(length);
            ledger.AddRange(entries);
            anna.Save([], entries);
        }
        var received = new List<byte>();
        var parts = 0;
        // Starts with page 0 and follows NextPage until it is null. The parts are joined as they
        // come, so the comparison at the end also proves their order.
        for (int? page = 0; page is { } next; parts++)
        {
            var part = anna.Ask(new LoadRequest(0, next))!;
            Assert.InRange(part.Entries.Length, 1, 200_000);
            received.AddRange(part.Entries);
            page = part.NextPage;
        }
        Assert.Equal((true, true), (parts > 2, ledger.SequenceEqual(received)));
    }

    [Fact]
    public void Nobody_takes_a_name_or_guesses_a_password()
    {
        var eve = new Intruder("10.0.0.2");
        // Case, outer spaces and the full-width letter A make no difference: all three count as
        // Anna's name.
        foreach (var name in (string[])["anna", " ANNA ", "\uFF21nna"])
            Assert.Equal(SignInResult.NameTaken, eve.SignIn(name, "Eve's secret", isNew: true));
        // In turn: too short, a zero-width space, an invisible Hangul filler, 23 characters,
        // unpaired surrogates, and a mark that reverses the writing direction.
        string[] strange = ["An", "An\u200Bna", "An\u3164na", "a name that is too long", "\uD800\uD800\uD800", "ab\u202Ecd"];
        foreach (var name in strange)
            Assert.Equal(SignInResult.NameNotAllowed, eve.SignIn(name, "my secret", isNew: true));
        // ToList makes the twelve attempts run once and in order. Seven are told that the password
        // is wrong, and the last five are no longer told anything about it.
        var answers = Enumerable.Range(0, 12).Select(i => eve.SignIn("Anna", $"guess {i}", isNew: false)).ToList();
        Assert.Equal(
            [.. Enumerable.Repeat(SignInResult.WrongPassword, 7), .. Enumerable.Repeat(SignInResult.TooManyTries, 5)], answers);
        // Even the right password no longer helps Eve, but a device at another address still gets
        // in. Guessing therefore can't lock Anna out of her own account.
        Assert.Equal(SignInResult.TooManyTries, eve.SignIn("Anna", "my secret", isNew: false));
        Assert.Equal(SignInResult.Success, new Intruder("10.0.0.3").SignIn("Anna", "my secret", isNew: false));
        Assert.Contains(Complaints, static text => text.Contains("10.0.0.2 tried to sign in as Anna"));
        // The log names the address and the account, but must not contain the passwords that were
        // tried, neither wrong nor right ones.
        Assert.DoesNotContain(Complaints, static text => text.Contains("guess") || text.Contains("my secret"));
    }

    [Fact]
    public void Names_that_look_the_same_are_one_name_but_older_accounts_keep_theirs()
    {
        var eve = new Intruder("10.0.0.2");
        Assert.Equal(SignInResult.Success, eve.SignIn("Bill Rex", "my secret", isNew: true));
        foreach (var name in (string[])["BiII Rex", "bi1l_rex", "Bil\u0196 Rex", "\u0412ILL REX"])
            Assert.NotEqual(SignInResult.Success, eve.SignIn(name, "my secret", isNew: true));
        // Writes the account straight into the database, because a sign-in would refuse this name
        // as the loop above has just shown.
        using var file = new PlayersFile(FilePath);
        file.Do(static connection => Accounts.GiveName(
            connection, Accounts.Add(connection, "older").Id, "BiII Rex", Passwords.Conceal("my secret")));
        // Both accounts now exist with lookalike names, so the exact spelling has to decide: "BiII
        // Rex" leads to the account "older", "Bill Rex" to Eve's own.
        Assert.Equal(SignInResult.Success, eve.SignIn("BiII Rex", "my secret", isNew: false));
        Assert.Equal("older", eve.Player!.Id);
        Assert.Equal(SignInResult.Success, eve.SignIn("Bill Rex", "my secret", isNew: false));
        Assert.Equal("Bill Rex", eve.Player!.Name);
    }

    [Fact]
    public void Nobody_reports_an_impossible_score()
    {
        // One impossible score refuses the whole save: the profile [9] sent along with it isn't
        // stored either.
        foreach (var score in (long[])[-5, long.MaxValue])
            Assert.Equal(CloudError.PermissionDenied, anna.ErrorOf(anna.MakeSave([9], [], new() { [Leaderboards.Kills] = score })));
        Assert.Equal([5], anna.Load()!.Profile);
        Assert.Equal(5, anna.Ask(new ScoresRequest(Leaderboards.Kills)).Single().Score);
    }

    [Fact]
    public void An_account_keeps_few_devices_and_one_without_a_name_ends_with_its_device()
    {
        using var file = new PlayersFile(FilePath);
        // SQL takes no parameter for a table's name, so it is put into the text. The calls below
        // pass only two fixed names.
        int Count(string table) => file.Do(
            connection => int.Parse(connection.Find($"SELECT COUNT(*) FROM {table}")!), isReading: true);

        var eve = new Intruder("10.0.0.2");
        eve.Save([1]);
        // Anna's account and Eve's nameless one, with one device each.
        Assert.Equal((2, 2), (Count("accounts"), Count("devices")));
        // Eve's device moves to Anna's account. Her nameless account has no device left and
        // disappears, so one account with two devices remains.
        eve.SignIn("Anna", "my secret", isNew: false);
        Assert.Equal((1, 2), (Count("accounts"), Count("devices")));
        // 25 more devices would make 27, but the account keeps 20.
        for (var i = 0; i < 25; i++)
            new Intruder($"10.0.1.{i}").SignIn("Anna", "my secret", isNew: false);
        Assert.Equal((1, 20), (Count("accounts"), Count("devices")));

        new Intruder("10.0.0.2").Save([1]);
        // The time given is a limit for accounts without a name: with yesterday the one just made
        // stays, with tomorrow it goes. Anna's account has a name and survives both calls.
        file.Do(static connection => Accounts.Forget(connection, Clock.UtcNow.AddDays(-1)));
        Assert.Equal(2, Count("accounts"));
        file.Do(static connection => Accounts.Forget(connection, Clock.UtcNow.AddDays(1)));
        Assert.Equal((1, 20), (Count("accounts"), Count("devices")));
    }

    [Fact]
    public void Other_users_of_the_machine_cannot_read_the_accounts()
    {
        // Windows has no Unix file modes to check. Elsewhere the pattern also finds files that the
        // database keeps beside it under longer names.
        if (OperatingSystem.IsWindows())
            return;
        foreach (var path in Directory.GetFiles(folder, "master.db*"))
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(path));
    }

    [Fact]
    public void Nobody_fills_the_disk()
    {
        var eve = new Intruder("10.0.0.2");
        eve.SignIn("Eve", "my secret", isNew: true);
        // The save may carry a score for a board that isn't among the module's Boards, but nothing
        // of it is kept.
        eve.Save([1], scores: new() { ["invented"] = 1 });
        Assert.Empty(eve.Ask(new ScoresRequest("invented")));

        for (var i = 0; i < PublicRules.MostGames; i++)
            eve.Ask(new SaveGameRequest(new SavedGame($"{i}", "", TimeSpan.Zero, [1])));
        Assert.Equal(CloudError.TooMany, eve.ErrorOf(new SaveGameRequest(new SavedGame("more", "", TimeSpan.Zero, [1]))));
        Assert.Equal(ResponseStatus.Error, eve.SendText("""save-game {"Game":{"Name":null,"Description":"","Data":""}}"""));
        Assert.Equal(PublicRules.MostGames, eve.Ask(new GamesRequest()).Count);

        var part = RandomNumberGenerator.GetBytes(350_000);
        // Saves 350,000 bytes at a time until the first refusal. First stops there, and throws if
        // all 30 saves, 10.5 million bytes together, are accepted.
        var error = Enumerable.Range(0, 30).Select(_ => eve.ErrorOf(eve.MakeSave([], part))).First(static one => one is not null);
        Assert.Equal(CloudError.TooMany, error);
        // A smaller profile is still accepted.
        Assert.NotNull(eve.Save([]).State);

        // Nothing runs until Count goes through the sequence below. All 60 devices share one
        // address, and about 50 of them get an account.
        var results = Enumerable.Range(0, 60)
            .Select(static i => new Intruder("10.0.0.9").SignIn($"Crowd {i}", "my secret", isNew: true));
        // One more may be created while the test runs.
        Assert.InRange(results.Count(static result => result == SignInResult.Success), 50, 52);
    }

    [Fact]
    public void While_the_disk_is_almost_full_nothing_grows_and_nobody_comes_but_smaller_profiles_are_saved()
    {
        // This service has no server or network around it. Requests are answered by calling them
        // directly, so a refusal arrives as an exception and not as a text.
        using var service = new PlayersService(new PlayersFile(Path.Combine(folder, "full.db"))) { Rules = new PublicRules() };
        var eve = new Visitor { Device = "eve", Address = "10.0.0.2" };
        var state = Save(eve, 0, 100);
        // No disk has this much room to spare, so from here on the service takes the disk for
        // almost full.
        service.File.SpareBytes = long.MaxValue;
        // The stored profile has 100 bytes: 101 are refused, while 100 and then 50 are accepted. A
        // refused save leaves the state as it was, so the next one can still build on it.
        Assert.Throws<CloudException>(() => Save(eve, state, 101));
        state = Save(eve, state, 100);
        Save(eve, state, 50);
        Assert.Throws<CloudException>(() => Save(new Visitor { Device = "new", Address = "10.0.0.2" }, 0, 1));
        var stranger = new Visitor { Device = "stranger" };
        // Somebody new is turned away with TooManyTries, a result the sign-in can show, and not
        // with an exception.
        Assert.Equal(SignInResult.TooManyTries, new SignInRequest("Zoe", "my secret", IsNew: true).Answer(service, stranger).Result);

        // Returns the new state for the next save to build on. The first save of a device builds
        // on 0.
        long Save(Visitor visitor, long known, int length) =>
            new SaveRequest(known, new byte[length], [], [], []).Answer(service, visitor).State!.Value;
    }

    [Fact]
    public void Who_never_finishes_requests_needs_only_so_much_memory()
    {
        // Each of the 150 connections leaves 62 parts of 8,000 bytes unfinished, 496,000 bytes in
        // all. The server must cut some of them off, and the 100 to 140 that remain hold about 50
        // to 70 MB together.
        var crowd = Enumerable.Range(0, 150).Select(static _ => new Intruder("10.0.0.2")).ToList();
        foreach (var one in crowd)
        {
            for (var i = 0; i < 62; i++)
                one.SendPart(new byte[8000]);
        }
        // Each connection holds 500 kB.
        Assert.InRange(crowd.Count(static one => one.IsConnected), 100, 140);
        Assert.Equal([5], anna.Load()!.Profile);
        Assert.Contains(Complaints, static text => text.Contains("10.0.0.2 doesn't finish its requests"));
    }

    [Fact]
    public void Nonsense_ends_at_the_door()
    {
        var eve = new Intruder("10.0.0.2");
        Assert.NotEqual(ResponseStatus.Success, eve.SendRaw(PlayersOpCodes.Request, []));
        Assert.NotEqual(ResponseStatus.Success, eve.SendRaw(PlayersOpCodes.Request, [0, 1, 2, 3]));
        Assert.NotEqual(ResponseStatus.Success, eve.SendRaw(PlayersOpCodes.Request, [2]));
        Assert.NotEqual(ResponseStatus.Success, eve.SendRaw(PlayersOpCodes.Hello, [1]));
        // These texts go through the agreed line like proper requests, so they get as far as being
        // read and fail there: no name, an unknown one, a missing or empty body, a null token.
        foreach (var text in (string[])["", "unknown {}", "load null", "load {}", "enter {\"Token\":null,\"IsSignedIn\":true}"])
            Assert.Equal(ResponseStatus.Error, eve.SendText(text));
        // Short messages that become very long when they are unpacked, and a name that takes hours to put in order.
        Assert.Equal(ResponseStatus.Error, eve.SendText("load " + new string(' ', 5_000_000)));
        Assert.Equal(ResponseStatus.Error, eve.SendText(new SignInRequest("a" + new string('\u0301', 500_000), "", false).Write()));
        Assert.DoesNotContain(Complaints, static text => text.Contains("unknown {}"));
        // This device has never sent an EnterRequest, so even the right name and password are
        // refused.
        var stranger = new Intruder("10.0.0.4", presents: false);
        Assert.Equal(CloudError.PermissionDenied, stranger.ErrorOf(new SignInRequest("Anna", "my secret", IsNew: false)));
        // Eve goes on with a request that never ends. The loop finishes only because the server
        // closes her connection.
        while (eve.IsConnected)
            eve.SendPart(new byte[8000]);
        Assert.Equal([5], anna.Load()!.Profile);
    }

    /// <summary>A device that speaks the service's language and keeps to no rule.</summary>
    private sealed class Intruder
    {
        private readonly MemoryClientSocket socket;
        private readonly SecretLine line;
        /// <summary>
        /// 32 random bytes as 64 hex digits, new for each Intruder, so that the server takes each
        /// one for a different device.
        /// </summary>
        private readonly string token = Convert.ToHexString(RandomNumberGenerator.GetBytes(32));

        /// <summary>
        /// The order matters: the keys are exchanged in the open through Send, and only then is
        /// there a line for Ask to close its requests with. The home address is the one by which
        /// the server's complaints name this device.
        /// </summary>
        public Intruder(string home, bool presents = true)
        {
            socket = new MemoryClientSocket { Home = home };
            socket.Connect("127.0.0.1", 5000);
            using var keys = SecretLine.MakeKeys();
            line = SecretLine.Agree(keys, Send(PlayersOpCodes.Hello, keys.ExportSubjectPublicKeyInfo()).Data);
            if (presents)
                Ask(new EnterRequest(token, IsSignedIn: false));
        }

        public GamesUser? Player { get; private set; }

        public bool IsConnected => socket.IsConnected;

        public SignInResult SignIn(string name, string password, bool isNew)
        {
            var outcome = Ask(new SignInRequest(name, password, isNew));
            // A refused sign-in brings no player, so the one known before is kept.
            Player = outcome.Player ?? Player;
            return outcome.Result;
        }

        public LoadRequest.Saved? Load() => Ask(new LoadRequest(0));

        /// <summary>A save that builds on the account's present state.</summary>
        public SaveRequest MakeSave(
            byte[] profile, byte[]? entries = null, Dictionary<string, long>? scores = null, long? state = null) =>
            new(state ?? Load()?.State ?? 0, profile, entries ?? [], [], scores ?? []);

        public SaveRequest.Outcome Save(
            byte[] profile, byte[]? entries = null, Dictionary<string, long>? scores = null, long? state = null) =>
            Ask(MakeSave(profile, entries, scores, state));

        /// <summary>
        /// Throws if the answer is a refusal. Otherwise the result may still be null, as for a load
        /// without an account, although the type doesn't show it.
        /// </summary>
        public T Ask<T>(PlayersRequest<T> request)
        {
            var text = Exchange(request);
            return Refusal.Read(text) is { } refusal ? throw refusal : JsonSerializer.Deserialize<T>(text)!;
        }

        /// <summary>Why the master server refuses a request; null if it doesn't.</summary>
        public CloudError? ErrorOf(PlayersRequest request) => Refusal.Read(Exchange(request))?.Error;

        public ResponseStatus SendText(string text) => SendAll(line.Close(text)).Status;

        public ResponseStatus SendRaw(short opCode, byte[] data) => Send(opCode, data).Status;

        public void SendPart(byte[] data)
        {
            // The leading 1 keeps the request unfinished, so no answer is awaited. One step lets
            // the server deal with this part before the next.
            socket.SendMessage(PlayersOpCodes.Request, [1, .. data]);
            GameLoop.Step();
        }

        /// <summary>
        /// Sends a closed request, then asks for one part of the answer after another until Add
        /// reports that it is whole. Only then can the line open it. A refusal also comes with
        /// status Success, since it is inside the text.
        /// </summary>
        private string Exchange(PlayersRequest request)
        {
            var answer = new Parts();
            var part = SendAll(line.Close(request.Write()));
            while (true)
            {
                Assert.Equal(ResponseStatus.Success, part.Status);
                if (answer.Add(part.Data))
                    return line.Open(answer.Take());
                part = Send(PlayersOpCodes.Request, Parts.Next);
            }
        }

        private (ResponseStatus Status, byte[] Data) SendAll(byte[] closed)
        {
            var parts = Parts.Split(closed, Parts.LongestToMaster);
            // The server answers once the last part has arrived, so only that one goes through
            // Send and waits. This needs at least one part from Split.
            foreach (var part in parts[..^1])
                socket.SendMessage(PlayersOpCodes.Request, part);
            return Send(PlayersOpCodes.Request, parts[^1]);
        }

        private (ResponseStatus Status, byte[] Data) Send(short opCode, byte[] data)
        {
            (ResponseStatus, byte[])? answer = null;
            // The answer arrives during a step of the loop below, on this same thread, so the
            // variable needs no lock.
            socket.SendMessage(opCode, data, (status, response) => answer = (status, response.AsBytes()));
            // The master server's disk takes real time. Game time must not run ahead of it, or the request would end by timeout.
            for (var limit = DateTime.UtcNow.AddSeconds(60); answer is null && DateTime.UtcNow < limit; Thread.Sleep(1))
                GameLoop.Step(0.001);
            return answer ?? throw new InvalidOperationException("The master server doesn't answer.");
        }
    }
}
