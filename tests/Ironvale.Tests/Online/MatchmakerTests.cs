using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Core.Accounts;
using Ironvale.MasterServer.Core.Messages;
using Ironvale.MasterServer.Core.Packets;
using Ironvale.MasterServer.Core.Peers;
using Ironvale.MasterServer.Modules.Games;
using Ironvale.MasterServer.Modules.Spawners;
using Ironvale.MasterServer.Modules.Stores;
using Ironvale.MasterServer.Tests.Network;
using Ironvale.Match;
using Ironvale.Online.Matchmaking;
using Ironvale.Online.Rooms;
using Ironvale.Online.Spawning;

namespace Ironvale.Tests.Online;

/// <summary>
/// Quick matches, which the master server arranges. Players and spawners, the programs that start game servers, are in the same
/// process.
/// </summary>
public sealed class MatchmakerTests : MasterWorld
{
    private readonly List<string> news = [];
    private readonly CustomSpawnersModule spawners;

    public MatchmakerTests()
    {
        KvQueueRunner.Initialize();
        AddModule<RoomsModule>();
        spawners = AddModule<CustomSpawnersModule>();
        AddModule<CustomMatchmakerModule>();
        Master.StartServer();
    }

    [Fact]
    public void Players_meet_in_a_region_that_suits_both_and_hear_when_its_game_runs()
    {
        var spawner = AddSpawner("eu");
        var ann = AddPlayer("ann", 2, "us;eu");
        AddPlayer("ben", 2, "eu");
        AddPlayer("cem", 3, "eu");
        GameLoop.StepFor(3.5);
        Assert.Equal(
            ["ann Preparations 1/2", "ann StartingGameServer 2/2", "ben StartingGameServer 2/2", "cem Preparations 1/3"],
            news.Order());
        Assert.Equal([0], spawner.Requests.Select(static request => request.SpawnId));

        news.Clear();
        var id = new Guid("12345678-1234-1234-1234-123456789abc");
        spawner.FinishStart(0, id);
        Assert.Equal(
            [$"ann {id}", "ann GameInProgress 2/2", $"ben {id}", "ben GameInProgress 2/2"],
            news.Where(static text => !text.StartsWith("cem")).Order());
        Assert.StartsWith("token of", AskForAccess(ann).Read<RoomAccessPacket>().Token);
    }

    [Fact]
    public void A_player_does_not_wait_long_alone_and_one_who_comes_soon_after_joins()
    {
        var spawner = AddSpawner("eu");
        AddPlayer("ann", 4, "eu");
        GameLoop.StepFor(19);
        Assert.Empty(spawner.Requests);
        GameLoop.StepFor(5);
        var id = Guid.NewGuid();
        spawner.FinishStart(0, id);
        news.Clear();
        AddPlayer("ben", 4, "eu");
        GameLoop.StepFor(4);
        Assert.Contains("ben GameInProgress 2/4", news);
        Assert.Contains($"ben {id}", news);
        GameLoop.StepFor(15);
        AddPlayer("cem", 4, "eu");
        GameLoop.StepFor(4);
        Assert.Contains("cem Preparations 1/4", news);
    }

    [Fact]
    public void A_small_match_waits_for_more_players_after_each_one_who_comes()
    {
        var spawner = AddSpawner("eu");
        AddPlayer("ann", 4, "eu");
        GameLoop.StepFor(15);
        AddPlayer("ben", 4, "eu");
        GameLoop.StepFor(15);
        Assert.Empty(spawner.Requests);
        GameLoop.StepFor(10);
        Assert.Contains("ann StartingGameServer 2/4", news);
    }

    [Fact]
    public void Nobody_is_sent_into_a_match_whose_game_server_has_ended()
    {
        var spawner = AddSpawner("eu");
        AddPlayer("ann", 4, "eu");
        GameLoop.StepFor(24);
        spawner.FinishStart(0, Guid.NewGuid()).Connection.Disconnect();
        GameLoop.StepFor(0.5);
        AddPlayer("ben", 4, "eu");
        GameLoop.StepFor(4);
        Assert.Contains("ben Preparations 1/4", news);
    }

    [Fact]
    public void A_player_who_has_gone_takes_no_place_while_waiting_or_in_the_match()
    {
        var spawner = AddSpawner("eu");
        AddPlayer("ann", 2, "eu").Disconnect();
        var ben = AddPlayer("ben", 2, "eu");
        GameLoop.StepFor(3.5);
        Assert.Empty(spawner.Requests);

        AddPlayer("cem", 2, "eu");
        GameLoop.StepFor(3.5);
        var room = spawner.FinishStart(0, Guid.NewGuid());
        var ticket = AskForAccess(ben).Read<RoomAccessPacket>();
        room.ValidateAccess(ticket.Token, (player, _) => room.PlayerLeft(player!.PeerId));
        GameLoop.StepFor(0.5);
        AddPlayer("dan", 2, "eu");
        GameLoop.StepFor(3.5);
        Assert.Contains("dan GameInProgress 2/2", news);
    }

    /// <summary>
    /// A player who has got access gives up, or loses the connection to the master server, before entering the match or in it.
    /// </summary>
    [Theory]
    [InlineData(false, false, true)]
    [InlineData(true, false, true)]
    [InlineData(true, true, false)]
    public void The_next_player_is_sent_into_a_match_only_if_its_room_has_a_free_place(bool isLost, bool isIn, bool isFree)
    {
        var spawner = AddSpawner("eu");
        var ann = AddPlayer("ann", 2, "eu");
        var ben = AddPlayer("ben", 2, "eu");
        GameLoop.StepFor(3.5);
        var room = spawner.FinishStart(0, Guid.NewGuid(), places: 2);
        AskForAccess(ben);
        var token = AskForAccess(ann).Read<RoomAccessPacket>().Token;
        if (isIn)
            room.ValidateAccess(token, static (_, _) => { });
        GameLoop.StepFor(0.1);
        if (isLost)
            ann.Disconnect();
        else
            Ask(ann, CustomOpCodes.CancelMatchmakerGame);
        var cem = AddPlayer("cem", 2, "eu");
        GameLoop.StepFor(3.5);
        Assert.Equal(isFree, news.Contains("cem GameInProgress 2/2"));
        Assert.Equal(isFree, AskForAccess(cem).Status == ResponseStatus.Success);
    }

    [Fact]
    public void Players_whose_game_server_fails_read_that_and_get_another_one()
    {
        var spawner = AddSpawner("eu");
        AddPlayer("ann", 1, "eu");
        GameLoop.StepFor(3.5);
        news.Clear();
        spawner.Report(SvmOpCodes.ProcessKilled, 0);
        GameLoop.StepFor(3.5);
        Assert.Equal(["ann FailedToStart 0/0 SpawnTask is Killed", "ann StartingGameServer 1/1"], news);
        Assert.Equal([0, 1], spawner.Requests.Select(static request => request.SpawnId));
    }

    [Fact]
    public void Players_whose_game_server_fails_do_not_wait_for_others_again()
    {
        var spawner = AddSpawner("eu");
        AddPlayer("ann", 4, "eu");
        GameLoop.StepFor(24);
        AddPlayer("ben", 4, "eu");
        GameLoop.StepFor(4);
        news.Clear();
        spawner.Report(SvmOpCodes.ProcessKilled, 0);
        GameLoop.StepFor(3.5);
        Assert.Equal(["ann StartingGameServer 2/4", "ben StartingGameServer 2/4"], news.Where(static text =>
            !text.Contains("Failed")));
    }

    [Fact]
    public void Players_wait_longer_and_longer_while_all_game_servers_fail()
    {
        var spawner = AddSpawner("eu");
        AddPlayer("ann", 1, "eu");
        var failed = 0;
        for (var second = 0; second < 45; second++)
        {
            GameLoop.StepFor(1);
            if (failed < spawner.Requests.Count)
                spawner.Report(SvmOpCodes.ProcessKilled, failed++);
        }
        Assert.InRange(failed, 3, 5);
        Assert.Contains($"ann Preparations 1/1 {Refusals.FailedStart}", news);
    }

    [Fact]
    public void Players_do_not_wait_for_a_spawner_that_has_frozen()
    {
        var frozen = AddSpawner("eu").Socket;
        frozen.SetHandler(SvmOpCodes.SpawnRequest, TestTerms.Free, static _ => { });
        frozen.SetHandler(SvmOpCodes.KillSpawnedProcess, TestTerms.Free, static _ => { });
        var other = AddSpawner("us");
        AddPlayer("ann", 1, "eu");
        GameLoop.StepFor(20);
        Assert.Single(other.Requests);
        Assert.False(spawners.GetSpawners()[0].CanSpawnAnotherProcess);
        frozen.SendMessage(SvmOpCodes.UpdateSpawnerProcessesCount, new IntPairPacket { A = 0, B = 1 });
        GameLoop.Step();
        Assert.True(spawners.GetSpawners()[0].CanSpawnAnotherProcess);
    }

    [Fact]
    public void Players_who_have_gone_while_their_game_server_started_are_not_matched_again()
    {
        var spawner = AddSpawner("eu");
        var ann = AddPlayer("ann", 3, "eu");
        var ben = AddPlayer("ben", 3, "eu");
        AddPlayer("cem", 3, "eu");
        GameLoop.StepFor(3.5);
        ann.Disconnect();
        Ask(ben, CustomOpCodes.CancelMatchmakerGame);
        news.Clear();
        spawner.Report(SvmOpCodes.ProcessKilled, 0);
        GameLoop.StepFor(3.5);
        Assert.Equal(["cem FailedToStart 0/0 SpawnTask is Killed", "cem StartingGameServer 1/3"], news);
    }

    [Fact]
    public void No_machine_is_rented_early_while_any_region_has_a_free_place() => Rent(rented =>
    {
        AddSpawner("us", places: 1);
        var player = ConnectGuest();
        player.SendMessage(CustomOpCodes.PreInitMatch, "eu;International");
        GameLoop.StepFor(1);
        AddPlayer("ann", 1, "us");
        GameLoop.StepFor(3.5);
        player.SendMessage(CustomOpCodes.PreInitMatch, "eu;International");
        // The script creates the file before it writes into it.
        PlayUntil(() => File.Exists(rented) && File.ReadAllText(rented).Length > 0);
        Assert.Single(File.ReadAllLines(rented));
    });

    [Fact]
    public void Nobody_keeps_the_scripts_running_that_rent_machines_early() => Rent(
        _ =>
        {
            var (begun, failed) = (0, 0);
            Log.Written += (text, _, _) =>
            {
                begun += text.Contains("startTime") ? 1 : 0;
                failed += text.Contains("no regions free") ? 1 : 0;
            };
            var player = ConnectGuest();
            Ask();
            PlayUntil(() => failed == 1);
            for (var i = 0; i < 5; i++)
                Ask();
            Assert.Equal(1, begun);
            GameLoop.StepFor(60);
            Ask();
            Assert.Equal(2, begun);
            PlayUntil(() => failed == 2);

            void Ask()
            {
                player.SendMessage(CustomOpCodes.PreInitMatch, "eu;International");
                GameLoop.StepFor(1);
            }
        },
        fails: true);

    [Fact]
    public void Players_without_a_known_region_meet_where_there_is_room()
    {
        var spawner = AddSpawner("eu");
        AddPlayer("ann", 4, "us;International");
        GameLoop.StepFor(1);
        AddPlayer("ben", 4, "eu;International");
        AddPlayer("cem", 4, "International");
        GameLoop.StepFor(25);
        Assert.Single(spawner.Requests);
        Assert.Equal(
            ["ann StartingGameServer 3/4", "ben StartingGameServer 3/4", "cem StartingGameServer 3/4"],
            news.Where(static text => text.EndsWith("Server 3/4")).Order());
    }

    [Fact]
    public void Players_read_that_no_server_is_free_and_play_as_soon_as_one_is()
    {
        AddPlayer("ann", 2, "eu;International");
        PlayUntil(() => news.Contains($"ann Preparations 1/2 {Refusals.Busy}"));
        AddPlayer("ben", 2, "eu;International");
        GameLoop.StepFor(3.5);
        Assert.Contains($"ben Preparations 2/2 {Refusals.Busy}", news);
        AddSpawner("us");
        GameLoop.StepFor(3.5);
        Assert.Equal("ben StartingGameServer 2/2", news[^1]);
    }

    [Fact]
    public void A_player_who_comes_late_joins_the_fullest_match_that_has_room()
    {
        AddSpawner("eu");
        var first = Enumerable.Range(0, 4).Select(i => AddPlayer($"first{i}", 4, "eu")).ToArray();
        GameLoop.StepFor(3.5);
        for (var i = 0; i < 3; i++)
            AddPlayer($"second{i}", 4, "eu");
        GameLoop.StepFor(25);
        foreach (var player in first[1..])
            Ask(player, CustomOpCodes.CancelMatchmakerGame);
        AddPlayer("ann", 4, "eu");
        GameLoop.StepFor(3.5);
        Assert.Contains("ann StartingGameServer 4/4", news);
    }

    [Fact]
    public void A_player_who_joins_a_match_that_still_starts_gets_no_access_to_another_one()
    {
        var spawner = AddSpawner("eu");
        AddPlayer("ann", 1, "eu");
        GameLoop.StepFor(3.5);
        spawner.FinishStart(0, Guid.NewGuid());
        AddPlayer("ben", 4, "eu");
        GameLoop.StepFor(24);
        var cem = AddPlayer("cem", 4, "eu");
        GameLoop.StepFor(3.5);
        Assert.Contains("cem StartingGameServer 2/4", news);
        Assert.Equal(ResponseStatus.Failed, AskForAccess(cem).Status);
    }

    [Theory]
    [InlineData(2, 2, true)]
    [InlineData(13, 2, false)]
    [InlineData(2, 1_000_000_000, false)]
    [InlineData(2, -1, false)]
    public void A_match_that_can_not_exist_is_refused(ushort players, int described, bool isPossible)
    {
        var match = MatchGame.Create() with { MaxSize = described, Scene = "Desert" };
        var answer = Ask(ConnectGuest(), CustomOpCodes.RequestMatchmakerGame, new CustomMatchmakerStartGamePacket
        {
            playersPerMatch = players,
            matchProperts = new() { [GameConsts.k_matchGameProp] = match.SerializeB64(), [SvmDictKeys.SceneName] = "Desert" },
        });
        Assert.Equal(isPossible, answer.Status == ResponseStatus.Success);
    }

    /// <summary>
    /// The last player who waits loses the connection to the master server, or requests another match.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_match_that_nobody_waits_for_any_more_is_not_started(bool isLost)
    {
        var spawner = AddSpawner("eu");
        var ann = AddPlayer("ann", 2, "eu");
        var ben = AddPlayer("ben", 2, "eu");
        GameLoop.StepFor(3.5);
        spawner.Report(SvmOpCodes.ProcessStarted, 0);
        Ask(ann, CustomOpCodes.CancelMatchmakerGame);
        GameLoop.StepFor(0.5);
        Assert.Empty(spawner.Kills);
        if (isLost)
            ben.Disconnect();
        else
            Request(ben, 12, "eu");
        GameLoop.StepFor(0.5);
        Assert.Equal([0], spawner.Kills);
    }

    [Fact]
    public void A_game_server_whose_players_have_all_gone_is_ended()
    {
        var spawner = AddSpawner("eu");
        var ann = AddPlayer("ann", 1, "eu");
        GameLoop.StepFor(3.5);
        spawner.Report(SvmOpCodes.ProcessStarted, 0);
        Assert.Equal(ResponseStatus.Success, Ask(ann, CustomOpCodes.CancelMatchmakerGame).Status);
        Assert.Equal(ResponseStatus.Failed, Ask(ann, CustomOpCodes.CancelMatchmakerGame).Status);
        GameLoop.StepFor(0.5);
        Assert.Equal([0], spawner.Kills);
    }

    [Fact]
    public void Many_connections_of_one_address_leave_game_servers_to_others()
    {
        spawners.MostOfOneAddress = 5;
        var spawner = AddSpawner("eu", places: 10);
        for (var i = 0; i < 9; i++)
            AddPlayer($"mallory{i}", 1, "eu", home: "198.51.100.7");
        AddPlayer("ann", 1, "eu", home: "203.0.113.5");
        GameLoop.StepFor(8);
        Assert.Equal(6, spawner.Requests.Count);
        Assert.Contains("ann StartingGameServer 1/1", news);
        Assert.Equal(4, news.Count(static text => text.EndsWith(Refusals.TooManyOfOneAddress)));

        // A game that ends at once makes no room for the next one of the same address in the first minute.
        news.Clear();
        spawner.Report(SvmOpCodes.ProcessKilled, 0);
        GameLoop.StepFor(30);
        Assert.DoesNotContain(news, static text => text.EndsWith("StartingGameServer 1/1"));
        GameLoop.StepFor(30);
        Assert.Single(news, static text => text.EndsWith("StartingGameServer 1/1"));
    }

    [Fact]
    public void Players_read_that_there_is_no_machine_for_games()
    {
        AddPlayer("ann", 1, "eu");
        PlayUntil(() => news.Exists(static text => text.Contains("Failed")));
        Assert.Contains("ann AllocResources 1/1", news);
        Assert.Contains("ann FailedToStart 0/0 SpawnTask is Aborted", news);
    }

    [Fact]
    public void A_rented_machine_takes_players_who_still_wait_and_none_is_rented_for_those_who_have_gone() => Rent(rented =>
    {
        var isOnItsWay = false;
        AddPlayer("ann", 1, "eu");
        var ben = AddPlayer("ben", 1, "eu");
        // The script that rents a machine runs for the first player, and the second one waits for the same machine.
        Log.Written += (text, _, _) => isOnItsWay |= text.Contains("BootInProgress");
        PlayUntil(() => isOnItsWay);
        Ask(ben, CustomOpCodes.CancelMatchmakerGame);
        var spawner = AddSpawner("eu", places: 1, rentedAs: "ironvale-7");
        GameLoop.StepFor(2);
        Assert.Equal([0], spawner.Requests.Select(static request => request.SpawnId));
        Assert.Single(File.ReadAllLines(rented));
        Assert.DoesNotContain(Complaints, static text => text.Contains("Maximum capacity"));
    });

    [Fact]
    public void A_machine_that_never_reports_and_cant_be_stopped_does_not_prevent_another_one() => Rent(rented =>
    {
        var hasStarted = false;
        Log.Written += (text, _, _) => hasStarted |= text.Contains("pResultCode 2");
        AddPlayer("ann", 1, "eu");
        PlayUntil(() => hasStarted);
        GameLoop.StepFor(70);
        PlayUntil(() => File.ReadAllLines(rented).Length == 2);
        Assert.InRange(Clock.GameTime, 75, 200);
    });

    [Fact]
    public void A_rented_machine_is_stopped_four_minutes_after_its_last_game() => Rent(_ =>
    {
        var isOnItsWay = false;
        var stopped = 0.0;
        Log.Written += (text, _, _) =>
        {
            isOnItsWay |= text.Contains("pResultCode 2");
            stopped = text.Contains("The machine of spawner") ? Clock.GameTime : stopped;
        };
        var ann = AddPlayer("ann", 1, "eu");
        PlayUntil(() => isOnItsWay);
        var spawner = AddSpawner("eu", places: 1, rentedAs: "ironvale-7");
        GameLoop.StepFor(2);
        spawner.FinishStart(0, Guid.NewGuid());
        GameLoop.StepFor(300);
        Assert.Equal(0, stopped);
        ann.Disconnect();
        GameLoop.StepFor(1);
        spawner.Report(SvmOpCodes.ProcessKilled, 0);
        var ended = Clock.GameTime;
        GameLoop.StepFor(300);
        Assert.InRange(stopped - ended, 240, 260);
    });

    [Fact]
    public void A_spawner_of_the_operator_is_not_taken_for_the_machine_that_is_being_rented() => Rent(_ =>
    {
        var isOnItsWay = false;
        Log.Written += (text, _, _) => isOnItsWay |= text.Contains("pResultCode 2");
        var ann = AddPlayer("ann", 1, "eu");
        PlayUntil(() => isOnItsWay);
        var spawner = AddSpawner("eu", places: 1);
        GameLoop.StepFor(1);
        Assert.Single(spawner.Requests);
        Ask(ann, CustomOpCodes.CancelMatchmakerGame);
        GameLoop.StepFor(300);
        Assert.Single(spawners.GetSpawners());
        Assert.Contains(Complaints, static text => text.Contains("timeout start instance ironvale-7"));
    });

    /// <summary>
    /// Runs a test with a simulated cluster, which starts machines but doesn't stop them. It writes their names to a file.
    /// </summary>
    private static void Rent(Action<string> play, bool fails = false)
    {
        var cluster = Directory.CreateTempSubdirectory().FullName;
        var path = Environment.GetEnvironmentVariable("PATH");
        var rented = Path.Combine(cluster, "rented");
        var command = Path.Combine(cluster, "kubectl");
        File.WriteAllText(command, $"""
            #!/bin/sh
            case $1 in
                create) echo pod/ironvale-7 | tee -a {rented}; exit {(fails ? 1 : 0)} ;;
                delete) exit 1 ;;
            esac

            """);
        if (!OperatingSystem.IsWindows())
            File.SetUnixFileMode(command, UnixFileMode.UserRead | UnixFileMode.UserExecute | UnixFileMode.UserWrite);
        Environment.SetEnvironmentVariable("PATH", $"{cluster}:{path}");
        Environment.SetEnvironmentVariable("IRONVALE_IMAGE", "registry/ironvale");
        Environment.SetEnvironmentVariable("IRONVALE_MASTER", "master.example");
        try
        {
            play(rented);
        }
        finally
        {
            Environment.SetEnvironmentVariable("PATH", path);
            Environment.SetEnvironmentVariable("IRONVALE_IMAGE", null);
            Environment.SetEnvironmentVariable("IRONVALE_MASTER", null);
            Directory.Delete(cluster, recursive: true);
        }
    }

    /// <summary>
    /// Runs the game loop until a condition is true. It pauses between the steps, because the scripts that look for machines are
    /// real processes.
    /// </summary>
    private void PlayUntil(Func<bool> condition)
    {
        for (var end = DateTime.UtcNow.AddMinutes(2); !condition(); Thread.Sleep(5))
        {
            Assert.True(DateTime.UtcNow < end, string.Join("; ", news));
            GameLoop.Step(0.05);
        }
    }

    private static FakeSpawner AddSpawner(string region, int places = 5, string rentedAs = "")
    {
        var spawner = new FakeSpawner(Connect());
        Ask(spawner.Socket, SvmOpCodes.RegisterSpawner, new SpawnerOptions
        {
            Region = region,
            MaxProcesses = places,
            Properties = new() { [KvSpawnerBehaviour.k_RentedAs] = rentedAs },
        });
        return spawner;
    }

    private MemoryClientSocket ConnectGuest(string home = "")
    {
        var socket = Connect(home);
        var peer = Master.ConnectedPeers.Values.MaxBy(static one => one.Id)!;
        peer.AddExtension<IUserExtension>(new UserExtension(peer) { AccountData = new AccountDataDummy() });
        return socket;
    }

    private MemoryClientSocket AddPlayer(string name, ushort players, string regions, string home = "")
    {
        var player = ConnectGuest(home);
        player.SetHandler(CustomOpCodes.MatchmakerStatus, TestTerms.Free, message =>
        {
            var packet = message.Deserialize(new CustomMatchmakerStatusPacket());
            var text = $"{name} {packet.status} {packet.playersJoined}/{packet.playersPerMatch} {packet.msgError}".Trim();
            if (!news.Contains(text))
                news.Add(text);
        });
        player.SetHandler(
            CustomOpCodes.MatchmakerGameReady, TestTerms.Free, message => news.Add($"{name} {new Guid(message.AsBytes())}"));
        Assert.Equal(ResponseStatus.Success, Request(player, players, regions).Status);
        return player;
    }

    private static Answer AskForAccess(MemoryClientSocket player) =>
        Ask(player, CustomOpCodes.MatchmakerGetRoomAccess, new Dictionary<string, string>().ToBytes());

    private static Answer Request(MemoryClientSocket player, ushort players, string regions) =>
        Ask(player, CustomOpCodes.RequestMatchmakerGame, new CustomMatchmakerStartGamePacket
        {
            playersPerMatch = players,
            matchProperts = new() { [SvmDictKeys.Region] = regions, [SvmDictKeys.SceneName] = "Desert" },
        });

    /// <summary>A spawner that accepts every task and starts no process.</summary>
    private sealed class FakeSpawner
    {
        public FakeSpawner(MemoryClientSocket socket)
        {
            Socket = socket;
            socket.SetHandler(SvmOpCodes.SpawnRequest, TestTerms.Free, message =>
            {
                Requests.Add(message.Deserialize(new SpawnRequestPacket()));
                message.Respond(ResponseStatus.Success);
            });
            socket.SetHandler(SvmOpCodes.KillSpawnedProcess, TestTerms.Free, message =>
            {
                Kills.Add(message.Deserialize(new KillSpawnedProcessPacket()).SpawnId);
                message.Respond(ResponseStatus.Success);
            });
        }

        public MemoryClientSocket Socket { get; }

        public List<SpawnRequestPacket> Requests { get; } = [];

        public List<int> Kills { get; } = [];

        public void Report(short opCode, int spawnId)
        {
            Socket.SendMessage(opCode, spawnId);
            GameLoop.Step();
        }

        /// <summary>Reports that the game server has started, and registers its room.</summary>
        public RoomController FinishStart(int spawnId, Guid match, int places = 0)
        {
            Report(SvmOpCodes.ProcessStarted, spawnId);
            var process = Connect();
            var code = Requests.Find(request => request.SpawnId == spawnId)!.SpawnCode;
            Ask(
                process, SvmOpCodes.RegisterSpawnedProcess,
                new RegisterSpawnedProcessPacket { SpawnId = spawnId, SpawnCode = code });
            var server = new SvmRoomsServer(process);
            RoomController? room = null;
            server.RegisterRoom(
                new RoomOptions { MaxPlayers = places, Properties = new() { [KvoSvm.k_MatchIDGuid] = $"{match}" } },
                (made, _) => room = made);
            GameLoop.StepFor(0.2);
            room!.SetAccessProvider(static (player, answer) =>
                answer(new RoomAccessPacket { Token = $"token of {player.PeerId}" }, null));
            Ask(process, SvmOpCodes.CompleteSpawnProcess, new SpawnFinalizationPacket
            {
                SpawnId = spawnId,
                FinalizationData = new() { [SvmDictKeys.RoomId] = $"{room.RoomId}" },
            });
            GameLoop.StepFor(0.2);
            return room;
        }
    }
}
