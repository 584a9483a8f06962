using System.Globalization;
using Ironvale.Bench.Matches;
using Ironvale.Content.Maps.LanternBay;
using Ironvale.Engine.Maths;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Objects;
using Ironvale.Engine.Platform;
using Ironvale.Events;
using Ironvale.Foundation;
using Ironvale.Match;
using Ironvale.Match.Rules;
using Ironvale.Online;
using Ironvale.Profile;

namespace Ironvale.Bench;

/// <summary>
/// Measures the network traffic of one player. A match server with bots and the game of a scripted player run in real time as two
/// processes, each of which counts the bytes that it sends.
/// </summary>
internal static class PlayerTraffic
{
    private const string ServerOption = "-trafficOfServer";
    private const string PlayerOption = "-trafficOfPlayer";
    private const int Seconds = 60;

    /// <summary>Returns the bytes a second to the player and from the player.</summary>
    /// <param name="measurement">
    /// The name of the measurement to start both processes with. It has to call <see cref="TakesPart"/> first.
    /// </param>
    public static (double Down, double Up) Measure(string measurement)
    {
        var folder = Directory.CreateTempSubdirectory().FullName;
        var server = ChildProcess.Start(ChildProcess.OwnProgram, measurement, ServerOption, folder);
        var player = StartPlayer(measurement, folder);
        server.WaitForExit();
        player.WaitForExit();
        var traffic = (Read(folder, ServerOption), Read(folder, PlayerOption));
        Directory.Delete(folder, recursive: true);
        return traffic;
    }

    /// <summary>Runs the server or the player if this process was started as one of them; returns false otherwise.</summary>
    public static bool TakesPart()
    {
        if (StartOptions.ValueOf(ServerOption) is { } served)
            Serve(served);
        else if (StartOptions.ValueOf(PlayerOption) is { } joined)
            Play(joined);
        else
            return false;
        return true;
    }

    /// <summary>
    /// Starts the process of a player, who joins the server that uses the same folder, and plays until the server has measured
    /// its traffic.
    /// </summary>
    public static ChildProcess StartPlayer(string measurement, string folder) =>
        ChildProcess.Start(ChildProcess.OwnProgram, measurement, PlayerOption, folder);

    /// <summary>Waits until the server that uses this folder listens, and returns its port.</summary>
    public static int WaitForPort(string folder)
    {
        while (!File.Exists(Path.Combine(folder, nameof(NetServer.Port))))
            Thread.Sleep(10);
        return (int)Read(folder, nameof(NetServer.Port));
    }

    /// <summary>Serves a match with bots and one player until its traffic was measured for some seconds.</summary>
    public static void Serve(string folder, float seconds = Seconds, Action? whenServing = null)
    {
        CountedTransport.Install();
        Battle.StartServer();
        var network = GoToMap();
        network.Port = 0;
        network.StartServer();
        Write(folder, nameof(NetServer.Port), NetServer.Port);
        new SceneObject("Usher").Add(new Usher { Folder = folder, Seconds = seconds });
        whenServing?.Invoke();
        GameLoop.Run();
    }

    private static void Play(string folder)
    {
        CountedTransport.Install();
        Battle.StartGame();
        var network = GoToMap();
        network.Address = "127.0.0.1";
        network.Port = WaitForPort(folder);
        network.StartClient();
        new SceneObject("Player").Add(new Player { Folder = folder });
        GameLoop.Run();
    }

    private static GameNetworkManager GoToMap()
    {
        // Neither process is a host, which is server and player in one.
        Scenes.Register(nameof(LanternBay), static () => new LanternBay { IsHostedHere = false });
        Battle.StepUntil(static () => Scenes.ActiveName == LobbyManager.lobbyScene);
        // Gives the player a first tank, since only a tank that the player owns can turn its turret.
        StarterKit.GiveTo(PlayerDataManager.Instance!);
        GameSettings.Instance!.SetupMultiPlayer(
            nameof(LanternBay), MatchGame.Create() with { CurrentSize = 1, MaxSize = Battle.Places });
        TimeEventManager.PostNotification(GameConsts.k_EVENT_START_GAME, new ResultStartGame(true, "", ""));
        Scenes.Load(nameof(LanternBay));
        Battle.StepUntil(static () => Scenes.ActiveName == nameof(LanternBay));
        return Scenes.FindFirst<GameNetworkManager>()!;
    }

    // Writes a whole file in one step, so that the other process never reads half of it.
    private static void Write(string folder, string name, double number)
    {
        var file = Path.Combine(folder, name);
        File.WriteAllText(file + ".new", number.ToString(CultureInfo.InvariantCulture));
        File.Move(file + ".new", file);
    }

    private static double Read(string folder, string name) =>
        double.Parse(File.ReadAllText(Path.Combine(folder, name)), CultureInfo.InvariantCulture);

    /// <summary>Gives the player a tank, and ends the match after the measured time.</summary>
    private sealed class Usher : Component
    {
        public string Folder { get; set; } = "";

        public float Seconds { get; set; }

        protected override void OnFirstFrame() => StartRoutine(Serve());

        private IEnumerator<Wait?> Serve()
        {
            yield return Wait.Until(static () => NetServer.Connections is [{ IsReady: true }, ..]);
            var match = GameManager.Instance!;
            var vehicle = new VehicleData(PlayerDataManager.Instance!.SelectedTank);
            match.CreatePlayerTank(
                0, NetServer.Connections[0], new PlayerCard(vehicle, "Ann", Color.White, UserId: "Ann's id"), takesPart: false);
            yield return Wait.Until(() => match.state == GameState.Playing);
            ((FreeForAll)match.rulesProcessor!).killLimit = int.MaxValue;
            var (bytes, begin) = (CountedTransport.SentBytes, Clock.RealTime);
            yield return Wait.Seconds(Seconds);
            Write(Folder, ServerOption, (CountedTransport.SentBytes - bytes) / (Clock.RealTime - begin));
            GameLoop.Quit("the traffic is measured");
        }
    }

    /// <summary>Plays for as long as the server counts.</summary>
    private sealed class Player : Component
    {
        private readonly PadPlayer hand = PadPlayers.Make("good", seed: 1);
        private long bytes;
        private double begin;

        public string Folder { get; set; } = "";

        protected override void OnFrame()
        {
            if (File.Exists(Path.Combine(Folder, ServerOption)))
            {
                Write(Folder, PlayerOption, (CountedTransport.SentBytes - bytes) / (Clock.RealTime - begin));
                GameLoop.Quit("the traffic is measured");
            }
            else if (GameManager.Instance is { state: GameState.Playing })
                hand.Play();
            else
                (bytes, begin) = (CountedTransport.SentBytes, Clock.RealTime);
        }
    }
}
