/*
 * Runs matches over real UDP sockets with a `BadLine` between client and server that can drop,
 * reorder, cut or answer packets. `Join` sets up each test: it starts the server, spawns a tank,
 * puts the line in front of the server's port and returns once alice has caught up through it. A
 * test then sets what the line does to later packets, or passes a preparation that takes effect
 * before alice connects. As in any test with sockets, waiting takes real time, which `WaitUntil`
 * provides.
 */
using Ironvale.Engine.Multiplayer;
using Ironvale.Peers;

namespace Ironvale.Engine.Tests.Multiplayer;

/// <summary>Tests the UDP transport in real time.</summary>
public class UdpTests : PeerWorld
{
    private readonly Peer server;
    private readonly Peer alice;

    public UdpTests()
    {
        server = Add("server");
        alice = Add("alice");
    }

    [Fact]
    public void Large_states_and_many_messages_arrive_whole_and_in_order_over_a_bad_line()
    {
        var longName = new string('x', 30000);
        using var line = Join(timeOut: 5000, longName);
        alice.Do(() =>
            Tank.NoteNumbers(longName));
        for (var number = 0; number < 100; number++)
        {
            server.Do(() =>
            {
                var message = NetWriter.Message(100);
                message.Write(number);
                message.WriteRaw(new byte[1000]);
                // The messages are spread over the channels 0 to 4, and yet all hundred are
                // expected in the order in which they were sent.
                Broadcast.Send(message, channel: number % 5);
            });
            Step();
        }
        WaitUntil(() => alice.Get(() => Tank.Require(longName).Notes[^1] == "99"));
        Assert.Equal(
            Enumerable.Range(0, 100).Select(number => $"{number}"),
            alice.Get(() => Tank.Require(longName).Notes.TakeLast(100).ToArray()));
    }

    [Fact]
    public void What_may_get_lost_arrives_at_once_and_never_after_newer_news()
    {
        using var line = Join(timeOut: 30_000, "ann");
        alice.Do(() =>
            Tank.NoteNumbers("ann"));
        // Of these messages the second gets lost, and the fourth arrives after the fifth.
        const int length = 600;
        var passed = 0;
        byte[] late = [];
        // Set after `Join`, so the connection was made without interference. The padding alone
        // gives each numbered message 600 bytes, so shorter packets are other traffic and pass
        // uncounted.
        line.Deliver = packet =>
        {
            if (packet.Length < length)
                return [packet];
            switch (++passed)
            {
                case 2:
                    return [];
                case 4:
                    // The fourth packet is held back and handed over behind the fifth. Alice has
                    // newer news by then and must ignore it.
                    late = packet;
                    return [];
                case 5:
                    return [packet, late];
                default:
                    return [packet];
            }
        };
        for (var number = 1; number <= 6; number++)
        {
            server.Do(() =>
            {
                var message = NetWriter.Message(100);
                message.Write(number);
                message.WriteRaw(new byte[length]);
                foreach (var connection in NetServer.Connections)
                    connection.Send(message, mayGetLost: true);
            });
            // Without this wait, the transport library could put two messages into one packet.
            WaitUntil(() => passed == number);
        }
        WaitUntil(() => alice.Get(() => Tank.Require("ann").Notes[^1] == "6"));
        // 2 was lost and 4 came too late. The tank has other notes too, so only those that are
        // numbers are compared.
        Assert.Equal(
            ["1", "3", "5", "6"],
            alice.Get(() => Tank.Require("ann").Notes.Where(static note => int.TryParse(note, out _)).ToArray()));
        // A seventh long packet would mean that a lost message had been sent again.
        Assert.Equal(6, passed);
    }

    [Theory]
    [InlineData(true, NetError.TimedOut)]
    [InlineData(false, NetError.Left)]
    public void Both_ends_know_a_broken_line_from_a_goodbye(bool breaks, NetError reason)
    {
        // The cut line needs a short time-out to be noticed soon. For the goodbye it is long, so
        // that a time-out can't come first and be taken for the reason.
        using var line = Join(timeOut: breaks ? 2000 : 30_000, "ann");
        if (breaks)
            line.IsCut = true;
        else
            alice.Do(() => NetClient.Connection!.Disconnect());
        WaitUntil(() => server.Get(() => Match.News == $"lost client 1: {reason}"));
        WaitUntil(() => alice.Get(() => Match.News == $"caught up, lost server: {reason}"));
    }

    [Fact]
    public void A_client_stays_connected_when_a_busy_server_first_takes_it_for_unknown()
    {
        // The packet type by which the transport library's server answers a client that it doesn't know. Between the server's
        // first and second packet, the line gives such answers in its place: the first asks the client to introduce itself, and
        // the next one, with a 1 added, ends the connection.
        const byte stranger = 15;
        // The low five bits of the first byte hold the packet type, so 79 counts as 15 too: 79 &
        // 31 = 15. Null leaves a packet to the line's usual handling. No assertion is needed,
        // because `Join` returns only if alice catches up in spite of these answers.
        using var line = Join(timeOut: 30_000, "ann", line => line.Intercept = packet =>
            line.FromServer != 1 ? null : (packet[0] & 31) == stranger ? [stranger, 1] : [stranger]);
    }

    /// <summary>
    /// The caller owns the returned line and must dispose of it. `prepare` runs before alice learns
    /// the line's port, so it can affect her first packet.
    /// </summary>
    private BadLine Join(int timeOut, string driver, Action<BadLine>? prepare = null)
    {
        foreach (var peer in new[] { server, alice })
            peer.Do(() => NetSession.MakeTransport = () => new UdpTransport(timeOut));
        server.Do(() =>
        {
            Match.Serve(port: 0);
            Match.Spawn(driver);
        });
        var line = new BadLine(server.Get(() => NetServer.Port));
        // The tank is spawned before alice joins, so its state belongs to what she must receive in
        // order to catch up.
        prepare?.Invoke(line);
        var port = line.Port;
        alice.Do(() => Match.Join(port));
        WaitUntil(() => alice.Get(() => Match.News == "caught up"));
        return line;
    }

    private void WaitUntil(Func<bool> holds) => StepUntil(
        () =>
        {
            Thread.Sleep(1);
            return holds();
        },
        within: 500);
}
