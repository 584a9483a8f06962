/*
 * Tests the WebSocket server over real sockets on the loopback address, and the Doorkeeper that
 * limits connections on its own. The address tests depend on Svm.Advanced.Proxies, which is shared
 * by the whole process and emptied after each test. As the network runs in real time, the tests
 * step GameLoop until something has arrived.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Ironvale.MasterServer.Tests.Core;

/// <summary>Whom the server takes a client for, and how many it lets in.</summary>
public sealed class VisitorTests : World
{
    private readonly List<Socket> sockets = [];

    public override void Dispose()
    {
        // Otherwise later tests would still treat the loopback address as a known proxy.
        Svm.Advanced.Proxies.Clear();
        sockets.ForEach(static socket => socket.Dispose());
        base.Dispose();
    }

    /// <summary>
    /// From a known proxy the last address of the header counts, as the ones before it were
    /// supplied by others. Of an IPv6 address only the first four groups are kept. From an unknown
    /// sender the header is ignored and the address of the connection is used, and without the
    /// header a loopback connection has an empty address.
    /// </summary>
    [Theory]
    [InlineData(true, "9.9.9.9, 203.0.113.7", "203.0.113.7")]
    [InlineData(true, "127.0.0.1", "127.0.0.1")]
    [InlineData(true, "2001:db8:1:2:3:4:5:6", "2001:db8:1:2::")]
    [InlineData(true, null, "")]
    [InlineData(false, "203.0.113.7", "127.0.0.1")]
    [InlineData(false, null, "")]
    public void A_clients_address_is_taken_from_a_known_proxy_only(bool isKnown, string? told, string address)
    {
        if (isKnown)
            Svm.Advanced.Proxies.Add(IPAddress.Loopback);
        var port = FindFreePort();
        var server = new ServerSocketWsWisp();
        var seen = new List<string>();
        server.Connected += peer => seen.Add(((PeerWsServerWisp)peer).Address);
        server.Listen(port);
        using var client = new TcpClient("127.0.0.1", port);
        var line = told is null ? "" : $"X-Forwarded-For: {told}\r\n";
        // The handshake is written by hand so that the test decides whether the forwarding header
        // is there.
        client.GetStream().Write(Encoding.ASCII.GetBytes(
            $"GET /w HTTP/1.1\r\nHost: x\r\nUpgrade: websocket\r\n{line}Sec-WebSocket-Key: AAAAAAAAAAAAAAAAAAAAAA==\r\n\r\n"));
        // Steps on this thread while the network works on its own, and gives up after a minute.
        Assert.True(SpinWait.SpinUntil(
            () =>
            {
                GameLoop.Step();
                return seen.Count > 0;
            },
            TimeSpan.FromMinutes(1)));
        server.Stop();
        Assert.Equal([address], seen);
    }

    [Fact]
    public void A_message_that_the_server_would_not_accept_costs_nobody_the_connection()
    {
        var port = FindFreePort();
        var server = new ServerSocketWsWisp();
        server.Connected += static peer => peer.MessageReceived += static message => message.Respond(ResponseStatus.Success);
        server.Listen(port);
        var client = new ClientSocketWsWisp();
        client.Connect("127.0.0.1", port);
        SpinUntil(() => client.IsConnected);
        var answers = new List<ResponseStatus>();
        // Has no callback, so it adds no answer. That the 10,000 bytes sent last are still
        // answered proves that the connection survived both messages of 12,000.
        client.SendMessage(1, new byte[12_000]);
        foreach (var length in (int[])[12_000, 10_000])
            client.SendMessage(1, new byte[length], (status, _) => answers.Add(status));
        SpinUntil(() => answers.Count == 2);
        client.Disconnect();
        server.Stop();
        Assert.Equal([ResponseStatus.Invalid, ResponseStatus.Success], answers);
    }

    [Fact]
    public void A_newcomer_gets_in_although_somebody_holds_all_places()
    {
        var door = new Doorkeeper(most: 10, mostOfHouse: 6);
        var (greedy, other, newcomer) = (Home(1), Home(2), Home(3));
        // Six of the eight get in, which is the limit for one address.
        var taken = Enumerable.Range(0, 8).Select(_ => Enter(greedy)).ToList();
        Assert.Equal([.. Enumerable.Repeat(true, 6), false, false], taken);
        // These four fill the house: 6 and 4 make 10.
        for (var i = 0; i < 4; i++)
            Assert.True(Enter(other));
        Assert.True(Enter(newcomer));
        Assert.True(Enter(newcomer));
        // Each newcomer took a place from the address that held the most, beginning with its
        // latest connections, so the first four stay open.
        Assert.Equal([true, true, true, true, false, false], sockets[..6].Select(IsOpen));
        // The greedy address is now below its own limit of 6, but the house is full with 4, 4 and
        // 2, and it gets nobody else's place.
        Assert.False(Enter(greedy));
        // Who had to go may still have waited for admission.
        Assert.True(WebSocketServerWisp.HasGivenUp(sockets[5]));

        static IPAddress Home(byte number) => new([192, 0, 2, number]);

        static bool IsOpen(Socket socket) => !socket.SafeHandle.IsClosed;

        bool Enter(IPAddress home)
        {
            var socket = new Socket(SocketType.Stream, ProtocolType.Tcp);
            sockets.Add(socket);
            return door.Enter(home, socket);
        }
    }

    /// <summary>
    /// Port 0 lets the system choose. The listener is closed on return, so that the caller can
    /// listen there.
    /// </summary>
    private static int FindFreePort()
    {
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        return ((IPEndPoint)listener.LocalEndpoint).Port;
    }
}
