using System.Buffers.Binary;
using System.Diagnostics;
using Ironvale.MasterServer.Core.Messages;
using Ironvale.MasterServer.Core.Packets;
using Ironvale.MasterServer.Modules.Chat;
using Ironvale.Online.Matchmaking;

namespace Ironvale.EndToEnd.Master;

/// <summary>Attacks on a real master server. In some tests there is an honest player beside the attackers.</summary>
[Collection(Turns.Alone)]
public sealed class StrangerTests : IDisposable
{
    private readonly Programs programs = new();
    private readonly ChildProcess master;

    public StrangerTests() => master = programs.StartMaster();

    public void Dispose() => programs.Dispose();

    [Fact]
    public async Task Forty_clients_that_ask_for_long_lists_at_once_and_read_nothing_cost_little_memory()
    {
        using var player = await RawClient.Connect(programs.MasterPort);
        var lobby = new Dictionary<string, string>
        {
            [SvmDictKeys.LobbyFactoryId] = "Deathmatch",
            [SvmDictKeys.IsPublic] = "true",
            ["story"] = new('x', 4000),
        };
        for (var i = 0; i < 10; i++)
            await player.Ask(SvmOpCodes.CreateLobby, lobby.ToBytes());
        var before = Memory();

        var strangers = await Task.WhenAll(Enumerable.Range(0, 40).Select(_ => DeafClient.Connect(programs.MasterPort)));
        var request = RawClient.Request(SvmOpCodes.FindGames, 1, new byte[4]);
        await Task.WhenAll(strangers.Select(stranger => Task.Run(() => stranger.Insist(request))));
        Assert.InRange(Memory() - before, int.MinValue, 150);
        await player.Ask(SvmOpCodes.PeerGuidRequest, []);
        foreach (var stranger in strangers)
            stranger.Dispose();
    }

    [Fact]
    public async Task A_client_that_logs_in_and_never_reads_is_forgotten_whether_it_leaves_or_stays()
    {
        using var player = await RawClient.Connect(programs.MasterPort);
        for (var i = 0; i < 5; i++)
        {
            var guest = await RawClient.Connect(programs.MasterPort);
            await guest.LogInAsGuest();
            await guest.SendUntilStuck(RawClient.Request(7, 1, new byte[2000]));
            // One client stays, and still doesn't read.
            if (i > 0)
                guest.Abort();
        }
        for (var i = 0; i < 1200 && (await player.Ask(SvmOpCodes.GetLoggedInCount, []))[3] > 0; i++)
            await Task.Delay(100);
        Assert.Equal([0, 0, 0, 0], await player.Ask(SvmOpCodes.GetLoggedInCount, []));
    }

    [Fact]
    public async Task Ten_clients_that_log_in_without_end_delay_no_player_for_long()
    {
        using var player = await RawClient.Connect(programs.MasterPort);
        var usual = await Wait(player);
        using var end = new CancellationTokenSource();
        var strangers = Enumerable.Range(0, 10).Select(_ => Task.Run(() => LogInWithoutEnd(end.Token))).ToArray();
        await Task.Delay(500);
        var wait = await Wait(player);
        end.Cancel();
        await Task.WhenAll(strangers);
        // The allowed time is generous, because the machine also runs the attackers and may be busy with other things.
        Assert.InRange(wait, 0, 200 + 10 * usual);
    }

    [Fact]
    public async Task Ten_clients_that_write_to_a_player_without_end_dont_disconnect_that_player()
    {
        using var player = await RawClient.Connect(programs.MasterPort);
        await player.Ask(SvmOpCodes.PickUsername, "Ann".ToBytes());
        using var end = new CancellationTokenSource();
        var strangers = Enumerable.Range(0, 10).Select(number => Task.Run(() => WriteWithoutEnd($"Mallory{number}", end.Token)));
        var all = Task.WhenAll(strangers.ToArray());
        // The player reads nothing for five seconds, as if its connection were interrupted.
        await Task.Delay(5000);
        await player.Send(RawClient.Request(SvmOpCodes.PeerGuidRequest, 1, []));
        byte[] heard;
        do
            heard = await player.Receive();
        while (heard.Length > 0 && BinaryPrimitives.ReadInt16BigEndian(heard.AsSpan(1)) != SvmOpCodes.PeerGuidRequest);
        Assert.NotEmpty(heard);
        end.Cancel();
        await all;
    }

    [Fact]
    public async Task A_client_that_asks_without_end_is_answered_more_slowly_but_completely()
    {
        using var stranger = await RawClient.Connect(programs.MasterPort);
        var request = RawClient.Request(SvmOpCodes.PeerGuidRequest, 1, []);
        var watch = Stopwatch.StartNew();
        for (var round = 0; round < 60; round++)
        {
            for (var i = 0; i < 500; i++)
                await stranger.Send(request);
            for (var i = 0; i < 500; i++)
                Assert.NotEmpty(await stranger.Receive());
        }
        // The least time shows that the master server slows such a client down.
        Assert.InRange(watch.Elapsed.TotalSeconds, 5, 120);
    }

    [Fact]
    public async Task A_client_cannot_fill_the_masters_memory_with_its_own_properties()
    {
        using var guest = await RawClient.Connect(programs.MasterPort);
        await guest.LogInAsGuest();
        await guest.Ask(CustomOpCodes.ProfileSetMyClientData, Say("a"));
        await guest.Ask(CustomOpCodes.ProfileSetMyClientData, Say("a"));
        await guest.Ask(CustomOpCodes.ProfileSetMyClientData, Say("b"), (int)ResponseStatus.Failed);

        static byte[] Say(string key) => new Dictionary<string, string> { [key] = new('x', 9000) }.ToBytes();
    }

    /// <summary>Returns the milliseconds that an answer usually takes.</summary>
    private static async Task<double> Wait(RawClient player)
    {
        var waits = new List<double>();
        for (var i = 0; i < 100; i++)
        {
            var watch = Stopwatch.StartNew();
            await player.Ask(SvmOpCodes.PeerGuidRequest, []);
            waits.Add(watch.Elapsed.TotalMilliseconds);
            await Task.Delay(10);
        }
        waits.Sort();
        return waits[50];
    }

    /// <summary>Sends meaningless login requests, which the master server must decrypt before it can refuse them.</summary>
    private async Task LogInWithoutEnd(CancellationToken end)
    {
        using var stranger = await RawClient.Connect(programs.MasterPort);
        await stranger.GetKey();
        var login = RawClient.Request(SvmOpCodes.LogIn, 1, [16, 0, 0, 0, .. new byte[48]]);
        while (!end.IsCancellationRequested)
        {
            for (var i = 0; i < 20; i++)
                await stranger.Send(login);
            for (var i = 0; i < 20; i++)
                await stranger.Receive();
        }
    }

    private async Task WriteWithoutEnd(string name, CancellationToken end)
    {
        using var stranger = await RawClient.Connect(programs.MasterPort);
        await stranger.Ask(SvmOpCodes.PickUsername, name.ToBytes());
        var message = new ChatMessagePacket
        {
            Type = ChatMessageType.PrivateMessage,
            Receiver = "Ann",
            Message = new string('!', 900),
        };
        var request = RawClient.Request(SvmOpCodes.ChatMessage, 1, message.ToBytes());
        while (!end.IsCancellationRequested)
        {
            for (var i = 0; i < 20; i++)
                await stranger.Send(request);
            for (var i = 0; i < 20; i++)
                await stranger.Receive();
        }
    }

    private long Memory()
    {
        using var process = Process.GetProcessById(master.Id);
        return process.WorkingSet64 >> 20;
    }
}
