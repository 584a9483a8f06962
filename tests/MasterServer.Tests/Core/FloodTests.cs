using System.Diagnostics;
using System.Net;
using System.Net.WebSockets;

namespace Ironvale.MasterServer.Tests.Core;

public class FloodTests : World
{
    private readonly ServerSocketWsWisp server = new();

    [Theory]
    [InlineData("pings", 0x89, 0x89, 10_000)]
    [InlineData("pongs", 0x8A, 0x8A, 26_000)]
    [InlineData("empty fragments", 0x02, 0x00, 26_000)]
    public void Whoever_floods_with_frames_that_say_nothing_is_not_read_for_a_while(string _, byte first, byte next, int most)
    {
        var frames = 0;
        Connect(buffer =>
        {
            var count = buffer.Length / 6;
            for (var i = 0; i < count; i++)
                new byte[] { frames++ == 0 ? first : next, 0x80, 0, 0, 0, 0 }.CopyTo(buffer[(6 * i)..]);
            return Task.FromResult(6 * count);
        });
        Assert.InRange(CountUntilStuck(() => frames), 1000, most);
        GameLoop.StepFor(10);
        StepUntilAbove(most, () => frames);
    }

    [Fact]
    public void Whoever_asks_one_small_thing_after_another_without_end_is_slowed()
    {
        var heard = 0;
        using var mayAsk = new SemaphoreSlim(1);
        server.Connected += peer => peer.MessageReceived += _ =>
        {
            heard++;
            GameLoop.Post(() => mayAsk.Release());
        };
        Connect(async buffer =>
        {
            await Task.Yield();
            await mayAsk.WaitAsync();
            new byte[] { 0x82, 0x87, 0, 0, 0, 0, 0, 0, 5, 0, 0, 0, 0 }.CopyTo(buffer);
            return 13;
        });
        var atOnce = CountUntilStuck(() => heard);
        Assert.InRange(atOnce, 200, 2500);
        GameLoop.StepFor(10);
        StepUntilAbove(atOnce + 50, () => heard);
    }

    private void Connect(Func<Memory<byte>, Task<int>> read)
    {
        var stream = new BatchingStream(new Line(read));
        var socket = WebSocket.CreateFromStream(stream, new WebSocketCreationOptions { IsServer = true });
        _ = new WsService(server).Run(socket, stream, new Visitor(new Doorkeeper(), IPAddress.Loopback, ""));
        SvUpdateRunner.Add(server);
    }

    /// <summary>While the clock stands still.</summary>
    private static int CountUntilStuck(Func<int> count)
    {
        var last = 0;
        for (var quiet = Stopwatch.StartNew(); quiet.ElapsedMilliseconds < 300 && last < 100_000; GameLoop.Step(0))
        {
            if (count() == last)
                continue;
            last = count();
            quiet.Restart();
        }
        return last;
    }

    private static void StepUntilAbove(int least, Func<int> count) => Assert.True(SpinWait.SpinUntil(
        () =>
        {
            GameLoop.Step(0);
            return count() > least;
        },
        TimeSpan.FromMinutes(1)));

    /// <summary>The other side says what the test wants, and takes whatever it is told.</summary>
    private sealed class Line(Func<Memory<byte>, Task<int>> read) : MemoryStream
    {
        public override ValueTask<int> ReadAsync(Memory<byte> buffer, CancellationToken cancellationToken = default) =>
            new(read(buffer));

        public override ValueTask WriteAsync(ReadOnlyMemory<byte> buffer, CancellationToken cancellationToken = default) =>
            default;
    }
}
