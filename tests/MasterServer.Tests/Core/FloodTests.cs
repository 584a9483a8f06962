/*
 * Checks that a websocket server stops reading from a client that costs it too much computing
 * time, and reads on later. Connect runs the server's service on a stream whose reads are made up
 * by the test, and taps the stream's Pay to see when reading is held back. Each test counts what
 * gets through while the clock stands still, moves the clock on by ten seconds, and then expects
 * the count to rise further.
 */
using System.Net;
using System.Net.WebSockets;

namespace Ironvale.MasterServer.Tests.Core;

public class FloodTests : World
{
    private readonly ServerSocketWsWisp server = new();

    // Incomplete while the server has stopped reading, because the connection has used up its computing time.
    private volatile Task mayReadOn = Task.CompletedTask;

    /// <summary>
    /// By the websocket standard 0x89 is a ping and 0x8A a pong; 0x02 opens a binary message
    /// without ending it, and 0x00 continues it, again without an end. None of these ever completes
    /// a message for the application.
    /// </summary>
    [Theory]
    [InlineData("pings", 0x89, 0x89, 10_000)]
    [InlineData("pongs", 0x8A, 0x8A, 26_000)]
    [InlineData("empty fragments", 0x02, 0x00, 26_000)]
    public void A_client_that_floods_with_empty_frames_is_not_read_for_a_while(string _, byte first, byte next, int most)
    {
        var frames = 0;
        Connect(buffer =>
        {
            // An empty masked frame takes six bytes, two of head and four of mask. Only whole
            // frames are written: a buffer of 100 bytes gets 16 of them, 96 bytes.
            var count = buffer.Length / 6;
            for (var i = 0; i < count; i++)
                new byte[] { frames++ == 0 ? first : next, 0x80, 0, 0, 0, 0 }.CopyTo(buffer[(6 * i)..]);
            return Task.FromResult(6 * count);
        });
        Assert.InRange(CountUntilStuck(() => frames), 1000, most);
        GameLoop.StepFor(10);
        StepUntilAbove(most, () => frames);
    }

    /// <summary>
    /// Requests that cost nothing are stopped by their number, somewhere from 200 to 2500; requests
    /// that take 10 milliseconds each already after 5 to 15.
    /// </summary>
    [Theory]
    [InlineData(0, 200, 2500)]
    [InlineData(10, 5, 15)]
    public void A_client_that_sends_requests_without_end_is_slowed(int milliseconds, int least, int most)
    {
        var heard = 0;
        using var mayAsk = new SemaphoreSlim(1);
        server.Connected += peer => peer.MessageReceived += _ =>
        {
            heard++;
            // Spins instead of sleeping, because the wait is meant to use up the thread's
            // computing time.
            for (var end = ThreadTime.Milliseconds + milliseconds; ThreadTime.Milliseconds < end;)
            {
            }
            // Allows the next request only when the loop gets to it, so there is never more than
            // one under way.
            GameLoop.Post(() => mayAsk.Release());
        };
        Connect(async buffer =>
        {
            await Task.Yield();
            await mayAsk.WaitAsync();
            // Thirteen bytes: two of head, four of mask and seven of data, the size of a message
            // with flags, code and length but no content.
            new byte[] { 0x82, 0x87, 0, 0, 0, 0, 0, 0, 5, 0, 0, 0, 0 }.CopyTo(buffer);
            return 13;
        });
        var atOnce = CountUntilStuck(() => heard);
        Assert.InRange(atOnce, least, most);
        GameLoop.StepFor(10);
        StepUntilAbove(atOnce + least / 4, () => heard);
    }

    private void Connect(Func<Memory<byte>, Task<int>> read)
    {
        var stream = new BatchingStream(new Line(read));
        var socket = WebSocket.CreateFromStream(stream, new WebSocketCreationOptions { IsServer = true });
        _ = new WsService(server).Run(socket, stream, new Visitor(new House(), ""));
        // The stream's own Pay still does the counting; the wrapper only keeps the task it
        // returns. It has to be set by now, so this comes after Run.
        var pay = stream.Pay!;
        stream.Pay = cost => mayReadOn = pay(cost);
        SvUpdateRunner.Add(server);
    }

    /// <summary>
    /// Runs frames until the server has stopped reading. The clock stands still meanwhile, so the connection gets no new
    /// computing time.
    /// </summary>
    private int CountUntilStuck(Func<int> count)
    {
        Assert.True(SpinWait.SpinUntil(
            () =>
            {
                GameLoop.Step(0);
                // The second condition ends the wait for a server that never stops reading; the
                // count is then out of range and the test fails.
                return !mayReadOn.IsCompleted || count() > 100_000;
            },
            TimeSpan.FromMinutes(1)));
        return count();
    }

    private static void StepUntilAbove(int least, Func<int> count) => Assert.True(SpinWait.SpinUntil(
        () =>
        {
            GameLoop.Step(0);
            return count() > least;
        },
        TimeSpan.FromMinutes(1)));

    /// <summary>A connection whose client sends what the test wants and accepts all that the server writes.</summary>
    private sealed class Line(Func<Memory<byte>, Task<int>> read) : MemoryStream
    {
        public override ValueTask<int> ReadAsync(Memory<byte> buffer, CancellationToken cancellationToken = default) =>
            new(read(buffer));

        public override ValueTask WriteAsync(ReadOnlyMemory<byte> buffer, CancellationToken cancellationToken = default) =>
            default;
    }
}
