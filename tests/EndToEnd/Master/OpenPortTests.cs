/*
 * Puts one real master server under load and checks that it still answers, that its memory stays
 * within bounds and that it drops dead connections. RawClient speaks the protocol properly, while
 * DeafClient holds connections open without reading. Tests on memory growth measure the master
 * before and after the load, and AssertItAnswers then uses a new connection to show that it still
 * serves.
 */
using System.Buffers.Binary;
using System.Diagnostics;
using Ironvale.MasterServer.Core.Messages;

namespace Ironvale.EndToEnd.Master;

/// <summary>A master server under load and attack, as on the open internet.</summary>
[Collection(Turns.Alone)]
public sealed class OpenPortTests : IDisposable
{
    private readonly Programs programs = new();
    private readonly ChildProcess master;

    public OpenPortTests() => master = programs.StartMaster();

    public void Dispose() => programs.Dispose();

    /// <summary>
    /// Twenty clients send 5000 messages each. The seeds 0 to 19 give each client the same bytes in
    /// each run. Memory may shrink freely but grow by at most 150 MiB.
    /// </summary>
    [Fact]
    public async Task Random_and_damaged_frames_neither_stop_the_master_nor_fill_its_memory()
    {
        var before = Memory();
        await Task.WhenAll(Enumerable.Range(0, 20).Select(seed => Task.Run(() => SendNonsense(new Random(seed), 5000))));
        await AssertItAnswers();
        Assert.InRange(Memory() - before, int.MinValue, 150);
    }

    [Fact]
    public async Task The_master_serves_five_hundred_beside_two_thousand_idle_connections_and_forgets_vanished_ones()
    {
        var idle = await Task.WhenAll(Enumerable.Range(0, 2000).Select(_ => DeafClient.Connect(programs.MasterPort)));
        var busy = await Task.WhenAll(Enumerable.Range(0, 500).Select(_ => RawClient.Connect(programs.MasterPort)));
        await Task.WhenAll(busy.Select(async client =>
        {
            for (var i = 0; i < 100; i++)
                await client.Ask(SvmOpCodes.PeerGuidRequest, []);
        }));
        // Twenty guests log in, so the count that must fall to zero later starts above it.
        foreach (var player in busy[..20])
            await player.LogInAsGuest();
        Assert.InRange(Memory(), 0, 400);

        // Abort sends no goodbye, so the master has to notice by itself that these players are
        // gone.
        foreach (var client in busy)
            client.Abort();
        foreach (var client in idle)
            client.Dispose();
        using var visitor = await RawClient.Connect(programs.MasterPort);
        // The count comes as four bytes, highest first, so 20 players are 0, 0, 0, 20 and the last
        // byte is enough here. The loop allows at least two minutes; the assertion below then
        // checks all four bytes.
        for (var i = 0; i < 1200 && (await visitor.Ask(SvmOpCodes.GetLoggedInCount, []))[3] > 0; i++)
            await Task.Delay(100);
        Assert.Equal([0, 0, 0, 0], await visitor.Ask(SvmOpCodes.GetLoggedInCount, []));
    }

    [Fact]
    public async Task A_client_that_never_finishes_its_greeting_or_never_reads_is_cut_off()
    {
        // This greeting lacks the empty line that ends an HTTP header, so the master keeps waiting
        // for the rest.
        var halfOpen = await Task.WhenAll(
            Enumerable.Range(0, 200).Select(_ => DeafClient.Connect(programs.MasterPort, DeafClient.Greeting)));
        var before = Memory();
        var deaf = await Task.WhenAll(Enumerable.Range(0, 50).Select(_ => DeafClient.Connect(programs.MasterPort)));
        await Task.WhenAll(deaf.Select(client => Task.Run(() => client.Insist(RawClient.Request(7, 1, new byte[2000])))));
        Assert.InRange(Memory() - before, int.MinValue, 150);
        // Reading 0 bytes means that the master has closed the connection.
        foreach (var client in halfOpen)
            Assert.Equal(0, await client.Stream.ReadAsync(new byte[1]).AsTask().WaitAsync(TimeSpan.FromMinutes(2)));
        await AssertItAnswers();
    }

    /// <summary>
    /// Overwrites one to four random bytes in the given array itself, which mustn't be empty. In
    /// one case of three it also cuts the frame, perhaps to nothing.
    /// </summary>
    private static byte[] Mutate(Random random, byte[] frame)
    {
        for (var i = random.Next(4); i >= 0; i--)
            frame[random.Next(frame.Length)] = (byte)random.Next(256);
        return random.Next(3) == 0 ? frame[..random.Next(frame.Length)] : frame;
    }

    private async Task SendNonsense(Random random, int count)
    {
        using var client = await RawClient.Connect(programs.MasterPort);
        // Reading starts before sending, so that unread answers don't block the connection. The
        // awaited id is count, because the loop uses only 0 to count - 1.
        var lastAnswer = ReadUntil(client, count);
        for (var i = 0; i < count; i++)
        {
            var data = new byte[random.Next(60)];
            random.NextBytes(data);
            var frame = RawClient.Request((short)random.Next(32000, 32073), i, data);
            await client.Send(i % 4 == 0 ? data : Mutate(random, frame));
        }
        await client.Send(RawClient.Request(SvmOpCodes.PeerGuidRequest, count, []));
        await lastAnswer;
    }

    /// <summary>Reads until the answer to a request. By then the master server has handled all requests before it.</summary>
    private static async Task ReadUntil(RawClient client, int id)
    {
        // An answer has 7 bytes before its data and 5 after: the id and a status. With a GUID's 16
        // bytes that makes 28, and the id starts at 7 + 16 = 23. The length is checked first,
        // since shorter answers may have no byte there.
        byte[] answer;
        do
            answer = await client.Receive();
        while (answer.Length != 7 + 16 + 5 || BinaryPrimitives.ReadInt32BigEndian(answer.AsSpan(23)) != id);
    }

    private async Task AssertItAnswers()
    {
        using var client = await RawClient.Connect(programs.MasterPort);
        Assert.Equal(16, (await client.Ask(SvmOpCodes.PeerGuidRequest, [])).Length);
    }

    /// <summary>
    /// The master's working set in MiB. A new Process object is made each time because an existing
    /// one keeps its old figures.
    /// </summary>
    private long Memory()
    {
        using var process = Process.GetProcessById(master.Id);
        return process.WorkingSet64 >> 20;
    }
}
