using System.Buffers.Binary;
using System.Diagnostics;
using System.Net.WebSockets;
using Ironvale.MasterServer.Core.Messages;
using Ironvale.MasterServer.Core.Peers;
using Ironvale.MasterServer.Core.Sockets;

namespace Ironvale.EndToEnd.Master;

/// <summary>Tests the master server's sockets in this process, with real connections.</summary>
[Collection(Turns.AsPeer)]
public sealed class SocketTests : IDisposable
{
    private readonly int port = Programs.FindFreePort();
    private readonly List<IPeer> peers = [];
    private readonly Stopwatch watch = Stopwatch.StartNew();

    public SocketTests() => GameLoop.Begin();

    public void Dispose() => GameLoop.Begin();

    [Fact]
    public async Task The_first_messages_of_a_server_are_held_back_and_stay_in_order()
    {
        Listen(new ServerSocketWsWisp());
        using var client = await Connect();
        for (short i = 0; i < 3; i++)
            peers[0].SendMessage(i);
        var first = client.Receive();
        GameLoop.Step(0.1);
        Assert.NotSame(first, await Task.WhenAny(first, Task.Delay(50)));
        StepWhile(() => !first.IsCompleted);
        peers[0].SendMessage(3);
        Assert.Equal(
            [0, 1, 2, 3],
            new[] { (await first)[2], (await client.Receive())[2], (await client.Receive())[2], (await client.Receive())[2] });
    }

    [Fact]
    public async Task A_stopped_server_serves_its_connections_or_closes_them()
    {
        var stays = new ServerSocketWsWisp();
        Listen(stays);
        using var client = await Connect();
        stays.Stop();
        await Assert.ThrowsAsync<WebSocketException>(() => RawClient.Connect(port));
        peers[0].MessageReceived += message => message.Respond(ResponseStatus.Success);
        var answer = client.Ask(5, []);
        StepWhile(() => !answer.IsCompleted);
        await answer;

        var leaves = new ServerSocketWs();
        Listen(leaves);
        using var guest = await Connect();
        leaves.Stop();
        Assert.Empty(await guest.Receive());
        Assert.Equal((WebSocketCloseStatus.NormalClosure, "Stopping"), (guest.CloseStatus, guest.CloseDescription));
    }

    [Fact]
    public async Task The_last_message_of_a_client_is_heard_before_it_is_gone()
    {
        var calls = new List<string>();
        var server = new ServerSocketWsWisp();
        server.Connected += peer => peer.MessageReceived += message => calls.Add($"message {message.OpCode}");
        server.Disconnected += _ => calls.Add("gone");
        Listen(server);
        var client = await Connect();
        await client.Send(RawClient.Request(1, 1, []));
        await client.Send(RawClient.Request(2, 1, []));
        client.Abort();
        StepWhile(() => !calls.Contains("gone"));
        Assert.Equal(["message 1", "message 2", "gone"], calls);
    }

    [Fact]
    public async Task A_client_with_many_requests_waits_for_its_turn_and_gets_every_answer()
    {
        Listen(new ServerSocketWsWisp());
        using var busy = await Connect();
        using var other = await Connect();
        var done = 0;
        Task<byte[]>? answer = null;
        peers[0].MessageReceived += message =>
        {
            if (answer is null)
            {
                answer = other.Ask(5, []);
                // The test can't see when the requests have arrived, so it allows them some time.
                Thread.Sleep(500);
            }
            for (var begin = watch.Elapsed; watch.Elapsed - begin < TimeSpan.FromMilliseconds(1);)
                Thread.SpinWait(20);
            done++;
            message.Respond(ResponseStatus.Success);
        };
        peers[1].MessageReceived += message => message.Respond(done, ResponseStatus.Success);
        for (var i = 0; i < 300; i++)
            await busy.Send(RawClient.Request(1, i, []));
        StepWhile(() => answer is not { IsCompleted: true });
        Assert.InRange(BinaryPrimitives.ReadInt32BigEndian(await answer!), 0, 100);
        StepUntil(() => done == 300, frame: 1);
    }

    [Fact]
    public async Task A_client_that_is_disconnected_again_and_again_has_to_wait_before_it_gets_in()
    {
        Listen(new ServerSocketWsWisp());
        var visits = 0;
        Task<RawClient> next;
        // Clients who must wait are let in by frames, and none runs meanwhile.
        while (await Task.WhenAny(next = RawClient.Connect(port), Task.Delay(1000)) == next)
        {
            using var stranger = await next;
            StepUntil(() => peers.Count > visits, frame: 0);
            var isGone = false;
            peers[visits].Disconnected += _ => isGone = true;
            peers[visits].Disconnect("");
            Assert.Empty(await stranger.Receive());
            stranger.Abort();
            StepUntil(() => isGone, frame: 0);
            Assert.InRange(++visits, 1, 200);
        }
        Assert.InRange(visits, 50, 200);
        StepWhile(() => !next.IsCompleted);
        (await next).Dispose();
    }

    [Fact]
    public void A_new_attempt_to_connect_ends_the_one_before()
    {
        var connected = 0;
        var server = new ServerSocketWsWisp();
        server.Connected += _ => connected++;
        server.Disconnected += _ => connected--;
        Listen(server);
        var client = new ClientSocketWsWisp();
        for (var i = 0; i < 300; i++)
        {
            client.Connect("127.0.0.1", port);
            // Some connections are still being made when the next one starts, others have just been opened.
            for (var started = watch.Elapsed.TotalMilliseconds; watch.Elapsed.TotalMilliseconds - started < i * 0.01;)
                Thread.SpinWait(20);
        }
        StepWhile(() => !client.IsConnected || connected != 1);
        client.Disconnect();
        StepWhile(() => connected != 0);
    }

    private void Listen(IServerSocket server)
    {
        server.Connected += peers.Add;
        server.Listen(port);
        Assert.True(server.IsListening);
    }

    private async Task<RawClient> Connect()
    {
        var known = peers.Count;
        var client = await RawClient.Connect(port);
        StepWhile(() => peers.Count == known);
        return client;
    }

    /// <param name="condition">Returns true when the waiting is over.</param>
    /// <param name="frame">
    /// The length of each frame in seconds. The usual one is so short that on a slow machine no time limit of a connection ends
    /// too soon.
    /// </param>
    private static void StepUntil(Func<bool> condition, double frame = 0.01) => Programs.WaitFor("the sockets are done", () =>
    {
        GameLoop.Step(frame);
        return condition();
    });

    private static void StepWhile(Func<bool> condition) => StepUntil(() => !condition());
}
