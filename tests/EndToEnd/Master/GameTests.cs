/*
 * Runs real master servers and spawners as child processes and plays the player in the test's own
 * process, through the static Svm classes. A test starts a master first, then usually a spawner,
 * and calls LogIn before RequestSpawn, which needs the connection. Answers come through callbacks,
 * so the tests step the loop until a flag, a status or a file shows the result. What a program
 * printed is read only after that program has ended.
 */
using System.Diagnostics;
using System.Runtime.Versioning;
using Ironvale.Content.Maps.LanternBay;
using Ironvale.Content.Scenes;
using Ironvale.MasterServer.Modules.Spawners;

namespace Ironvale.EndToEnd.Master;

/// <summary>
/// Tests master servers, spawners (the programs that start games) and the games' processes. The test program itself is the
/// player.
/// </summary>
[SupportedOSPlatform("linux")]
[Collection(Turns.AsPeer)]
public sealed class GameTests : IDisposable
{
    private readonly Programs programs = new();
    private readonly string folder = Directory.CreateTempSubdirectory().FullName;
    private readonly LiveLoop loop = new();

    public GameTests() => GameLoop.Begin();

    /// <summary>
    /// The connection is static and would outlive this test, so it is closed here. The programs end
    /// before the folder is deleted, because a script in it may still be running.
    /// </summary>
    public void Dispose()
    {
        Svm.Connection.Disconnect();
        programs.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>
    /// Each write to /dev/full fails as on a full disk. The login afterwards shows that the master
    /// still serves players, not just that it has started.
    /// </summary>
    [Fact]
    public void A_master_goes_on_when_its_log_fills_the_disk()
    {
        programs.StartMaster("-logFile", "/dev/full");
        LogIn();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Started_processes_get_exact_arguments_and_end_with_their_spawner(bool byForce)
    {
        // The script writes its process number, its arguments and the word "end".
        var told = Path.Combine(folder, "told");
        var program = Path.Combine(folder, "game");
        // The shell repeats printf's format for each argument, so the file reads
        // "number|argument|...|end|". With exec, sleep takes over the shell's process number, so
        // the number in the file stays that of the running process.
        File.WriteAllText(program, $"#!/bin/sh\nprintf '%s|' $$ \"$@\" end > {told}\nexec sleep 600\n");
        File.SetUnixFileMode(program, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
        programs.StartMaster();
        var spawner = StartSpawner("-svmExe", program);
        LogIn();
        // The spaces, the semicolon, the quotes and $HOME would be split or replaced if the name
        // went through a shell or an unquoted command line.
        var request = RequestSpawn("two words; \"$HOME\"");
        // The file exists before it is complete, so the closing "|end|" is awaited too.
        loop.StepUntil("the process runs", () => File.Exists(told) && File.ReadAllText(told).EndsWith("|end|"));
        // The split leaves an empty string after the last bar. The range drops it and the word
        // "end", so that item 0 is the process number and the program's arguments follow.
        var arguments = File.ReadAllText(told).Split('|')[..^2];
        // Counted from the end: the log file's name is ^1, "-logFile" is ^2, the code is ^3 and
        // the assigned port is ^7. The code and the port differ from run to run, so they are read
        // here and put into the expected list.
        var code = arguments[^3];
        Assert.Equal(36, code.Length);
        var port = int.Parse(arguments[^7]);
        Assert.Equal(
            [
                "-batchmode",
                "-nographics",
                "-svmLoadScene",
                "two words; \"$HOME\"",
                "-svmMasterIp",
                "127.0.0.1",
                "-svmMasterPort",
                $"{programs.MasterPort}",
                "-svmSpawnId",
                $"{request.SpawnId}",
                "-svmAssignedPort",
                $"{port}",
                "-svmMachineIp",
                "127.0.0.1",
                "-svmSpawnCode",
                code,
                "-logFile",
                $"log_{code}.txt",
            ],
            arguments[1..]);

        // This throws if the process has already ended, so it also proves that the process ran
        // until its spawner was stopped.
        using var process = Process.GetProcessById(int.Parse(arguments[0]));
        // A plain "kill" sends a signal that the spawner can handle to end in order, with exit
        // code 0. Killed by force, it can't tidy up and its exit code isn't 0, yet the process it
        // started must end too.
        if (byForce)
            spawner.Kill();
        else
            Process.Start("kill", $"{spawner.Id}").WaitForExit();
        // The script would sleep for 600 seconds, so an end within 120 can't be its own.
        Assert.True(process.WaitForExit(120_000));
        Assert.Equal(byForce, spawner.WaitForExit() != 0);
    }

    [Fact]
    public void A_missing_program_is_reported_to_the_player_who_asked_for_it_and_in_the_log()
    {
        programs.StartMaster();
        var spawner = StartSpawner("-svmExe", "/nowhere/game");
        LogIn();
        var request = RequestSpawn(nameof(LanternBay));
        // RequestSpawn returns once a spawner has taken the request, so the failed start shows
        // only later, as a change of the status.
        loop.StepUntil("the request is given up", () => request.Status == SpawnStatus.Killed);
        Process.Start("kill", $"{spawner.Id}").WaitForExit();
        spawner.WaitForExit();
        Assert.Contains("We've tried to start a process at: '/nowhere/game'", spawner.Output);
    }

    [Fact]
    public void A_master_with_a_key_lets_only_spawners_that_know_it_run_games()
    {
        // A program gets the variables as they are when it starts. The master therefore keeps
        // "secret" while the next spawner gets "wrong".
        programs.Environment[MasterScene.ServerKeyVariable] = "secret";
        var master = programs.StartMaster();
        programs.Environment[MasterScene.ServerKeyVariable] = "wrong";
        var stranger = StartSpawner();
        LogIn();
        var errors = new List<string?>();
        Svm.Server.Rooms.RegisterRoom((_, error) => errors.Add(error));
        Svm.Server.Auth.GetPeerAccountInfo(0, (_, error) => errors.Add(error));
        loop.StepFor(3);
        Svm.Client.Spawners.RequestSpawn([], "", (_, error) => errors.Add(error));
        loop.StepUntil("all is refused", () => errors.Count == 3);
        Assert.Equal(["Insufficient permissions", "Unauthorized", "Unauthorized"], errors);
        Assert.Equal(1, stranger.WaitForExit());
        Assert.Contains("doesn't take this spawner", stranger.Output);
        // A service manager would start the refused spawner again, so the test does it too. The master must log the refusal only
        // once.
        Assert.Equal(1, StartSpawner().WaitForExit());

        programs.Environment[MasterScene.ServerKeyVariable] = "secret";
        StartSpawner();
        // The player needs the key too, or its request would be refused as above. The answer
        // needn't be awaited, because RequestSpawn tries again after a refusal.
        Svm.Security.RequestPermissionLevel("secret", (_, _) => { });
        var request = RequestSpawn(nameof(LanternBay));
        loop.StepUntil("the room is registered", () => request.Status == SpawnStatus.Finalized);
        master.Kill();
        master.WaitForExit();
        Assert.Single(master.Output.Split('\n'), static line => line.Contains("is refused"));
    }

    [Fact]
    public void A_spawner_without_an_address_for_players_says_so_and_ends()
    {
        programs.StartMaster();
        // StartSpawner would pass a valid address, so the options are given here in full.
        var spawner = programs.Start("-svmStartSpawner", "-svmMachineIp", "");
        Assert.Equal(1, spawner.WaitForExit());
        Assert.Contains("-svmMachineIp is empty", spawner.Output);
    }

    [Fact]
    public void A_master_whose_port_is_taken_says_so_and_ends()
    {
        programs.StartMaster();
        // Both programs get the same MasterPort. StartMaster wouldn't do here: its wait would be
        // satisfied by the first master, which already accepts connections on that port.
        var second = programs.Start("-svmStartMaster");
        Assert.Equal(1, second.WaitForExit());
        Assert.Contains($"Error listening on port {programs.MasterPort}.", second.Output);
        Assert.DoesNotContain("Started on port", second.Output);
    }

    private ChildProcess StartSpawner(params string[] options) =>
        programs.Start(["-svmStartSpawner", "-svmMachineIp", "127.0.0.1", .. options]);

    /// <summary>
    /// Connects and logs in as a guest; a master must be listening already. A refused login leaves
    /// the flag false, so the wait fails the test when its time is up.
    /// </summary>
    private void LogIn()
    {
        var isLoggedIn = false;
        Svm.Connection.Connect("127.0.0.1", programs.MasterPort);
        loop.StepUntil("the player is connected", () => Svm.Connection.IsConnected);
        Svm.Client.Auth.LogInAsGuest((info, error) => isLoggedIn = info is not null);
        loop.StepUntil("the player is logged in", () => isLoggedIn);
    }

    /// <summary>Requests a game again and again, until a spawner takes the request.</summary>
    private SpawnRequestController RequestSpawn(string scene)
    {
        var options = new Dictionary<string, string> { [SvmDictKeys.SceneName] = scene };
        // Many attempts are needed because nothing tells the test when a new spawner has
        // registered. With 0.1 seconds after each failure, 200 attempts last at least 20 seconds.
        for (var attempts = 0; attempts < 200; attempts++)
        {
            SpawnRequestController? request = null;
            var isAnswered = false;
            // The error is dropped: a refusal gives no controller, which counts as a failed
            // attempt.
            Svm.Client.Spawners.RequestSpawn(options, "", (controller, _) =>
            {
                request = controller;
                isAnswered = true;
            });
            loop.StepUntil("the request is answered", () => isAnswered);
            // None and Aborting are undecided, so the wait goes on. A null request passes at once,
            // fails the check below and leads to the next attempt.
            loop.StepUntil("its fate is known", () => request is not { Status: SpawnStatus.None or SpawnStatus.Aborting });
            // Without a spawner, the master server tries to rent a machine. In these tests it can't do that, so it aborts the
            // request.
            if (request is { Status: not SpawnStatus.Aborted })
                return request;
            loop.StepFor(0.1);
        }
        throw new InvalidOperationException("No spawner took a request.");
    }
}
