using System.Diagnostics;
using System.Net.Sockets;
using Ironvale.Content.Scenes;
using Ironvale.MasterServer.Modules.Lobbies;
using Ironvale.MasterServer.Modules.Rooms;
using Ironvale.MasterServer.Modules.Spawners;

namespace Ironvale.EndToEnd.Master;

/// <summary>A player's way into a game on a server that is started for him. The test itself is the player.</summary>
public sealed class GameTests : IDisposable
{
    private static readonly string RoomProgram =
        Path.Combine(AppContext.BaseDirectory, OperatingSystem.IsWindows() ? "Ironvale.EndToEnd.exe" : "Ironvale.EndToEnd");

    private readonly Programs programs = new();
    private readonly Stopwatch watch = Stopwatch.StartNew();
    private double last;

    public GameTests() => GameLoop.Begin();

    public void Dispose()
    {
        Environment.SetEnvironmentVariable(MasterScene.ServerKeyVariable, null);
        Svm.Connection.Disconnect();
        programs.Dispose();
    }

    [Fact]
    public void A_guest_gets_from_a_lobby_into_a_started_game()
    {
        programs.StartMaster();
        StartSpawner(RoomProgram);
        LogIn();
        JoinedLobby? lobby = null;
        Svm.Client.Lobbies.CreateAndJoin("Deathmatch", [], (joined, error) =>
            lobby = joined ?? throw new InvalidOperationException(error));
        StepUntil("the lobby is joined", () => lobby is not null);
        StepUntil("a spawner takes the game", () =>
        {
            if (lobby!.State == LobbyState.Preparations)
                lobby.SetReadyStatus(true);
            StepFor(0.3);
            return lobby.State != LobbyState.Preparations;
        });
        StepUntil("the game runs", () => lobby!.State == LobbyState.GameInProgress);

        RoomAccessPacket? access = null;
        lobby!.GetLobbyRoomAccess((received, error) => access = received ?? throw new InvalidOperationException(error));
        StepUntil("access is granted", () => access is not null);
        Assert.Equal("Welcome Guest-0", ShowToken(access!));
        Assert.Equal("Failed to confirm the access", ShowToken(access!));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Started_processes_get_exact_arguments_and_end_with_their_spawner(bool byForce)
    {
        programs.StartMaster();
        var spawner = StartSpawner(RoomProgram);
        LogIn();
        var request = RequestSpawn();
        Dictionary<string, string>? data = null;
        StepUntil("the process is ready", () => request.Status == SpawnStatus.Finalized);
        request.GetFinalizationData((received, _) => data = received);
        StepUntil("its data has come", () => data is not null);
        var arguments = data!["arguments"].Split('|');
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
            arguments);

        using var process = Process.GetProcessById(int.Parse(data["process"]));
        if (byForce)
            spawner.Kill();
        else
            Process.Start("kill", $"{spawner.Id}").WaitForExit();
        Assert.True(process.WaitForExit(120_000));
        Assert.Equal(byForce, spawner.WaitForExit() != 0);
    }

    [Fact]
    public void A_missing_program_is_reported_to_whoever_wants_it_and_in_the_log()
    {
        programs.StartMaster();
        var spawner = StartSpawner("/nowhere/game");
        LogIn();
        var request = RequestSpawn();
        StepUntil("the request is given up", () => request.Status == SpawnStatus.Killed);
        Process.Start("kill", $"{spawner.Id}").WaitForExit();
        spawner.WaitForExit();
        Assert.Contains("We've tried to start a process at: '/nowhere/game'", spawner.Output);
    }

    [Fact]
    public void A_master_with_a_key_lets_only_those_who_know_it_run_games()
    {
        Environment.SetEnvironmentVariable(MasterScene.ServerKeyVariable, "secret");
        programs.StartMaster();
        Environment.SetEnvironmentVariable(MasterScene.ServerKeyVariable, "wrong");
        var stranger = StartSpawner(RoomProgram);
        LogIn();
        var errors = new List<string?>();
        Svm.Server.Rooms.RegisterRoom((_, error) => errors.Add(error));
        Svm.Server.Auth.GetPeerAccountInfo(0, (_, error) => errors.Add(error));
        StepFor(3);
        Svm.Client.Spawners.RequestSpawn([], "", (_, error) => errors.Add(error));
        StepUntil("all is refused", () => errors.Count == 3);
        Assert.Equal(["Insufficient permissions", "Unauthorized", "Unauthorized"], errors);
        stranger.Kill();

        Environment.SetEnvironmentVariable(MasterScene.ServerKeyVariable, "secret");
        StartSpawner(RoomProgram);
        Svm.Security.RequestPermissionLevel("secret", (_, _) => { });
        var request = RequestSpawn();
        StepUntil("the room is registered", () => request.Status == SpawnStatus.Finalized);
    }

    [Fact]
    public void A_master_whose_port_is_taken_says_so_and_ends()
    {
        programs.StartMaster();
        var second = programs.Start("-svmStartMaster");
        Assert.Equal(1, second.WaitForExit());
        Assert.Contains($"Error listening on port {programs.MasterPort}.", second.Output);
        Assert.DoesNotContain("Started on port", second.Output);
    }

    private static string ShowToken(RoomAccessPacket access)
    {
        using var client = new TcpClient(access.RoomIp, access.RoomPort);
        using var reader = new StreamReader(client.GetStream());
        using var writer = new StreamWriter(client.GetStream()) { AutoFlush = true };
        writer.WriteLine(access.Token);
        return reader.ReadLine()!;
    }

    private ChildProcess StartSpawner(string program) =>
        programs.Start("-svmStartSpawner", "-svmExe", program, "-svmMachineIp", "127.0.0.1");

    private void LogIn()
    {
        var isLoggedIn = false;
        Svm.Connection.Connect("127.0.0.1", programs.MasterPort);
        StepUntil("the player is connected", () => Svm.Connection.IsConnected);
        Svm.Client.Auth.LogInAsGuest((info, error) => isLoggedIn = info is not null);
        StepUntil("the player is logged in", () => isLoggedIn);
    }

    /// <summary>Asks until a spawner has registered, and again only when it is known what became of the last request.</summary>
    private SpawnRequestController RequestSpawn()
    {
        var options = new Dictionary<string, string> { [SvmDictKeys.SceneName] = "two words; \"$HOME\"" };
        for (var attempts = 0; attempts < 200; attempts++)
        {
            SpawnRequestController? request = null;
            var isAnswered = false;
            Svm.Client.Spawners.RequestSpawn(options, "", (controller, _) =>
            {
                request = controller;
                isAnswered = true;
            });
            StepUntil("the request is answered", () => isAnswered);
            StepUntil("its fate is known", () => request is not { Status: SpawnStatus.None or SpawnStatus.Aborting });
            // Without a spawner nobody rents a machine here either.
            if (request is { Status: not SpawnStatus.Aborted })
                return request;
            StepFor(0.1);
        }
        throw new InvalidOperationException("No spawner took a request.");
    }

    private void StepUntil(string what, Func<bool> condition) => Programs.WaitFor(what, () =>
    {
        Step();
        return condition();
    });

    private void StepFor(double seconds)
    {
        for (var end = watch.Elapsed.TotalSeconds + seconds; watch.Elapsed.TotalSeconds < end; Thread.Sleep(5))
            Step();
    }

    private void Step()
    {
        var now = watch.Elapsed.TotalSeconds;
        GameLoop.Step(now - last);
        last = now;
    }
}
