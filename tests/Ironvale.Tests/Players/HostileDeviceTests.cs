using System.Security.Cryptography;
using System.Text.Json;
using System.Text.Json.Nodes;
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
    private readonly string annasUser;

    public HostileDeviceTests()
    {
        MemoryServerSocket.Forget();
        BackgroundWork.Workers = new AtOnce();
        Svm.Advanced.ServerSocketFactory = static () => new MemoryServerSocket();
        var master = new SceneObject("Master").Add<MasterServerBehaviour>();
        new SceneObject("Players", master.Object).Add(new PlayersModule
        {
            FilePath = Path.Combine(folder, "master.db"), Boards = Leaderboards.All,
            Achievements = new HashSet<string> { "general" },
        });
        master.StartServer();
        anna = new Intruder("10.0.0.1");
        Assert.Equal(SignInResult.Success, anna.SignIn("Anna", "my secret", isNew: true));
        annasUser = anna.Ask(new AccountRequest(anna.Player!.Id)).Id;
        anna.Ask(new WriteRequest(new Dictionary<string, JsonNode?> { [$"/users/{annasUser}/timestamp"] = 5 }));
        anna.Ask(new ReportRequest([], new Dictionary<string, long> { [Leaderboards.Kills] = 5 }));
    }

    public override void Dispose()
    {
        GameLoop.Begin();
        Directory.Delete(folder, recursive: true);
        base.Dispose();
    }

    [Fact]
    public void Nobody_reaches_the_profile_or_account_of_another_player()
    {
        var eve = new Intruder("10.0.0.2");
        foreach (var request in (PlayersRequest[])[new AccountRequest(anna.Player!.Id), new ReportRequest([], [])])
            Assert.Equal(CloudError.PermissionDenied, eve.ErrorOf(request));
        eve.SignIn("Eve", "my secret", isNew: true);
        eve.Ask(new AnonymousRequest());
        string[] places = [$"/users/{annasUser}", $"/users/{annasUser}/timestamp", "/users", "/users/", "/devices/x", "", "/"];
        foreach (var place in places)
        {
            var values = new Dictionary<string, JsonNode?> { [place] = 1 };
            PlayersRequest[] requests = [new ReadRequest(place), new WriteRequest(values), new SwapRequest(place, null, 1)];
            foreach (var request in requests)
                Assert.Equal(CloudError.PermissionDenied, eve.ErrorOf(request));
        }
        Assert.Equal(CloudError.PermissionDenied, eve.ErrorOf(new LinkRequest(anna.Player!.Id)));
        Assert.Equal(5, (int)anna.Ask(new ReadRequest($"/users/{annasUser}/timestamp"))[0]!);
        Assert.Contains(Complaints, static text => text.Contains("Eve at 10.0.0.2 was refused"));
    }

    [Fact]
    public void Nobody_takes_a_name_or_guesses_a_password()
    {
        var eve = new Intruder("10.0.0.2");
        foreach (var name in (string[])["anna", " ANNA ", "\uFF21nna"])
            Assert.Equal(SignInResult.NameTaken, eve.SignIn(name, "Eve's secret", isNew: true));
        string[] strange = ["An", "An\u200Bna", "An\u3164na", "a name that is too long", "\uD800\uD800\uD800", "ab\u202Ecd"];
        foreach (var name in strange)
            Assert.Equal(SignInResult.NameNotAllowed, eve.SignIn(name, "my secret", isNew: true));
        var answers = Enumerable.Range(0, 12).Select(i => eve.SignIn("Anna", $"guess {i}", isNew: false)).ToList();
        Assert.Equal(
            [.. Enumerable.Repeat(SignInResult.WrongPassword, 7), .. Enumerable.Repeat(SignInResult.TooManyTries, 5)], answers);
        Assert.Equal(SignInResult.TooManyTries, eve.SignIn("Anna", "my secret", isNew: false));
        Assert.Equal(SignInResult.Success, new Intruder("10.0.0.3").SignIn("Anna", "my secret", isNew: false));
        Assert.Contains(Complaints, static text => text.Contains("10.0.0.2 tried to sign in as Anna"));
        Assert.DoesNotContain(Complaints, static text => text.Contains("guess") || text.Contains("my secret"));
    }

    [Fact]
    public void Nobody_reports_an_impossible_score()
    {
        foreach (var score in (long[])[-5, long.MaxValue])
        {
            var report = new ReportRequest([], new Dictionary<string, long> { [Leaderboards.Kills] = score });
            Assert.Equal(CloudError.PermissionDenied, anna.ErrorOf(report));
        }
        Assert.Equal(5, anna.Ask(new ScoresRequest(Leaderboards.Kills)).Single().Score);
    }

    [Fact]
    public void What_devices_keep_belongs_to_an_account_and_stays_small()
    {
        using var file = new PlayersFile(Path.Combine(folder, "master.db"), isShared: false);
        int CountDevices() => file.Do(static connection =>
            connection.FindAll(static row => row.GetString(0), "SELECT path FROM nodes WHERE path LIKE '/devices/%'"), isReading: true)
            .Count;

        var eve = new Intruder("10.0.0.2");
        Assert.Equal(CloudError.PermissionDenied, eve.ErrorOf(eve.Keep("x")));
        eve.Ask(new AnonymousRequest());
        Assert.Equal(CloudError.TooMany, eve.ErrorOf(eve.Keep(new string('x', PublicRules.LargestDevice))));
        eve.Ask(eve.Keep("x"));
        Assert.Equal(1, CountDevices());
        eve.Ask(new LeaveAccountRequest());
        Assert.Equal(0, CountDevices());

        for (var i = 0; i < 25; i++)
        {
            var device = new Intruder("10.0.0.2");
            device.SignIn("Anna", "my secret", isNew: false);
            device.Ask(new AccountRequest(anna.Player!.Id));
            device.Ask(device.Keep("x"));
        }
        Assert.Equal(20, CountDevices());
        Assert.False(file.Do(static connection => CloudDevices.Forget(connection, Clock.UtcNow.AddDays(-1))));
        Assert.Equal(20, CountDevices());
        while (file.Do(static connection => CloudDevices.Forget(connection, Clock.UtcNow.AddDays(1))))
            continue;
        Assert.Equal(0, CountDevices());
    }

    [Fact]
    public void An_anonymous_profile_is_deleted_when_no_device_can_reach_it_any_more()
    {
        var eve = new Intruder("10.0.0.2");
        var left = eve.Ask(new AnonymousRequest()).Id;
        eve.Ask(new WriteRequest(new Dictionary<string, JsonNode?> { [$"/users/{left}/x"] = 1 }));
        eve.SignIn("Eve", "my secret", isNew: true);
        var own = eve.Ask(new AccountRequest(eve.Player!.Id)).Id;
        eve.Ask(new WriteRequest(new Dictionary<string, JsonNode?> { [$"/users/{own}/x"] = 1 }));
        var waiting = new Intruder("10.0.0.3");
        var used = waiting.Ask(new AnonymousRequest()).Id;
        waiting.Ask(new WriteRequest(new Dictionary<string, JsonNode?> { [$"/users/{used}/x"] = 1 }));

        using var file = new PlayersFile(Path.Combine(folder, "master.db"), isShared: false);
        file.Do(static connection => CloudUsers.Forget(connection, Clock.UtcNow.AddDays(-1)));
        Assert.Equal(
            [false, true, true],
            file.Do(connection => Array.ConvertAll([left, own, used], id => CloudTree.Read(connection, $"/users/{id}") is not null)));
    }

    [Fact]
    public void Other_users_of_the_machine_cannot_read_the_accounts()
    {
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
        eve.Ask(new ReportRequest(
            new Dictionary<string, double> { ["general"] = 500, ["invented"] = 1 },
            new Dictionary<string, long> { ["invented"] = 1 }));
        Assert.Equal([new AchievementState("general", 100)], eve.Ask(new AchievementsRequest()));
        Assert.Empty(eve.Ask(new ScoresRequest("invented")));

        for (var i = 0; i < PublicRules.MostGames; i++)
            eve.Ask(new SaveGameRequest(new SavedGame($"{i}", "", TimeSpan.Zero, [1])));
        Assert.Equal(CloudError.TooMany, eve.ErrorOf(new SaveGameRequest(new SavedGame("more", "", TimeSpan.Zero, [1]))));
        Assert.Equal(PublicRules.MostGames, eve.Ask(new GamesRequest()).Count);

        var user = eve.Ask(new AccountRequest(eve.Player!.Id)).Id;
        var part = new string('x', 1 << 20);
        CloudError? error = null;
        for (var i = 0; i < 10 && error is null; i++)
            error = eve.ErrorOf(new WriteRequest(new Dictionary<string, JsonNode?> { [$"/users/{user}/{i}"] = part }));
        Assert.Equal(CloudError.TooMany, error);

        var results = Enumerable.Range(0, 60)
            .Select(static i => new Intruder("10.0.0.9").SignIn($"Crowd {i}", "my secret", isNew: true));
        // One more may be created while the test runs.
        Assert.InRange(results.Count(static result => result == SignInResult.Success), 50, 52);
    }

    [Fact]
    public void Nonsense_ends_at_the_door()
    {
        var eve = new Intruder("10.0.0.2");
        Assert.NotEqual(ResponseStatus.Success, eve.SendRaw(PlayersOpCodes.Request, []));
        Assert.NotEqual(ResponseStatus.Success, eve.SendRaw(PlayersOpCodes.Request, [0, 1, 2, 3]));
        Assert.NotEqual(ResponseStatus.Success, eve.SendRaw(PlayersOpCodes.Request, [2]));
        Assert.NotEqual(ResponseStatus.Success, eve.SendRaw(PlayersOpCodes.Hello, [1]));
        Assert.Equal(ResponseStatus.Error, eve.SendText("""{"$type":"unknown"}"""));
        Assert.Equal(ResponseStatus.Error, eve.SendText("null"));
        // A short message that becomes very long when it is unpacked.
        Assert.Equal(ResponseStatus.Error, eve.SendText(new string(' ', 5_000_000)));
        var stranger = new Intruder("10.0.0.4", presents: false);
        Assert.Equal(CloudError.PermissionDenied, stranger.ErrorOf(new SignInRequest("Anna", "my secret", IsNew: false)));
        while (eve.IsConnected)
            eve.SendPart(new byte[8000]);
        Assert.Equal(5, (int)anna.Ask(new ReadRequest($"/users/{annasUser}/timestamp"))[0]!);
    }

    /// <summary>A device that speaks the service's language and keeps to no rule.</summary>
    private sealed class Intruder
    {
        private readonly MemoryClientSocket socket;
        private readonly SecretLine line;
        private readonly string token = Convert.ToHexString(RandomNumberGenerator.GetBytes(32));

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
            Player = outcome.Player ?? Player;
            return outcome.Result;
        }

        /// <summary>A request to store something as this device's settings.</summary>
        public WriteRequest Keep(string settings) =>
            new(new Dictionary<string, JsonNode?> { [$"/devices/{EnterRequest.IdOf(token)}"] = settings });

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
            socket.SendMessage(PlayersOpCodes.Request, [1, .. data]);
            GameLoop.Step();
        }

        private string Exchange(PlayersRequest request)
        {
            var answer = new Parts();
            var part = SendAll(line.Close(JsonSerializer.Serialize(request)));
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
            foreach (var part in parts[..^1])
                socket.SendMessage(PlayersOpCodes.Request, part);
            return Send(PlayersOpCodes.Request, parts[^1]);
        }

        private (ResponseStatus Status, byte[] Data) Send(short opCode, byte[] data)
        {
            (ResponseStatus, byte[])? answer = null;
            socket.SendMessage(opCode, data, (status, response) => answer = (status, response.AsBytes()));
            // The master server's disk takes real time. Game time must not run ahead of it, or the request would end by timeout.
            for (var limit = DateTime.UtcNow.AddSeconds(60); answer is null && DateTime.UtcNow < limit; Thread.Sleep(1))
                GameLoop.Step(0.001);
            return answer ?? throw new InvalidOperationException("The master server doesn't answer.");
        }
    }
}
