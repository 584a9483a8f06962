/*
 * Tests the life of spawn tasks in a master server that runs in memory, from the queue through
 * start, registration and completion to the end. The constructor adds the module and starts the
 * master. A test then registers one or more Spawner fakes, asks the module for tasks and moves
 * time on with GameLoop, since queued requests, time limits and messages are only handled while
 * frames run. The fakes record start and kill requests, but a process counts as started or ended
 * only when the test reports it. Other connections play game processes, clients and strangers, and
 * status texts are gathered in results for comparing their order.
 */
using Ironvale.MasterServer.Modules.Spawners;
using Ironvale.MasterServer.Tests.Network;

namespace Ironvale.MasterServer.Tests.Spawners;

public class SpawnTaskTests : MasterWorld
{
    private static readonly Dictionary<string, string> Properties = new() { ["map"] = "Desert" };

    private readonly SpawnersModule spawners;
    /// <summary>
    /// xUnit creates a new instance of the class for each test case, so this list starts empty each
    /// time, also for each stage of the theory.
    /// </summary>
    private readonly List<string> results = [];

    public SpawnTaskTests()
    {
        spawners = AddModule<SpawnersModule>();
        Master.StartServer();
    }

    [Fact]
    public void A_task_follows_its_process_from_the_queue_to_the_end()
    {
        // With one place, the second call to Spawn returns null while the first task is still
        // queued: a task takes its place when it is created, not when its process starts.
        var spawner = new Spawner(Connect(), new SpawnerOptions { MaxProcesses = 1 });
        var task = spawners.Spawn(Properties, "", "a b")!;
        task.StatusChanged += status => results.Add(status.ToString());
        task.WhenDone(done => results.Add($"done {done.FinalizationPacket!.FinalizationData["svm.roomId"]}"));
        Assert.Null(spawners.Spawn(Properties));
        // Requests go out in passes of the module, so time has to move before the spawner sees
        // anything.
        GameLoop.StepFor(0.2);
        var request = Assert.Single(spawner.Requests);
        Assert.Equal((0, 0, task.UniqueCode, "a b", "", "Desert"),
            (request.SpawnerId, request.SpawnId, request.SpawnCode, request.CustomArgs, request.OverrideExePath,
                request.Properties["map"]));
        // Sending the request does not change the status. Only the spawner's report of
        // ProcessStarted does, and the place stays taken meanwhile.
        Assert.Equal(SpawnStatus.None, task.Status);
        Assert.Null(spawners.Spawn(Properties));

        spawner.Report(SvmOpCodes.ProcessStarted, 0);
        var process = Connect();
        const string refusal = "Unauthorized: Unauthorized";
        // A known task with a wrong code is Unauthorized, while an ID without a task is Failed.
        // SpawnId is left at 0 here, which is the ID of the first task.
        Assert.Equal(
            refusal,
            Ask(process, SvmOpCodes.RegisterSpawnedProcess, new RegisterSpawnedProcessPacket { SpawnCode = "nope" }).ToString());
        Assert.Equal(
            "Failed: Invalid spawn task",
            Ask(process, SvmOpCodes.RegisterSpawnedProcess, new RegisterSpawnedProcessPacket { SpawnId = 5 }).ToString());
        var properties = Ask(process, SvmOpCodes.RegisterSpawnedProcess, new RegisterSpawnedProcessPacket
        {
            SpawnCode = task.UniqueCode,
        });
        // The answer to a successful registration carries the properties the task was requested
        // with, which is how the process learns its map.
        Assert.Equal(Properties.ToBytes(), properties.Data);

        var ready = new SpawnFinalizationPacket { FinalizationData = new() { ["svm.roomId"] = "7" } };
        // Only the connection that has registered for the task may complete it. The same packet
        // from a new connection is refused and must not finalize the task.
        Assert.Equal(refusal, Ask(Connect(), SvmOpCodes.CompleteSpawnProcess, ready).ToString());
        Assert.Equal(ResponseStatus.Success, Ask(process, SvmOpCodes.CompleteSpawnProcess, ready).Status);
        spawner.Report(SvmOpCodes.ProcessKilled, 0);
        // The order matters: the status becomes Finalized before the WhenDone callback runs, and
        // the callback can already read the finalization data.
        Assert.Equal(["WaitingForProcess", "ProcessRegistered", "Finalized", "done 7", "Killed"], results);
        // The report of the kill has freed the only place, so the same request that returned null
        // above succeeds now.
        Assert.NotNull(spawners.Spawn(Properties));
    }

    [Theory]
    [InlineData("requested")]
    [InlineData("sent to the spawner")]
    [InlineData("started")]
    [InlineData("registered")]
    [InlineData("ready")]
    public void A_game_server_can_be_ended_at_each_stage_and_is_over_once(string stage)
    {
        var spawner = new Spawner(Connect(), new SpawnerOptions { MaxProcesses = 1 });
        var process = Connect();
        var game = spawners.Spawn(Properties)!;
        game.Ready += _ => results.Add("ready");
        game.Over += _ => results.Add("over");
        // Each step brings the game one stage further and relies on those before it, for example
        // registration on a task whose code is known and completion on the registered connection.
        Action[] steps =
        [
            () => GameLoop.StepFor(0.2),
            () => spawner.Report(SvmOpCodes.ProcessStarted, 0),
            () => Ask(
                process, SvmOpCodes.RegisterSpawnedProcess, new RegisterSpawnedProcessPacket { SpawnCode = game.UniqueCode }),
            () => Ask(process, SvmOpCodes.CompleteSpawnProcess, new SpawnFinalizationPacket()),
        ];
        // The position of the stage is the number of steps to run. "requested" gives 0, so the
        // game is ended in the queue, and "started" gives 2, so the request is sent and the start
        // reported, but nothing registers.
        var done = Array.IndexOf(["requested", "sent to the spawner", "started", "registered", "ready"], stage);
        foreach (var step in steps[..done])
            step();
        game.End();
        // The second call must have no effect: one kill request and one Over are expected below.
        game.End();
        GameLoop.StepFor(0.2);
        // The kill request goes out at each stage, even for a game whose start request had not
        // been sent.
        Assert.Equal([0], spawner.Kills);
        spawner.Report(SvmOpCodes.ProcessKilled, 0);
        // The report of the kill and the loss of the connection both come after the end, and
        // neither may raise Over again.
        process.Disconnect();
        GameLoop.StepFor(0.2);
        // Ready is raised only if the process completed before the end, and then it comes before
        // Over.
        Assert.Equal(stage == "ready" ? ["ready", "over"] : ["over"], results);
        // The one place is free again exactly once, although the end was signalled several times.
        Assert.Equal(1, game.Spawner.FreeSlots);
    }

    [Fact]
    public void A_process_that_leaves_the_master_and_does_not_end_is_ended()
    {
        var spawner = new Spawner(Connect(), new SpawnerOptions());
        var game = spawners.Spawn(Properties)!;
        GameLoop.StepFor(0.2);
        spawner.Report(SvmOpCodes.ProcessStarted, 0);
        var process = Connect();
        Ask(process, SvmOpCodes.RegisterSpawnedProcess, new RegisterSpawnedProcessPacket { SpawnCode = game.UniqueCode });
        process.Disconnect();
        GameLoop.StepFor(9);
        // The game is over as soon as its process has left, but the process gets time to quit by
        // itself. After 9 seconds no kill has been sent, after 12 it has.
        Assert.Equal((true, 0), (game.IsOver, spawner.Kills.Count));
        GameLoop.StepFor(3);
        Assert.Equal([0], spawner.Kills);
    }

    [Fact]
    public void Reports_count_once_and_only_from_the_spawner_itself()
    {
        var spawner = new Spawner(Connect(), new SpawnerOptions { MaxProcesses = 5 });
        var stranger = Connect();
        var task = spawners.Spawn(Properties)!;
        GameLoop.StepFor(0.2);
        // These messages carry a valid task ID but come from a connection that is not the spawner,
        // so neither the status nor the count may move.
        stranger.SendMessage(SvmOpCodes.ProcessStarted, 0);
        stranger.SendMessage(SvmOpCodes.UpdateSpawnerProcessesCount, new IntPairPacket { B = 4 });
        stranger.SendMessage(SvmOpCodes.ProcessKilled, 0);
        GameLoop.Step();
        Assert.Equal((SpawnStatus.None, 0), (task.Status, task.Spawner.ProcessesRunning));

        spawner.Report(SvmOpCodes.ProcessStarted, 0);
        // The repeated report is not counted: one process of five leaves four places.
        spawner.Report(SvmOpCodes.ProcessStarted, 0);
        Assert.Equal((1, 4), (task.Spawner.ProcessesRunning, task.Spawner.FreeSlots));
        spawner.Report(SvmOpCodes.ProcessKilled, 0);
        // The second report must not take the count below zero. It is logged as a complaint
        // instead.
        spawner.Report(SvmOpCodes.ProcessKilled, 0);
        Assert.Equal(0, task.Spawner.ProcessesRunning);
        Assert.Contains(Complaints, text => text.Contains("[SpawnTask: id - 0] always killed!!"));
    }

    [Fact]
    public void A_start_that_failed_frees_its_place_and_no_other()
    {
        var spawner = new Spawner(Connect(), new SpawnerOptions { MaxProcesses = 2 });
        // This game with ID 0 runs during the whole test and holds one of the two places, so a
        // place freed twice by the other game would show in the count.
        spawners.Spawn(Properties);
        GameLoop.StepFor(0.2);
        spawner.Report(SvmOpCodes.ProcessStarted, 0);
        // The fake reads Answer at each request, so the first start succeeded and the next one
        // fails.
        spawner.Answer = ResponseStatus.Failed;
        var task = spawners.Spawn(Properties)!;
        GameLoop.StepFor(0.3);
        Assert.Equal(SpawnStatus.Aborted, task.Status);
        // The failed start has already given its place back. A late report for ID 1 must not free
        // another: one process runs and one of two places is free.
        spawner.Report(SvmOpCodes.ProcessKilled, 1);
        Assert.Equal((1, 1), (task.Spawner.ProcessesRunning, task.Spawner.FreeSlots));
        // A task that was aborted can still be killed, which moves its status from Aborted to
        // Killed.
        task.KillSpawnedProcess();
        GameLoop.StepFor(0.1);
        Assert.Equal(SpawnStatus.Killed, task.Status);
    }

    [Fact]
    public void A_slow_start_is_waited_for_and_a_hanging_one_is_ended()
    {
        var spawner = new Spawner(Connect(), new SpawnerOptions());
        var task = spawners.Spawn(Properties)!;
        GameLoop.StepFor(0.2);
        spawner.Report(SvmOpCodes.ProcessStarted, 0);
        // A process that was started but has not registered is left alone for at least 150
        // seconds. By 210 seconds the task is aborted and the kill is sent.
        GameLoop.StepFor(150);
        Assert.Equal(SpawnStatus.WaitingForProcess, task.Status);
        Assert.Empty(spawner.Kills);

        GameLoop.StepFor(60);
        Assert.True(task.IsAborted);
        Assert.Equal([0], spawner.Kills);
    }

    [Fact]
    public void A_task_aborted_in_the_queue_is_never_sent()
    {
        var spawner = new Spawner(Connect(), new SpawnerOptions());
        var tasks = Enumerable.Range(0, 3).Select(_ => spawners.Spawn(Properties)!).ToArray();
        // The tasks have the IDs 0, 1 and 2, and the middle one is aborted before any frame has
        // run. The queue must skip it and go on to the next.
        tasks[1].Abort();
        GameLoop.StepFor(1);
        Assert.Equal([0, 2], spawner.Requests.Select(request => request.SpawnId));
        // The spawner is told to kill ID 1 all the same. The fake only acknowledges this and
        // reports no end, so the status stays Aborted and does not become Killed.
        Assert.Equal([1], spawner.Kills);
        Assert.Equal(SpawnStatus.Aborted, tasks[1].Status);
    }

    [Fact]
    public void A_spawner_starts_one_process_per_pass_and_at_most_eight_at_a_time()
    {
        var spawner = new Spawner(Connect(), new SpawnerOptions());
        for (var i = 0; i < 12; i++)
            spawners.Spawn(Properties);
        // Two requests in a quarter of a second show that the queue is worked off one per pass and
        // not all at once.
        GameLoop.StepFor(0.25);
        Assert.Equal(2, spawner.Requests.Count);
        GameLoop.StepFor(3);
        // Three seconds would be enough for all twelve at that pace, so what stops at eight is the
        // limit on starts that are still under way.
        Assert.Equal(8, spawner.Requests.Count);
        // A start that is reported no longer counts towards the eight, which lets exactly one more
        // request out. The last three stay in the queue.
        spawner.Report(SvmOpCodes.ProcessStarted, 3);
        GameLoop.StepFor(1);
        Assert.Equal(9, spawner.Requests.Count);
    }

    [Fact]
    public void The_spawner_with_most_free_places_in_the_region_is_chosen_and_one_without_limit_last()
    {
        // Spawners get their IDs in the order they register: 0 has no limit, 1 has one place, 2
        // has two and 3 is in Asia with nine.
        new Spawner(Connect(), new SpawnerOptions { Region = "Europe" });
        new Spawner(Connect(), new SpawnerOptions { Region = "Europe", MaxProcesses = 1 });
        new Spawner(Connect(), new SpawnerOptions { Region = "Europe", MaxProcesses = 2 });
        new Spawner(Connect(), new SpawnerOptions { Region = "Asia", MaxProcesses = 9 });
        // Spawner 2 has two free places and goes first. Then 1 and 2 have one each and 1 is taken,
        // then 2 again. With both full, the one without a limit takes the rest.
        Assert.Equal(
            [2, 1, 2, 0, 0], Enumerable.Range(0, 5).Select(_ => spawners.Spawn(Properties, "Europe")!.Spawner.SpawnerId));
        // An empty region means all regions, so the nine free places in Asia win.
        Assert.Equal(3, spawners.Spawn(Properties)!.Spawner.SpawnerId);
        Assert.Null(spawners.Spawn(Properties, "Moon"));
        Assert.Contains(Complaints, text => text.Contains("No spawner was returned after filtering. Region: Moon"));
    }

    [Fact]
    public void A_lost_spawner_ends_the_tasks_whose_process_had_not_registered()
    {
        var spawner = new Spawner(Connect(), new SpawnerOptions());
        var waiting = spawners.Spawn(Properties)!;
        var running = spawners.Spawn(Properties)!;
        var process = Connect();
        // Only the second task, with ID 1, gets a registered process. The first stays without one
        // and depends on the spawner.
        Ask(process, SvmOpCodes.RegisterSpawnedProcess, new RegisterSpawnedProcessPacket
        {
            SpawnId = 1,
            SpawnCode = running.UniqueCode,
        });
        spawner.Socket.Disconnect();
        GameLoop.Step();
        // Without its spawner a process that has not registered can't be followed, so that task is
        // Killed. A registered one has its own connection to the master and keeps its status.
        Assert.Equal((SpawnStatus.Killed, SpawnStatus.ProcessRegistered), (waiting.Status, running.Status));
        Assert.Null(spawners.Spawn(Properties));
        // A process that loses the master server ends by itself.
        running.End();
        // No spawner is left to carry out a kill, so ending the game closes the connection of its
        // process.
        GameLoop.Step();
        Assert.False(process.IsConnected);
    }

    [Fact]
    public void The_code_makes_one_process_trusted_until_that_leaves()
    {
        new Spawner(Connect(), new SpawnerOptions());
        var task = spawners.Spawn(Properties)!;
        var register = new RegisterSpawnedProcessPacket { SpawnCode = task.UniqueCode };
        var process = Connect();
        var copy = Connect();
        var again = Connect();
        Ask(process, SvmOpCodes.RegisterSpawnedProcess, register);
        // A second connection with the right code gets a success too, but no permission level.
        // Only the first is raised to 1, as the next assertion shows.
        Assert.Equal(ResponseStatus.Success, Ask(copy, SvmOpCodes.RegisterSpawnedProcess, register).Status);
        Assert.Equal(
            (1, 0),
            (Ask(process, SvmOpCodes.RequestPermissionLevel).Number, Ask(copy, SvmOpCodes.RequestPermissionLevel).Number));
        // The copy is not the process of the task, so its leaving changes nothing. The game is
        // over when the first connection goes.
        copy.Disconnect();
        GameLoop.Step();
        Assert.False(task.IsOver);
        process.Disconnect();
        GameLoop.Step();
        Assert.True(task.IsOver);
        // Once the game is over the code is spent and no longer raises the level of a connection.
        Ask(again, SvmOpCodes.RegisterSpawnedProcess, register);
        Assert.Equal(0, Ask(again, SvmOpCodes.RequestPermissionLevel).Number);
    }

    [Fact]
    public void A_client_follows_and_aborts_the_process_it_asked_for()
    {
        var spawner = new Spawner(Connect(), new SpawnerOptions());
        Svm.Connection.Connect("", 5000);
        SpawnRequestController? request = null;
        Svm.Client.Spawners.RequestSpawn(Properties, "", (controller, _) => request = controller);
        // The first request is still active, so this one is refused and its error becomes the
        // first entry in results.
        Svm.Client.Spawners.RequestSpawn(Properties, "", (_, error) => results.Add(error!));
        GameLoop.StepFor(0.2);
        request!.StatusChanged += status => results.Add(status.ToString());
        // Nothing has completed the task yet, so the callback gets an error instead of data.
        request.GetFinalizationData((_, error) => results.Add(error!));
        GameLoop.Step();
        request.Abort((isSuccessful, _) => results.Add($"aborted {isSuccessful}"));
        GameLoop.StepFor(0.1);
        // The client sees Aborting before the answer to its abort, and Aborted only after it, so a
        // status handler has to expect both.
        Assert.Equal(
            ["You already have an active request", "Task has no completion data", "Aborting", "aborted True", "Aborted"],
            results);
        Assert.Equal((SpawnStatus.Aborted, 0), (request.Status, Assert.Single(spawner.Kills)));
        // The task exists, but this connection did not request it and may not read its data. In
        // the next line the connection has no request of its own, so there is nothing to abort.
        Assert.Equal("Unauthorized: You're not the requester", Ask(Connect(), SvmOpCodes.GetSpawnFinalizationData, 0).ToString());
        Assert.Equal("Failed: There's nothing to abort", Ask(Connect(), SvmOpCodes.AbortSpawnRequest, 0).ToString());
    }

    [Fact]
    public void A_client_reads_where_the_game_runs_and_can_not_abort_it_any_more()
    {
        var spawner = new Spawner(Connect(), new SpawnerOptions());
        Svm.Connection.Connect("", 5000);
        SpawnRequestController? request = null;
        Svm.Client.Spawners.RequestSpawn(Properties, "", (controller, _) => request = controller);
        GameLoop.StepFor(0.2);
        var task = spawners.GetSpawnTask(request!.SpawnId)!;
        // The task is completed directly, in place of a game process that registers and sends its
        // packet.
        task.OnFinalized(new SpawnFinalizationPacket { FinalizationData = new() { ["svm.roomId"] = "7" } });
        request.GetFinalizationData((data, _) => results.Add(data!["svm.roomId"]));
        request.Abort((_, error) => results.Add(error!));
        GameLoop.StepFor(0.1);
        // Aborting a finalized task has no effect, not even on the master itself: the status stays
        // Finalized and no kill is sent. End is the call that stops a game at this stage.
        task.Abort();
        GameLoop.StepFor(0.1);
        Assert.Equal(["7", "You can't abort a completed request"], results);
        Assert.Equal(SpawnStatus.Finalized, task.Status);
        Assert.Empty(spawner.Kills);
    }

    [Fact]
    public void A_process_that_was_given_up_is_neither_trusted_nor_used_when_it_is_ready_after_all()
    {
        new Spawner(Connect(), new SpawnerOptions());
        var task = spawners.Spawn(Properties)!;
        GameLoop.StepFor(0.2);
        // The task is given up after the request was sent, so a process could still come up and
        // present a code that was once right.
        task.Abort();
        GameLoop.StepFor(0.1);
        var process = Connect();
        var register = new RegisterSpawnedProcessPacket { SpawnCode = task.UniqueCode };
        Assert.Equal(ResponseStatus.Failed, Ask(process, SvmOpCodes.RegisterSpawnedProcess, register).Status);
        // The refused process keeps permission level 0, and its completion below must not bring
        // the aborted task back.
        Assert.Equal((0, true), (Ask(process, SvmOpCodes.RequestPermissionLevel).Number, task.IsAborted));
        Ask(process, SvmOpCodes.CompleteSpawnProcess, new SpawnFinalizationPacket());
        Assert.True(task.IsAborted);
    }

    [Fact]
    public void Players_at_one_address_run_a_limited_number_of_games()
    {
        spawners.MostOfOneAddress = 2;
        new Spawner(Connect(), new SpawnerOptions());
        // These connections exist only to give the master a peer at each address, which PeerAt
        // then looks up.
        Connect("10.0.0.8");
        Connect("10.0.0.9");
        var ann = PeerAt("10.0.0.8");
        var bob = PeerAt("10.0.0.9");
        var first = Spawn(ann)!;
        var second = Spawn(ann)!;
        Assert.Null(Spawn(ann));
        Assert.NotNull(Spawn(bob));
        // A game counts for the addresses of all its players, or two addresses together would have no limit.
        var shared = Spawn(ann, bob)!;
        Assert.Null(Spawn(bob, ann));
        // A game that was given up at once counts for a minute all the same.
        shared.End();
        first.End();
        // Only the second game still runs, yet the two that were ended count as well because they
        // are less than a minute old.
        Assert.Null(Spawn(ann));
        // After the minute just the second game counts, so Ann can start one more and is then at
        // the limit of two again.
        GameLoop.StepFor(61);
        Assert.NotNull(Spawn(ann));
        Assert.Null(Spawn(ann));
        // This game is older than a minute, so its place under the limit is free as soon as it
        // ends. The minute runs from the start of a game, not from its end.
        second.End();
        Assert.NotNull(Spawn(ann));
    }

    [Fact]
    public void Players_at_one_address_leave_places_to_others_on_full_machines()
    {
        new Spawner(Connect(), new SpawnerOptions { MaxProcesses = 3 });
        new Spawner(Connect(), new SpawnerOptions { MaxProcesses = 2 });
        // The two spawners offer five places together, and each player gets an address of its own
        // so that their games are counted apart.
        IPeer[] players = [.. Enumerable.Range(0, 4).Select(i =>
        {
            Connect($"10.0.0.{i}");
            return PeerAt($"10.0.0.{i}");
        })];
        List<SpawnTask> games = [];
        // The loop ends when the player is refused. With two games and three free places a third
        // is still granted, but with three games and two free places no more are.
        while (Spawn(players[0]) is { } game)
            games.Add(game);
        Assert.Equal(3, games.Count);
        Assert.NotNull(Spawn(players[1]));
        // One place is left, and a player who already has a game must leave it to somebody without
        // one.
        Assert.Null(Spawn(players[1]));
        Assert.NotNull(Spawn(players[2]));
        // All places are taken, which isn't the fault of somebody without a game.
        Assert.Equal((null, false), (Spawn(players[3]), spawners.HaveEnough([players[3]])));
        games[0].End();
        // A place is free now, but the first player still has too many games for it. The fourth,
        // who has none, gets it.
        Assert.Null(Spawn(players[0]));
        Assert.NotNull(Spawn(players[3]));

        games[1].End();
        // Zero turns the limit off instead of forbidding games, so the player who was refused
        // before gets the free place.
        spawners.MostOfOneAddress = 0;
        Assert.NotNull(Spawn(players[0]));
    }

    [Fact]
    public void Strangers_neither_run_nor_start_games_where_a_level_is_asked_for()
    {
        // This spawner registers before the level is raised, so the client's request below is not
        // refused merely for want of a spawner.
        new Spawner(Connect(), new SpawnerOptions());
        spawners.CreateSpawnerPermissionLevel = 1;
        Assert.Equal(
            "Unauthorized: Insufficient permissions",
            Ask(Connect(), SvmOpCodes.RegisterSpawner, new SpawnerOptions()).ToString());
        Assert.Equal(
            "Unauthorized: Unauthorized",
            Ask(Connect(), SvmOpCodes.ClientsSpawnRequest, new ClientsSpawnRequestPacket()).ToString());
    }

    [Fact]
    public void Codes_can_not_be_guessed_and_guesses_end_no_game()
    {
        new Spawner(Connect(), new SpawnerOptions());
        var task = spawners.Spawn(Properties)!;
        for (var strangers = 0; strangers < 5; strangers++)
        {
            // The wrong codes are sent with SpawnId 0, the ID of the existing task. By the third
            // one the connection is closed, but the task goes on.
            var stranger = Connect();
            for (var guess = 0; guess < 3; guess++)
                stranger.SendMessage(
                    SvmOpCodes.RegisterSpawnedProcess, new RegisterSpawnedProcessPacket { SpawnCode = $"{guess}" });
            GameLoop.StepFor(0.1);
            Assert.Equal((false, false), (stranger.IsConnected, task.IsAborted));
        }
        Assert.True(task.UniqueCode.Length > 30);
        var proof = new RegisterSpawnedProcessPacket { SpawnCode = task.UniqueCode };
        // Fifteen failed guesses by others have not locked the task: a new connection with the
        // right code is still accepted.
        Assert.Equal(ResponseStatus.Success, Ask(Connect(), SvmOpCodes.RegisterSpawnedProcess, proof).Status);

        // A client that guesses codes loses the process that it has requested itself.
        var guesser = Connect();
        var own = Ask(guesser, SvmOpCodes.ClientsSpawnRequest, new ClientsSpawnRequestPacket()).Number;
        for (var guess = 0; guess < 3; guess++)
            guesser.SendMessage(
                SvmOpCodes.RegisterSpawnedProcess, new RegisterSpawnedProcessPacket { SpawnId = own, SpawnCode = $"{guess}" });
        GameLoop.StepFor(0.1);
        // The guesser was the requester of this task, so losing its connection aborts the task.
        // The strangers above owned nothing that could be aborted.
        Assert.True(spawners.GetSpawnTask(own)!.IsAborted);
    }

    [Fact]
    public void Ended_tasks_are_forgotten_after_an_hour()
    {
        new Spawner(Connect(), new SpawnerOptions());
        spawners.Spawn(Properties)!.Abort();
        var running = spawners.Spawn(Properties)!;
        GameLoop.StepFor(1);
        // A finalized task counts as running for as long as its game is not over, so age alone
        // must not remove it.
        running.OnFinalized(new SpawnFinalizationPacket());
        Assert.NotNull(spawners.GetSpawnTask(0));
        // One frame of 4000 seconds passes the hour in a single step. The second that follows
        // gives the module time for its clearing.
        GameLoop.Step(4000);
        GameLoop.StepFor(1);
        Assert.Null(spawners.GetSpawnTask(0));
        Assert.Same(running, spawners.GetSpawnTask(1));
        // These get the IDs 2 to 1501 and end at once. The number of ended tasks is limited too:
        // ID 2 is forgotten long before its hour, the newest is kept, and so is the running task
        // 1.
        for (var i = 0; i < 1500; i++)
            spawners.Spawn(Properties)!.Abort();
        GameLoop.StepFor(0.2);
        Assert.Equal(
            (false, true, true),
            (spawners.GetSpawnTask(2) is not null, spawners.GetSpawnTask(1501) is not null,
                spawners.GetSpawnTask(1) is not null));
    }

    private SpawnTask? Spawn(params IPeer[] players) => spawners.Spawn(Properties, "", "", players);

    /// <summary>
    /// Single throws if no peer or more than one has the address, so a test may connect only once
    /// from an address it looks up.
    /// </summary>
    private IPeer PeerAt(string address) =>
        Master.ConnectedPeers.Values.Single(peer => ((BasePeer)peer).Address == address);

    /// <summary>
    /// Plays the part of a spawner, which starts game servers for the master server. This one starts none and records the
    /// requests that it receives.
    /// </summary>
    private sealed class Spawner
    {
        public Spawner(MemoryClientSocket socket, SpawnerOptions options)
        {
            Socket = socket;
            // Registration comes first and fixes the ID of the spawner, counted from 0 for each
            // new master. The options decide its region and number of places.
            Ask(socket, SvmOpCodes.RegisterSpawner, options);
            socket.SetHandler(SvmOpCodes.SpawnRequest, TestTerms.Free, message =>
            {
                Requests.Add(message.Deserialize(new SpawnRequestPacket()));
                // Answer is read when a request arrives, so a test can let one start succeed and
                // the next one fail.
                message.Respond(Answer);
            });
            socket.SetHandler(SvmOpCodes.KillSpawnedProcess, TestTerms.Free, message =>
            {
                Kills.Add(message.Deserialize(new KillSpawnedProcessPacket()).SpawnId);
                // This only confirms that the kill request arrived. The end of the process has to
                // be sent separately with Report and ProcessKilled, which is how tests cover the
                // time between the two.
                message.Respond(ResponseStatus.Success);
            });
        }

        public MemoryClientSocket Socket { get; }

        public ResponseStatus Answer { get; set; } = ResponseStatus.Success;

        public List<SpawnRequestPacket> Requests { get; } = [];

        public List<int> Kills { get; } = [];

        public void Report(short opCode, int spawnId)
        {
            // Runs one frame after sending, so the master has handled the report when this returns
            // and a test can check the result at once.
            Socket.SendMessage(opCode, spawnId);
            GameLoop.Step();
        }
    }
}
