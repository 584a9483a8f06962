/*
 * Checks how the master server spreads games over machines, how a player's program reaches a game
 * server, and when a game server or spawner ends itself. One process plays all these roles:
 * AddMachine registers spawners over the test's connection, Spawners starts games directly in the
 * master's module, and GameLoop carries the messages between them in simulated time. Tests of a
 * player's connection put Way in place of the network, so that they decide when a server answers.
 * The program's arguments and the transport factory are static, so Dispose puts back the values
 * that the fields have kept.
 */
using Ironvale.Engine.Multiplayer;
using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Modules.Games;
using Ironvale.MasterServer.Modules.Spawners;
using Ironvale.MasterServer.Tests.Network;
using Ironvale.Match;
using Ironvale.Online.Regions;
using Ironvale.Online.Rooms;
using Ironvale.Online.Spawning;

namespace Ironvale.Tests.Online;

/// <summary>The machines on which game servers run, and how players connect to them.</summary>
public sealed class MachineTests : OnlineScreenTest
{
    /// <summary>
    /// Field initializers run before the base class's constructor, so both fields hold the values
    /// from before any setup of this test.
    /// </summary>
    private readonly SvmArgs processArguments = Svm.Args;
    private readonly Func<ITransport> makeTransport = NetSession.MakeTransport;

    /// <summary>
    /// Has to precede the tests' registrations, which come from ordinary connections instead of
    /// processes that a spawner has started.
    /// </summary>
    public MachineTests() => LetAnybodyServe(Master.Object);

    private SpawnersModule Spawners => Master.GetModule<SpawnersModule>()!;

    public override void Dispose()
    {
        Svm.Args = processArguments;
        NetSession.MakeTransport = makeTransport;
        base.Dispose();
    }

    [Fact]
    public void The_master_tells_operators_of_each_machine_its_games_and_free_places()
    {
        AddMachine("10.0.0.7", "europe-west2-a", places: 3);
        Spawners.Spawn([], "europe-west2-a");
        // Only the first address belongs to a registered machine; the second room must not appear
        // among that machine's games.
        foreach (var address in (string[])["10.0.0.7", "10.0.0.8"])
            Svm.Server.Rooms.RegisterRoom(new RoomOptions { RoomIp = address, MaxPlayers = 8 }, static (_, _) => { });
        GameLoop.StepFor(0.1);
        MasterServerInfoPacket? info = null;
        new RegionsServerInfoClient(Svm.Connection).GetServerInfo((found, _) => info = found);
        GameLoop.StepFor(0.1);
        var machine = info!.entries[0];
        // One of the 3 places is taken by the spawned game, which leaves 2 free. The registered
        // rooms take none.
        Assert.Equal(("10.0.0.7", 2, 3), (machine.Ip, machine.freeSlots, machine.maxSlots));
        Assert.Equal(0, Assert.Single(machine.runningGameServer).playesCount);
        // Regions without a machine follow.
        Assert.Equal(4, info.entries.Select(static entry => entry.continentCode).Distinct().Count());
        // Together with the line above, this means one entry per continent: the machine's and
        // three without a machine.
        Assert.Equal(4, info.entries.Count);
    }

    [Fact]
    public void Operators_see_a_game_under_the_spawner_that_has_started_it()
    {
        // Both machines have the same address, so the address cannot tell which of them runs the
        // game.
        AddMachine("10.0.0.7", "europe-west2-a", places: 3);
        AddMachine("10.0.0.7", "europe-west2-a", places: 3);
        // Names the second spawner explicitly instead of a region, so the game must later appear
        // in the second entry.
        var task = Spawners.Spawn([], "", Spawners.GetSpawners()[1]);
        // Plays the spawned process with a connection of its own. It shows its spawn id and code
        // before it registers the room, so that the master can link the room to the task.
        var game = new MemoryClientSocket();
        game.Connect("", 5000);
        new SvmSpawnersServer(game).RegisterSpawnedProcess(task.SpawnId, task.UniqueCode, static (_, _) => { });
        new SvmRoomsServer(game).RegisterRoom(new RoomOptions { RoomIp = "10.0.0.7" }, static (_, _) => { });
        GameLoop.StepFor(0.1);
        MasterServerInfoPacket? info = null;
        new RegionsServerInfoClient(Svm.Connection).GetServerInfo((found, _) => info = found);
        GameLoop.StepFor(0.1);
        Assert.Equal([0, 1], info!.entries.Take(2).Select(static entry => entry.runningGameServer.Length));
    }

    [Fact]
    public void Players_can_measure_the_way_to_each_machine_of_an_unknown_region()
    {
        AddMachine("10.0.0.7", "International", places: 1);
        AddMachine("10.0.0.8", "International", places: 1);
        RegionsServerInfoPacket? info = null;
        new RegionsServerInfoClient(Svm.Connection).GetRegionsInfo((found, _) => info = found);
        GameLoop.StepFor(0.1);
        // Entries with an empty address stand for regions without a machine. Both machines must
        // remain, although they share a region.
        Assert.Equal(["10.0.0.7", "10.0.0.8"], info!.entries.Select(static entry => entry.Ip).Where(static ip => ip.Length > 0));
    }

    [Fact]
    public void A_match_begins_in_the_first_wished_region_with_a_free_place_and_else_anywhere()
    {
        // The machine outside the wished regions is registered first, so simply taking the first
        // free one would fail. With one place each, the first game fills Europe, the second the
        // USA, and the third finds both full and goes to Asia.
        AddMachine("10.0.0.9", "asia-east1-a", places: 1);
        AddMachine("10.0.0.7", "europe-west2-a", places: 1);
        AddMachine("10.0.0.8", "us-central1-a", places: 1);
        Assert.Equal(
            ["10.0.0.7", "10.0.0.8", "10.0.0.9"],
            Enumerable.Range(0, 3).Select(_ =>
                Spawners.Spawn([], "europe-west2-a;us-central1-a")!.Spawner.Options.MachineIp));
    }

    [Fact]
    public void A_player_shows_the_ticket_at_its_address_and_a_closed_door_is_reported()
    {
        // Does not open until told, so the test can look at the requested address before any
        // ticket is sent.
        var way = new Way();
        NetSession.MakeTransport = () => way;
        var network = new SceneObject("Network");
        network.Add<NetSession>();
        var connector = network.Add(new KvLanvexRoomConnector { m_ConnectionFailedScene = "Menu" });
        Scenes.Register("Menu", static () => new EmptyScene());
        connector.ConnectToGame(new RoomAccessPacket { RoomIp = "10.0.0.7", RoomPort = 1503, Token = "ticket" });
        GameLoop.StepFor(1);
        Assert.Equal("10.0.0.7:1503", way.Asked);
        way.Opens = true;
        GameLoop.StepFor(0.5);
        // Searches the raw bytes for the ticket, wherever it stands in a packet, so the test does
        // not depend on the packet's layout.
        Assert.Contains(way.Sent, static packet => packet.AsSpan().IndexOf("ticket"u8) >= 0);
    }

    [Fact]
    public void A_player_whose_game_server_does_not_answer_is_back_in_the_menu_and_reads_that()
    {
        NetSession.MakeTransport = static () => new Way();
        var network = new SceneObject("Network");
        network.Add<NetSession>();
        var connector = network.Add(new KvLanvexRoomConnector { m_ConnectionFailedScene = "Menu" });
        Scenes.Register("Menu", static () => new EmptyScene());
        connector.ConnectToGame(new RoomAccessPacket { RoomIp = "10.0.0.7", RoomPort = 1503, Token = "ticket" });
        // No scene has been loaded after 4 seconds, and after 6 the menu is there with a message,
        // so the connector gives up between these times.
        GameLoop.StepFor(4);
        Assert.Equal("", Scenes.ActiveName);
        GameLoop.StepFor(2);
        Assert.Equal(("Menu", true), (Scenes.ActiveName, Windows.AnyModalActive()));
    }

    [Theory]
    [InlineData(GameConsts.K_RANDOM_SCENE)]
    [InlineData("LanternBay")]
    public void A_game_server_loads_the_map_that_its_options_name_or_any(string map)
    {
        Svm.Args = new SvmArgs(["test", "-svmLoadScene", map]);
        new SceneObject("Server").Add<KvQuickGameServerScene>();
        GameLoop.StepFor(1);
        // For a named map the list holds just that name, so Contains demands equality; for the
        // random choice any map of the multiplayer list will do.
        Assert.Contains(Scenes.ActiveName, map == "LanternBay"
            ? [map]
            : GameSettings.Instance!.multiPlayerMapList.itemList.Select(static one => one.sceneName));
        Assert.True(GameSettings.Instance!.isOnline);
    }

    [Theory]
    [InlineData(12, true)]
    [InlineData(1_000_000_000, false)]
    public void A_game_server_ends_instead_of_serving_a_match_that_cannot_be(int places, bool serves)
    {
        AddMachine("10.0.0.7", "europe-west2-a", places: 1);
        var match = MatchGame.Create() with { Scene = "LanternBay", MaxSize = places };
        // The match travels as text in the spawn task's properties, from which the starting server
        // has to read it.
        var task = Spawners.Spawn(new() { [GameConsts.k_matchGameProp] = match.SerializeB64() }, "europe-west2-a")!;
        GameLoop.StepFor(0.1);
        var isServing = false;
        KvLanvexServerStarter.StartSpawned(task.SpawnId, task.UniqueCode, -1, () => isServing = true);
        GameLoop.StepFor(0.1);
        // Exactly one of the two must happen: with 12 places the callback runs and the program
        // goes on, with 1,000,000,000 the program ends and the callback never runs.
        Assert.Equal((serves, !serves), (isServing, GameLoop.IsQuitting));
    }

    [Fact]
    public void A_game_server_ends_if_it_does_not_reach_its_master()
    {
        Svm.Connection.Disconnect();
        new SceneObject("Server").Add<EndsWithMaster>();
        // The program may still wait after 14 seconds and must have ended after 16, which encloses
        // its limit for reaching the master.
        GameLoop.StepFor(14);
        Assert.False(GameLoop.IsQuitting);
        GameLoop.StepFor(2);
        Assert.True(GameLoop.IsQuitting);
    }

    [Fact]
    public void A_game_server_that_loses_its_master_ends_even_if_it_has_only_begun_to_load_its_map()
    {
        new SceneObject("Server").Add<EndsWithMaster>();
        GameLoop.StepFor(1);
        Scenes.Register("Map", static () => new EmptyScene());
        Scenes.Load("Map");
        GameLoop.StepFor(1);
        Assert.False(GameLoop.IsQuitting);
        Svm.Connection.Disconnect();
        // A single frame has to be enough: after a lost connection there is no waiting time as
        // there is for a first one. The scene loaded in between must not have stopped the watch.
        GameLoop.Step();
        Assert.True(GameLoop.IsQuitting);
    }

    [Fact]
    public void A_game_server_that_the_master_has_given_up_meanwhile_ends()
    {
        AddMachine("10.0.0.7", "europe-west2-a", places: 1);
        Svm.Args = new SvmArgs(["test", Svm.Args.Names.SpawnCode, "code"]);
        var task = Spawners.Spawn([], "europe-west2-a")!;
        // The task ends before its process reports, as when a machine starts a game too slowly.
        // The id and code are then no longer accepted, and the callback fails the test if the
        // match is served anyway.
        task.End();
        KvLanvexServerStarter.StartSpawned(task.SpawnId, task.UniqueCode, -1, static () => Assert.Fail("It serves the match."));
        GameLoop.StepFor(0.1);
        Assert.True(GameLoop.IsQuitting);
    }

    [Fact]
    public void A_spawner_with_an_empty_address_ends_instead_of_starting_games_out_of_reach()
    {
        Svm.Args = new SvmArgs(["test", "-svmStartSpawner", "-svmMachineIp", ""]);
        new SceneObject("Spawner").Add<KvSpawnerBehaviour>();
        GameLoop.Step();
        // Makes sure that Run returns even if the spawner has not ended by itself. The expected
        // exit code 1 has to come from the spawner's own, earlier end.
        GameLoop.Quit("the test is over");
        Assert.Equal(1, GameLoop.Run());
    }

    private static void AddMachine(string address, string region, int places)
    {
        Svm.Server.Spawners.RegisterSpawner(
            new SpawnerOptions { MachineIp = address, Region = region, MaxProcesses = places }, static (_, _) => { });
        // Lets the registration reach the master, so callers can spawn at once, and successive
        // calls register their machines in that order.
        GameLoop.StepFor(0.1);
    }

    private sealed class EmptyScene : Scene
    {
        /// <summary>
        /// The name stays "Menu" even where the scene is registered as "Map", so only tests that
        /// register it as "Menu" can compare the active name.
        /// </summary>
        public override string Name => "Menu";

        protected override IEnumerable<float> Build() => [];
    }

    /// <summary>A network with one server, which may not answer.</summary>
    private sealed class Way : ITransport
    {
        /// <summary>
        /// Remembers that the opening has been reported, so that it is reported once.
        /// </summary>
        private bool isOpen;

        public string Asked { get; private set; } = "";

        public bool Opens { get; set; }

        public List<byte[]> Sent { get; } = [];

        public int Port => 0;

        public bool Listen(int port, int maxLinks) => true;

        public int Connect(string address, int port)
        {
            Asked = $"{address}:{port}";
            // The same link number as in the event of TryReceive, so the opening is matched to
            // this attempt.
            return 1;
        }

        /// <summary>
        /// The span is valid only during the call, so the bytes are copied for the later check.
        /// </summary>
        public void Send(int link, ReadOnlySpan<byte> packet) => Sent.Add(packet.ToArray());

        public void Disconnect(int link) { }

        public int RoundTripTime(int link) => 0;

        /// <summary>
        /// Reports one opening after Opens is set and then nothing more, so a caller that reads
        /// until false comes to an end. The event in next counts only when the result is true.
        /// </summary>
        public bool TryReceive(out TransportEvent next)
        {
            next = new TransportEvent(TransportEventKind.Opened, 1);
            var opens = Opens && !isOpen;
            isOpen |= opens;
            return opens;
        }

        public void Dispose() { }
    }
}
