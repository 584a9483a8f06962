/*
 * Tests the spawner itself, the part that starts game servers on a machine, against a master
 * server in memory. Start sets the command line, adds a SpawnerBehaviour and connects, after which
 * the spawner registers with the master. Some tests only check the argument list, the ports or the
 * refusals. Others run real processes made by MakeProgram, which are short shell scripts, and wait
 * for them with StepUntil, because processes start and end outside the game loop. The settings,
 * the connection and the log belong to static members, so the order of setting up and connecting
 * matters.
 */
using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using Ironvale.MasterServer.Modules.Spawners;
using Ironvale.MasterServer.Tests.Network;

namespace Ironvale.MasterServer.Tests.Spawners;

public class SpawnerTests : MasterWorld
{
    [Fact]
    public void A_spawner_registers_with_what_the_command_line_says()
    {
        var module = AddModule<SpawnersModule>();
        Master.StartServer();
        Start("-svmMaxProcesses", "3", "-svmRegion", "Europe", "-svmMachineIp", "1.2.3.4");
        Assert.Equal(
            "PublicIp: 1.2.3.4, MaxProcesses: 3, Region: Europe, Properties: [none]",
            module.GetSpawners().Single().Options.ToString());
    }

    [Fact]
    public void A_spawner_registers_again_with_a_master_that_comes_back()
    {
        var module = AddModule(new SpawnersModule { CreateSpawnerPermissionLevel = 1 });
        Master.Permissions.Add(new ServerBehaviour.PermissionEntry("key", 1));
        Master.StartServer();
        var spawner = Start();
        // The master asks for level 1 and the spawner has no key yet, so it is connected but not
        // registered.
        Assert.False(module.GetSpawners().Count > 0);
        spawner.PermissionKey = "key";
        // Two rounds show that registering again works each time and not just after the first loss
        // of the connection.
        for (var i = 1; i < 3; i++)
        {
            Svm.Connection.Disconnect();
            // The master needs a frame to notice the lost connection and drop the spawner. Without
            // it the next registration could not be told from the old one.
            GameLoop.Step();
            Assert.Empty(module.GetSpawners());
            Svm.Connection.Connect("", 5000);
            GameLoop.StepFor(0.1);
            Assert.Equal("PublicIp: xxx.xxx.xxx.xxx, MaxProcesses: 5, Region: International, Properties: [none]",
                module.GetSpawners().Single().Options.ToString());
        }
    }

    [Fact]
    public void A_process_gets_exactly_the_specified_arguments()
    {
        AddModule<SpawnersModule>();
        Master.StartServer();
        Start("-svmWebgl", "-svmDestroyUi", "-svmMachineIp", "1.2.3.4", "-batchmode");
        // The values contain spaces, a semicolon and shell syntax on purpose. They must reach the
        // process as plain arguments, with no shell reading them.
        var packet = new SpawnRequestPacket
        {
            SpawnId = 7,
            SpawnCode = "ab12cd",
            CustomArgs = "-svmLobbyId  3 \"two words\" $(reboot) \"\"",
            Properties = new() { ["svm.sceneName"] = "Desert; rm", ["svm.exePath"] = "/bin/sh" },
        };
        // The whole list is compared, including its order. "two words" in quotes stays one
        // argument, the double space adds none, "" gives an empty one and $(reboot) is passed on
        // as text. The svm.exePath property appears nowhere in it.
        Assert.Equal(
            [
                "-batchmode", "-nographics", "-svmWebgl", "-svmLoadScene", "Desert; rm", "-svmMasterIp", "10.0.0.1",
                "-svmMasterPort", "5000", "-svmSpawnId", "7", "-svmAssignedPort", "1501", "-svmMachineIp", "1.2.3.4",
                "-svmDestroyUi", "-svmSpawnCode", "ab12cd", "-logFile", "log_ab12cd.txt", "-svmLobbyId", "3", "two words",
                "$(reboot)", "",
            ],
            Svm.Server.Spawners.GetController(0)!.ArgumentsOf(packet, 1501));
    }

    [Fact]
    public void A_game_of_a_spawner_without_an_address_is_reached_on_this_machine()
    {
        AddModule<SpawnersModule>();
        Master.StartServer();
        Start();
        var arguments = Svm.Server.Spawners.GetController(0)!.ArgumentsOf(new SpawnRequestPacket(), 1501);
        // Takes the value behind the option. If the option were missing, IndexOf would give -1 and
        // the first argument would be compared, which fails as well.
        Assert.Equal("127.0.0.1", arguments[arguments.IndexOf("-svmMachineIp") + 1]);
    }

    [Fact]
    public void A_game_has_the_remote_settings_and_the_data_folder_of_its_spawner()
    {
        AddModule<SpawnersModule>();
        Master.StartServer();
        Start();
        // The options are read after the spawner has started, and ArgumentsOf still finds them
        // because it looks them up when it builds the list.
        StartOptions.Read(["-dataFolder", DataFolder.Path, "-remoteSettings", "https://example.org/settings.json"]);
        var arguments = Svm.Server.Spawners.GetController(0)!.ArgumentsOf(new SpawnRequestPacket(), 1501);
        // Both options come at the very end of the list, so the last four entries are two names
        // with their values.
        Assert.Equal(
            ["-remoteSettings", "https://example.org/settings.json", "-dataFolder", DataFolder.Path], arguments[^4..]);
    }

    [Fact]
    public void A_players_scene_can_not_give_a_process_another_role()
    {
        AddModule<SpawnersModule>();
        Master.StartServer();
        Start();
        // A scene name that begins with a hyphen would be read by the new process as an option,
        // here one that makes it a spawner. The request is refused before anything starts.
        var packet = new SpawnRequestPacket
        {
            OverrideExePath = "/bin/true",
            Properties = new() { ["svm.sceneName"] = "-svmStartSpawner" },
        };
        Assert.Equal(
            "Failed: The name of a scene can't begin with a hyphen",
            Ask(Master.ConnectedPeers.Values.Single(), SvmOpCodes.SpawnRequest, packet).ToString());
    }

    [Fact]
    public void Games_get_different_ports_and_those_of_games_that_have_ended()
    {
        var server = Svm.Server.Spawners;
        Assert.Equal([1500, 1501, 1502], Enumerable.Range(0, 3).Select(_ => server.GetAvailablePort()));
        server.ReleasePort(1501);
        // A released port is given out before a new one: 1501 comes back first, and then counting
        // goes on at 1503.
        Assert.Equal([1501, 1503], Enumerable.Range(0, 2).Select(_ => server.GetAvailablePort()));
    }

    [Fact]
    public void A_spawner_that_quits_ends_its_games()
    {
        // The script writes its process ID next to itself, and exec then replaces the shell with
        // sleep under the same ID. The number in the file is therefore that of the running game.
        var program = MakeProgram("echo $$ >\"$0.id\"\nexec sleep 600");
        var spawners = AddModule<SpawnersModule>();
        Master.StartServer();
        Start("-svmExe", program);
        spawners.Spawn([]);
        var id = 0;
        // The file can exist before the number is in it, so waiting goes on until the text can be
        // parsed.
        StepUntil(() => File.Exists($"{program}.id") && int.TryParse(File.ReadAllText($"{program}.id"), out id));
        using var game = Process.GetProcessById(id);
        GameLoop.Quit("test");
        // Quit only asks for the end. Run carries it out, and the spawner ends its games on the
        // way.
        GameLoop.Run();
        Assert.True(game.WaitForExit(30_000));
        File.Delete(program);
        File.Delete($"{program}.id");
    }

    [Fact]
    public void Games_that_outlive_their_master_still_count_and_are_not_taken_for_new_ones()
    {
        var program = MakeProgram("exec sleep 600");
        var spawners = AddModule<SpawnersModule>();
        Master.StartServer();
        // With a single place, a process that is still running decides whether the next request
        // can be granted.
        Start("-svmMaxProcesses", "1", "-svmExe", program);
        var old = spawners.Spawn([])!;
        StepUntil(() => old.Status == SpawnStatus.WaitingForProcess);

        // A master server that was restarted doesn't know the running processes, and its IDs begin at 0 again.
        Svm.Connection.Disconnect();
        // The spawner and its process live on while the connection and then the whole master go
        // away. The new master below knows nothing of them except what the spawner tells it.
        GameLoop.StepFor(0.1);
        Master.Object.Destroy();
        MemoryServerSocket.Forget();
        var next = new SceneObject("next master").Add<MasterServerBehaviour>();
        spawners = new SceneObject("spawners", next.Object).Add<SpawnersModule>();
        // Requests that have waited for a spawner are given to it in this moment.
        bool? hasPlace = null;
        spawners.SpawnerRegistered += spawner => hasPlace = spawner.CanSpawnAnotherProcess;
        next.StartServer();
        Svm.Connection.Connect("10.0.0.1", 5000);
        GameLoop.StepFor(0.2);
        // The running process must already be counted when SpawnerRegistered is raised. If the
        // count came later, a waiting request would be given a place that is taken.
        Assert.False(hasPlace);
        Assert.Null(spawners.Spawn([]));

        Svm.Server.Spawners.GetController(0)!.KillProcessesSpawnedWithDefaultHandler();
        SpawnTask? task = null;
        // The place is free only when the old process has really ended, so Spawn is tried again in
        // each frame. Once it returns a task, ??= keeps it and no second one is made.
        StepUntil(() => (task ??= spawners.Spawn([])) is not null);
        StepUntil(() => task!.Status == SpawnStatus.WaitingForProcess);
        // Both tasks have ID 0, one from each master. The end of the old process must not be taken
        // for the end of the new one, which reaches WaitingForProcess and is Killed only after its
        // own process ends.
        Assert.Equal((0, 0), (old.SpawnId, task!.SpawnId));
        Svm.Server.Spawners.GetController(0)!.KillProcessesSpawnedWithDefaultHandler();
        StepUntil(() => task.Status == SpawnStatus.Killed);
        File.Delete(program);
    }

    [Fact]
    public void A_process_that_fails_is_named_with_its_last_words_and_one_that_was_ended_is_not()
    {
        // The program prints all its arguments, among them the spawn code, and fails. Its output
        // is thus a way for the code to get into the log, which the check of the complaint below
        // rules out.
        var program = MakeProgram("echo \"no room for $*\"\nexit 3");
        var spawners = AddModule<SpawnersModule>();
        Master.StartServer();
        Start("-svmExe", program);
        var task = spawners.Spawn([])!;
        StepUntil(() => task.Status == SpawnStatus.Killed);
        Assert.Single(Complaints, text => text.Contains("exit code 3"));
        var complaint = Assert.Single(Complaints, text => text.Contains("no room for"));
        Assert.DoesNotContain(task.UniqueCode, complaint);
        // The next game gets the port of the one that has ended.
        var port = Svm.Server.Spawners.GetAvailablePort();
        // The space at the end keeps a port such as 1500 from matching a longer number that begins
        // with the same digits.
        Assert.Contains($"-svmAssignedPort {port} ", complaint);
        Svm.Server.Spawners.ReleasePort(port);

        // Writing to the existing file keeps its permission to run, so chmod isn't needed again.
        File.WriteAllText(program, "#!/bin/sh\nexec sleep 600\n");
        task = spawners.Spawn([])!;
        StepUntil(() => task.Status == SpawnStatus.WaitingForProcess);
        task.Abort();
        StepUntil(() => task.Status == SpawnStatus.Killed);
        // The count is still one, from the first program: a game that was ended on request must
        // not be reported as a failure.
        Assert.Single(Complaints, text => text.Contains("exit code"));
        File.Delete(program);
    }

    [Fact]
    public void A_game_that_is_aborted_while_its_process_starts_ends()
    {
        var program = MakeProgram("exec sleep 600");
        var spawners = AddModule<SpawnersModule>();
        Master.StartServer();
        Start("-svmExe", program);
        var controller = Svm.Server.Spawners.GetController(0)!;
        controller.SetSpawnRequestHandler((packet, message) =>
        {
            // The process starts on another thread.
            controller.DefaultSpawnRequestHandler(packet, message);
            // The kill comes right after the start was asked for, when there may be no process to
            // end yet. It has to be remembered and carried out once the process exists, or the
            // game would run for ten minutes and the wait below would fail.
            controller.DefaultKillRequestHandler(packet.SpawnId);
        });
        var task = spawners.Spawn([])!;
        StepUntil(() => task.Status == SpawnStatus.Killed);
        File.Delete(program);
    }

    [Fact]
    public void Requests_for_a_spawner_of_another_process_are_refused()
    {
        AddModule<SpawnersModule>();
        Master.StartServer();
        Start();
        var spawner = Master.ConnectedPeers.Values.Single();
        const string refusal = "NotHandled: Couldn't find a spawn controller";
        // The only controller here has ID 0, so 9 belongs to a spawner of some other process and
        // is answered with NotHandled.
        Assert.Equal(refusal, Ask(spawner, SvmOpCodes.SpawnRequest, new SpawnRequestPacket { SpawnerId = 9 }).ToString());
        Assert.Equal(
            refusal, Ask(spawner, SvmOpCodes.KillSpawnedProcess, new KillSpawnedProcessPacket { SpawnerId = 9 }).ToString());
        // Here the spawner is right and only the game is unknown. Killing a process that isn't
        // there counts as done, so the master gets a success.
        Assert.Equal(
            ResponseStatus.Success,
            Ask(spawner, SvmOpCodes.KillSpawnedProcess, new KillSpawnedProcessPacket { SpawnId = 9 }).Status);
    }

    [Fact]
    public void The_log_does_not_give_the_spawn_code_away()
    {
        var lines = new List<string>();
        Log.Written += Record;
        AddModule<SpawnersModule>();
        Master.StartServer();
        Start();
        // At this level the line with the start arguments is written, which is needed to prove
        // that the code in it is masked.
        Svm.Create.Logger(nameof(SpawnerController), LogLevel.All);
        // The path leads to no program, so the start fails after the arguments have been logged.
        // This also covers the messages of the failure.
        var packet = new SpawnRequestPacket { SpawnCode = "ab12cd", OverrideExePath = "/nowhere/game" };
        Answer? answer = null;
        Master.ConnectedPeers.Values.Single().SendMessage(
            SvmOpCodes.SpawnRequest, packet, (status, response) => answer = new Answer(status, response.AsBytes()));
        // The start of the process fails on another thread.
        Assert.True(SpinWait.SpinUntil(() =>
        {
            GameLoop.Step();
            return answer is not null;
        }, 10_000));
        // Log.Written is static, so a handler left in place would go on collecting lines during
        // later tests.
        Log.Written -= Record;
        Assert.Equal(ResponseStatus.Failed, answer!.Status);
        // The option stays visible and only its value is replaced by asterisks, so the line is
        // still of use when looking for errors.
        Assert.Contains(lines, line => line.Contains("Starting process with args") && line.Contains("-svmSpawnCode ******"));
        Assert.DoesNotContain(lines, line => line.Contains("ab12cd"));

        void Record(string text, string stackTrace, LogKind kind)
        {
            // Lines can come from the thread that starts the process as well as from the test, and
            // a List can't take additions from both at once.
            lock (lines)
                lines.Add(text);
        }
    }

    private static string MakeProgram(string script)
    {
        // GetTempFileName creates the file, which gives a unique path. The caller deletes it,
        // along with anything the script writes next to it. The scripts need a Unix shell and
        // chmod.
        var program = Path.GetTempFileName();
        File.WriteAllText(program, $"#!/bin/sh\n{script}\n");
        Process.Start("chmod", ["+x", program]).WaitForExit();
        return program;
    }

    /// <summary>Runs frames until the condition holds, for conditions that depend on other processes or threads.</summary>
    private static void StepUntil(Func<bool> condition) => Assert.True(SpinWait.SpinUntil(() =>
    {
        // The step is tiny so that the time of the game loop hardly moves during a long wait. The
        // limit of 30 seconds is real time, and running into it fails the test.
        GameLoop.Step(0.001);
        return condition();
    }, 30_000));

    private static SpawnerBehaviour Start(params string[] arguments)
    {
        // The arguments replace those of the whole program and are set before the behaviour is
        // added, so that it sees them when it starts.
        Svm.Args = new SvmArgs(["test", "-svmStartSpawner", .. arguments]);
        var spawner = new SceneObject("spawner").Add<SpawnerBehaviour>();
        // The behaviour runs one frame before the connection is made. The frames after connecting
        // let it register, which tests without a permission level can then rely on.
        GameLoop.Step();
        Svm.Connection.Connect("10.0.0.1", 5000);
        GameLoop.StepFor(0.1);
        return spawner;
    }
}
