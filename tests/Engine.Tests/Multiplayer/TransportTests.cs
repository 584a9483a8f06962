/*
 * Runs the same checks against a UDP and a websocket transport, with real sockets on this machine.
 * `Serve` gives both peers the chosen transport and starts the server on a free port; clients are
 * then either bare transports from `Make`, which know nothing of a match, or alice, who joins one.
 * Sockets need real time, so the tests wait through `WaitUntil`, which steps the peers and sleeps
 * a little between steps. The last two tests, about lost connections and large traffic, use
 * websockets alone.
 */
using Ironvale.Engine.Multiplayer;
using Ironvale.Peers;

namespace Ironvale.Engine.Tests.Multiplayer;

/// <summary>Tests in real time what holds for matches over UDP and for those over websockets.</summary>
public class TransportTests : PeerWorld
{
    private readonly Peer server;
    private readonly Peer alice;

    public TransportTests()
    {
        server = Add("server");
        alice = Add("alice");
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Many_clients_of_one_address_are_let_in_at_a_limited_rate_until_the_server_is_full(bool overWebsockets)
    {
        var port = Serve(overWebsockets, mostClients: 28);
        var visitors = Enumerable.Range(0, 30).Select(_ => Make(overWebsockets)).ToArray();
        foreach (var visitor in visitors)
            visitor.Connect("127.0.0.1", port);
        var begin = server.Get(static () => Clock.RealTime);
        var refused = 0;
        // One event per visitor is taken in each round, and `refused` adds up over all rounds.
        // With 30 visitors and 28 places, two must be refused. The count is compared with >= so
        // that a server that lets in too many fails at the assertion below and not by running out
        // of time.
        WaitUntil(() =>
        {
            foreach (var visitor in visitors)
                refused += visitor.TryReceive(out var news) && news.Error == NetError.Refused ? 1 : 0;
            return refused == 2 && server.Get(static () => NetServer.Connections.Count) >= 28;
        });
        // The refused visitors wait for their turn as well: 10 beyond the first 20, at five per
        // second, take 2 seconds. The 8 admitted ones alone would take 1.6, which is less than the
        // 1.9 demanded below.
        Assert.Equal(28, server.Get(static () => NetServer.Connections.Count));
        // The server lets 20 clients in immediately and then five per second.
        Assert.InRange(server.Get(static () => Clock.RealTime) - begin, 1.9, double.MaxValue);
        foreach (var visitor in visitors)
            visitor.Dispose();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_server_whose_port_is_taken_is_reached_at_the_next_free_one(bool overWebsockets)
    {
        var taken = Serve(overWebsockets);
        // Alice acts as a second server here. Her 50 tries begin at the taken port itself, so the
        // last one is `taken + 49`.
        alice.Do(() => Match.Serve(port: taken, portsToTry: 50));
        var port = alice.Get(static () => NetServer.Port);
        Assert.InRange(port, taken + 1, taken + 49);
        using var visitor = Make(overWebsockets);
        visitor.Connect("127.0.0.1", port);
        WaitUntil(() => alice.Get(static () => NetServer.Connections.Count) == 1);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_server_whose_address_does_not_exist_gives_no_answer(bool overWebsockets)
    {
        using var visitor = Make(overWebsockets);
        // Connect doesn't throw for a name that can't be resolved. The failure arrives later as a
        // Closed event for the link returned here, and it must be the only event.
        var link = visitor.Connect("no such place", 7777);
        TransportEvent news = default;
        Assert.True(SpinWait.SpinUntil(() => visitor.TryReceive(out news), TimeSpan.FromMinutes(1)));
        Assert.Equal((TransportEventKind.Closed, link, NetError.NoAnswer), (news.Kind, news.Link, news.Error));
        Assert.False(visitor.TryReceive(out _));
    }

    [Theory]
    [InlineData(true, NetError.TimedOut)]
    [InlineData(false, NetError.Left)]
    public void Both_ends_of_a_websocket_know_a_broken_line_from_a_goodbye(bool breaks, NetError reason)
    {
        // The delay counts once in each direction, so a round trip takes at least 2 * 20 = 40.
        var line = new StalledLine(Serve(overWebsockets: true)) { Delay = 20 };
        var port = line.Port;
        alice.Do(() => Match.Join(port));
        WaitUntil(() => alice.Get(() => Match.News == "caught up"));
        // Only the websocket's own time counts as the round trip, not the frames of either side.
        WaitUntil(() => server.Get(() => NetServer.Connections[0].RoundTripTime is >= 40 and < 1000));
        if (breaks)
            line.IsCut = true;
        else
            alice.Do(() => NetClient.Connection!.Disconnect());
        WaitUntil(() => server.Get(() => Match.News == $"lost client 1: {reason}"));
        WaitUntil(() => alice.Get(() => Match.News == $"caught up, lost server: {reason}"));
    }

    [Fact]
    public void Large_states_and_many_messages_arrive_whole_and_in_order_over_a_websocket()
    {
        // The name is the tank's state and also the key by which `Tank.Require` finds it. The tank
        // exists before alice joins, so all 30,000 characters must reach her before she has caught
        // up.
        var longName = new string('x', 30000);
        var port = Serve(overWebsockets: true);
        server.Do(() => Match.Spawn(longName));
        alice.Do(() => Match.Join(port));
        WaitUntil(() => alice.Get(() => Match.News == "caught up"));
        alice.Do(() =>
            Tank.NoteNumbers(longName));
        for (var number = 0; number < 100; number++)
        {
            server.Do(() =>
            {
                var message = NetWriter.Message(100);
                message.Write(number);
                message.WriteRaw(new byte[1000]);
                Broadcast.Send(message);
            });
            Step();
        }
        // Waiting for the last number is enough, because a lost or swapped one then shows in the
        // comparison. TakeLast leaves out whatever the tank noted earlier.
        WaitUntil(() => alice.Get(() => Tank.Require(longName).Notes[^1] == "99"));
        Assert.Equal(
            Enumerable.Range(0, 100).Select(number => $"{number}"),
            alice.Get(() => Tank.Require(longName).Notes.TakeLast(100).ToArray()));
    }

    private static ITransport Make(bool overWebsockets) =>
        overWebsockets ? new WebsocketTransport(timeOut: 2000) : new UdpTransport();

    private int Serve(bool overWebsockets, int mostClients = 999)
    {
        // This must come before Serve and Join, which make their transports through this function.
        // Port 0 lets the system choose a free port, so the real one has to be read back from
        // NetServer.
        foreach (var peer in new[] { server, alice })
            peer.Do(() => NetSession.MakeTransport = () => Make(overWebsockets));
        server.Do(() => Match.Serve(port: 0, mostClients: mostClients));
        return server.Get(static () => NetServer.Port);
    }

    private void WaitUntil(Func<bool> holds) => StepUntil(
        () =>
        {
            // Steps alone could run through before the sockets have delivered anything. The sleep
            // gives them real time.
            Thread.Sleep(1);
            return holds();
        },
        within: 500);
}
