using System.Diagnostics;
using System.Globalization;
using Ironvale.EndToEnd.Master;
using Ironvale.EndToEnd.Online;
using Ironvale.Engine.Multiplayer;
using Ironvale.Match;
using Ironvale.Net;
using Ironvale.Tests;
using Ironvale.Tests.Match;
using Xunit.Abstractions;

namespace Ironvale.EndToEnd.Match;

/// <summary>Floods of messages against a real match server. The test itself is the honest player.</summary>
[Collection(Turns.Alone)]
public sealed class FloodTests : GameTest
{
    private const double Seconds = 6;

    private readonly ITestOutputHelper output;
    private readonly string folder = Directory.CreateTempSubdirectory("ironvale-flood").FullName;
    private readonly string log;
    private readonly OnlineWitness witness;
    private readonly Func<ITransport> makeTransport = NetSession.MakeTransport;
    private readonly int port = Programs.FindFreePort();
    private readonly LiveLoop loop = new();
    private ChildProcess? server;

    public FloodTests(ITestOutputHelper output)
    {
        this.output = output;
        log = Path.Combine(folder, "log.txt");
        witness = new OnlineWitness("server", log);
    }

    public override void Dispose()
    {
        base.Dispose();
        server?.Kill();
        server?.WaitForExit();
        NetSession.MakeTransport = makeTransport;
        Front.ReturnFiles();
        Directory.Delete(folder, recursive: true);
    }

    [Theory]
    [InlineData("by UDP")]
    [InlineData("over websockets", "-svmWebgl")]
    public void Ten_clients_that_flood_a_match_cost_its_server_little_and_its_player_nothing(string way, params string[] options)
    {
        server = ChildProcess.Start(
            OnlineWorld.Program, [OpenMatch.Role, $"{port}", "-batchmode", "-nographics", "-logFile", log, .. options]);
        if (options.Length > 0)
            NetSession.MakeTransport = static () => new WebsocketTransport();
        Join();
        loop.StepFor(3);
        var before = Measure();
        using var strangers = new Strangers(port);
        loop.StepUntil("the strangers are there", () => strangers.Visits >= 10);
        var visits = strangers.Visits;
        var during = Measure();
        visits = strangers.Visits - visits;
        output.WriteLine($"{way}: before {before}\nduring {during}\n{visits} visits");

        // Each new connection costs the server something, so it lets in only a few per second, however often the strangers try.
        Assert.InRange(visits, 1, 20 + 10 * Seconds);
        // The allowed values are generous, because the machine may be busy with other things too.
        Assert.InRange(during.FrameMilliseconds, 0, 0.5 + 1.5 * before.FrameMilliseconds);
        Assert.InRange(during.Memory - before.Memory, int.MinValue, 60);
        Assert.InRange(during.LogKilobytes, 0, 100);
        Assert.InRange(during.LongestSilence, 0, 1 + 3 * before.LongestSilence);
        Assert.True(GameManager.s_Tanks.Single(static tank => tank.isHumanPlayer).m_PlayerIdentity!.IsLocalPlayer);

        // An honest player at the same address still gets in.
        using var friend = NetSession.MakeTransport();
        friend.Connect("127.0.0.1", port);
        TransportEvent news = default;
        loop.StepUntil("a friend gets an answer", () => friend.TryReceive(out news));
        Assert.Equal(TransportEventKind.Opened, news.Kind);
    }

    private void Join()
    {
        Front.Start("Ann");
        loop.StepUntil("the menu is there", static () => Front.IsInMenu);
        Front.GoToMap("FreeForAll", 1, 4);
        loop.StepUntil("the map is there", static () => Front.IsOnMap);
        witness.WaitFor(OpenMatch.Listening);
        var session = Scenes.FindFirst<GameNetworkManager>()!;
        session.Address = "127.0.0.1";
        session.Port = port;
        session.StartClient();
        loop.StepUntil("the match begins", static () => GameManager.Instance is { state: GameState.Playing });
    }

    private Load Measure()
    {
        var size = new FileInfo(log).Length;
        var (frames, time) = ReadFrames();
        var silence = 0.0;
        loop.StepFor(Seconds, () =>
        {
            var news = Scenes.FindAll<KvoNetworkTransform>().Max(static one => one.lastSyncTime);
            silence = Math.Max(silence, Clock.GameTime - news);
        });
        var (framesNow, timeNow) = ReadFrames();
        using var process = Process.GetProcessById(server!.Id);
        return new Load(
            (timeNow - time) / (framesNow - frames),
            process.WorkingSet64 >> 20,
            (new FileInfo(log).Length - size) >> 10,
            silence);
    }

    /// <summary>
    /// Reads the number of frames so far, and the milliseconds of processor time that the server's main thread has used.
    /// </summary>
    private (double Count, double Time) ReadFrames()
    {
        var told = witness.Lines[..^1].Last(static line => line.Contains(OpenMatch.Frames)).Split(' ');
        return (double.Parse(told[^2], CultureInfo.InvariantCulture), double.Parse(told[^1], CultureInfo.InvariantCulture));
    }

    /// <param name="FrameMilliseconds">The average processor time of a frame, in milliseconds.</param>
    /// <param name="Memory">The memory of the server, in megabytes.</param>
    /// <param name="LogKilobytes">The kilobytes that the server wrote to its log during the measurement.</param>
    /// <param name="LongestSilence">
    /// The longest time, in seconds, in which the honest player received no movement of any object.
    /// </param>
    private sealed record Load(double FrameMilliseconds, long Memory, long LogKilobytes, double LongestSilence);
}
