/*
 * Tests client and server sockets without a real network: addresses and waiting, message handlers
 * and whom they listen to, and the same framework over the match network's transport. The
 * constructor swaps the static transport factory of NetSession for one that works in memory, and
 * Dispose puts it back. Nothing arrives until the game loop is stepped, so tests send, step and
 * then look at the calls they noted.
 */
using Ironvale.Engine.Multiplayer;
using Ironvale.MasterServer.Tests.Network;

namespace Ironvale.MasterServer.Tests.Core;

public class ClientSocketTests : MasterWorld
{
    /// <summary>
    /// Field initializers run before the constructor's body, so this still catches the factory that
    /// was set before the swap.
    /// </summary>
    private readonly Func<ITransport> makeTransport = NetSession.MakeTransport;
    private readonly List<string> calls = [];

    public ClientSocketTests()
    {
        MemoryTransport.Forget();
        NetSession.MakeTransport = () => new MemoryTransport();
    }

    /// <summary>
    /// The factory is static and outlives the test; without putting it back, later tests would get
    /// memory transports as well.
    /// </summary>
    public override void Dispose()
    {
        NetSession.MakeTransport = makeTransport;
        base.Dispose();
    }

    /// <summary>
    /// A bare address is completed with scheme, port and path, and IPv6 gets its brackets. A full
    /// address is taken as it is, without the port 5000, and text that is no address gives null.
    /// </summary>
    [Theory]
    [InlineData("::1", "ws://[::1]:5000/w")]
    [InlineData("10.0.0.2", "ws://10.0.0.2:5000/w")]
    [InlineData("wss://play.example.org/ironvale", "wss://play.example.org/ironvale")]
    [InlineData("no address", null)]
    public void An_address_becomes_a_url(string ip, string? url) =>
        Assert.Equal(url, ClientSocketWsWisp.UrlOf(ip, 5000)?.ToString());

    [Fact]
    public void Ports_and_addresses_that_cannot_be_are_reported_instead_of_thrown()
    {
        var server = new ServerSocketWsWisp();
        // Ports end at 65535, so this one can never be opened. Neither this call nor the Connect
        // below may throw; each leaves one complaint in the log, in this order.
        server.Listen(80_000);
        Assert.False(server.IsListening);
        new ClientSocketWsWisp().Connect("no address", 5000);
        Assert.Collection(Complaints,
            text => Assert.Contains("Error listening on port 80000.", text),
            text => Assert.Contains("\"no address\" with port 5000 is no address", text));
    }

    [Fact]
    public void Only_websocket_addresses_are_taken() =>
        Assert.Equal(
            "Unsupported protocol: http",
            Assert.Throws<ArgumentException>(() => new WebSocketWisp(new Uri("http://a"))).Message);

    [Fact]
    public void A_wait_for_a_connection_ends_once_with_or_without_it()
    {
        var socket = new MemoryClientSocket();
        // Nobody connects within the limit of one second, so after 1.1 seconds the callback is
        // told that there is no connection.
        socket.WaitConnection(s => calls.Add($"late {s.IsConnected}"), 1);
        GameLoop.StepFor(1.1);
        socket.WaitConnection(s => calls.Add($"in time {s.IsConnected}"));
        Master.StartServer();
        socket.Connect("", 5000);
        // Far longer than connecting takes, to show that the wait which ended with a connection
        // does not report a second time.
        GameLoop.StepFor(11);
        // The socket is already connected, so the callback has to run inside this call; no step
        // follows.
        socket.WaitConnection(s => calls.Add($"at once {s.IsConnected}"));
        Assert.Equal(["late False", "in time True", "at once True"], calls);
    }

    [Fact]
    public void Messages_without_handler_are_refused_and_only_the_current_handler_can_be_removed()
    {
        Master.StartServer();
        var socket = Connect();
        // The server's end of the connection: in this test the master asks and the client's
        // handlers answer.
        var server = Master.ConnectedPeers.Values.Single();
        var old = socket.SetHandler(1, TestTerms.Free, _ => calls.Add("old"));
        var current = socket.SetHandler(1, TestTerms.Free, message => message.Respond("new", ResponseStatus.Success));
        // The second SetHandler has replaced this one for code 1. Removing the outdated handler
        // must leave its successor in place, which still answers "new".
        socket.RemoveHandler(old);
        Assert.Equal("Success: new", Ask(server, 1).ToString());
        socket.RemoveHandler(current);
        Assert.Equal("Error: ", Ask(server, 1).ToString());
        // A handler that throws gives the sender the same bare error as a missing one, so the
        // sender is not left waiting.
        socket.SetHandler(1, TestTerms.Free, _ => throw new InvalidOperationException());
        Assert.Equal("Error: ", Ask(server, 1).ToString());
        Assert.Contains(Complaints, text => text.Contains("Connection is missing a handler. OpCode: 1"));
    }

    [Fact]
    public void What_only_the_operators_master_may_send_is_not_taken_from_a_friends_device()
    {
        Master.StartServer();
        var socket = Connect();
        socket.SetHandler(1, TestTerms.Free with { From = Sender.DefaultMaster }, _ => calls.Add("operator"));
        socket.SetHandler(2, TestTerms.Free with { From = Sender.AnyMaster }, _ => calls.Add("friend"));
        Tell();
        // The flag counts only from the next connection on: the second Tell still reaches both
        // handlers, and only after Reconnect is the one meant for the operator's master passed
        // over.
        socket.LeadsToDefaultMaster = false;
        Tell();
        socket.Reconnect();
        Tell();
        Assert.Equal(["operator", "friend", "operator", "friend", "friend"], calls);

        void Tell()
        {
            // Looked up on each call, because reconnecting gives the master a new peer.
            var device = Master.ConnectedPeers.Values.Last();
            device.SendMessage(1);
            device.SendMessage(2);
            GameLoop.StepFor(0.3);
        }
    }

    /// <summary>
    /// All 5000 messages come at once. From the operator's master each is heard and the connection
    /// stays; from a friend's device 500 are heard and then the client leaves.
    /// </summary>
    [Theory]
    [InlineData(true, 5000)]
    [InlineData(false, 500)]
    public void A_friends_device_that_floods_its_guests_is_left(bool isOperators, int heard)
    {
        Master.StartServer();
        var socket = new MemoryClientSocket { LeadsToDefaultMaster = isOperators };
        socket.Connect("", 5000);
        socket.SetHandler(1, TestTerms.Free, _ => calls.Add("heard"));
        // SingleOrDefault and the null check let the loop run on if the connection ends before all
        // messages are sent.
        for (var i = 0; i < 5000; i++)
            Master.ConnectedPeers.Values.SingleOrDefault()?.SendMessage(1);
        GameLoop.StepFor(0.1);
        Assert.Equal((heard, isOperators), (calls.Count, socket.IsConnected));
    }

    [Fact]
    public void The_framework_also_works_over_the_match_networks_transport()
    {
        var server = new ServerSocketLanvex();
        server.Connected += peer => peer.MessageReceived += message => message.Respond(
            message.AsString() + "!", ResponseStatus.Success);
        server.Connected += peer => peer.Disconnected += _ => calls.Add("server's peer left");
        server.Disconnected += _ => calls.Add("server told");
        server.Listen(5000);
        var client = new ClientSocketLanvex();
        client.StatusChanged += status => calls.Add(status.ToString());
        client.Connected += () => calls.Add("connected");
        client.Disconnected += () => calls.Add("disconnected");
        client.Connect("", 5000);
        GameLoop.Step();
        Assert.Equal("Success: hello!", Ask(client, 7, "hello").ToString());
        client.SendMessage(7, "", DeliveryMethod.Unreliable);
        client.SendMessage(7, "", DeliveryMethod.ReliableSequenced);
        // The first byte of a packet differs with the delivery method. The two zeros are the
        // request "hello" and its answer, followed by the unreliable and the sequenced message.
        Assert.Equal([0, 0, 1, 2], MemoryTransport.Sent.Select(packet => packet[0]));

        client.Peer.Disconnected += _ => calls.Add("client's peer left");
        client.Disconnect();
        GameLoop.Step();
        // Fixes the order of an ending: first the client's status, then its peer, then its own
        // event, and the server's side after a step. The status "Connected" is filtered out, so
        // its place among the calls is not checked; "connected" in small letters is the event and
        // stays.
        Assert.Equal(
            [
                "Connecting", "connected", "Disconnected", "client's peer left", "disconnected", "server's peer left",
                "server told",
            ],
            calls.Where(call => call != "Connected"));
    }

    [Fact]
    public void A_client_over_the_match_networks_transport_hears_when_the_server_sends_it_away()
    {
        var server = new ServerSocketLanvex();
        IPeer? peer = null;
        server.Connected += connected => peer = connected;
        server.Listen(5000);
        var client = new ClientSocketLanvex();
        client.Disconnected += () => calls.Add("disconnected");
        client.Connect("", 5000);
        GameLoop.StepFor(0.1);
        peer!.Disconnect("");
        GameLoop.StepFor(0.1);
        Assert.Equal(("disconnected", false), (Assert.Single(calls), client.IsConnected));

        // A client that connects again first ends the connection that it has.
        client.Connect("", 5000);
        GameLoop.StepFor(0.1);
        // The handler above overwrites the variable on the next connection, so the old peer is
        // kept here to check that it was closed.
        var before = peer;
        client.Connect("", 5000);
        GameLoop.StepFor(0.1);
        Assert.Equal((false, true), (before.IsConnected, client.IsConnected));
    }

    [Fact]
    public void An_attempt_over_the_match_networks_transport_gives_up_after_its_time()
    {
        var client = new ClientSocketLanvex();
        client.Disconnected += () => calls.Add("disconnected");
        // No server listens, so the attempt lasts its full 2000 milliseconds: it is still going on
        // after 1.9 seconds and over after 2.1.
        client.Connect("", 5000, 2000);
        GameLoop.StepFor(1.9);
        Assert.Equal((ConnectionStatus.Connecting, true), (client.Status, client.IsConnecting));
        GameLoop.StepFor(0.2);
        Assert.Equal((ConnectionStatus.Disconnected, false), (client.Status, client.IsConnecting));
        // There was never a connection, so giving up changes the status but does not raise
        // Disconnected.
        Assert.Empty(calls);
    }
}
