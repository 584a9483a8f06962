/*
 * Checks the network helpers: parsing of addresses, search for free ports, the machine's own and
 * public address, and pings. The port and local address tests use the real sockets and network
 * cards of the machine, while the ping test runs on the simulated game clock. Ping results and the
 * public address are read back from NetworkUtil's static members.
 */
using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;
using Ironvale.Net;

namespace Ironvale.Tests.Net;

public class NetworkUtilTests : GameTest
{
    /// <summary>
    /// The result is address and port, with an empty port if the text has no colon, or null if the
    /// text is refused. A host name, a colon without a port, IPv6 without brackets and a trailing
    /// line break are refused.
    /// </summary>
    [Theory]
    [InlineData("10.0.0.5:7777", "10.0.0.5", "7777")]
    [InlineData("10.0.0.5", "10.0.0.5", "")]
    [InlineData("[fe80::1]:80", "[fe80::1]", "80")]
    [InlineData("example.org:80", null, null)]
    [InlineData("10.0.0.5:", null, null)]
    [InlineData("fe80::1", null, null)]
    [InlineData("10.0.0.5\n", null, null)]
    public void An_address_may_carry_a_port(string text, string? address, string? port) =>
        Assert.Equal(address is null ? null : [address, port!], NetworkUtil.ParseHostPort(text));

    [Fact]
    public void Free_ports_can_be_opened()
    {
        using var tcp = new TcpListener(IPAddress.Loopback, NetworkUtil.FreeTcpPort());
        tcp.Start();
        var port = NetworkUtil.FreeUdpPort();
        using var udp = new UdpClient(port);
        Assert.True(port >= 5000);
        // The first UDP port is still open here, so the second search has to go past it.
        Assert.True(NetworkUtil.FreeUdpPort() > port);
    }

    [Fact]
    public void Other_machines_get_an_address_inside_this_machine_only_when_it_has_no_other()
    {
        // The expected result depends on the machine: a loopback address is right only if no other
        // card is up and supports IPv4.
        var hasOther = NetworkInterface.GetAllNetworkInterfaces()
            .Where(card =>
                card is { OperationalStatus: OperationalStatus.Up, NetworkInterfaceType: not NetworkInterfaceType.Loopback })
            .Any(card => card.Supports(NetworkInterfaceComponent.IPv4));
        Assert.Equal(!hasOther, IPAddress.IsLoopback(IPAddress.Parse(NetworkUtil.GetLocalIP())));
    }

    [Fact]
    public void A_login_page_is_no_public_address()
    {
        Assert.False(NetworkUtil.TakeExternalIP("<html>Welcome to our hotel</html>"));
        Assert.Equal("", NetworkUtil.GetExternalIP());
        // The line break after an address is accepted and cut off, unlike in ParseHostPort.
        Assert.True(NetworkUtil.TakeExternalIP("203.0.113.9\n"));
        Assert.Equal("203.0.113.9", NetworkUtil.GetExternalIP());
    }

    [Fact]
    public void A_ping_to_a_silent_server_ends_after_ten_seconds_and_keeps_the_last_answer()
    {
        // An old answer of 40 is planted under the same key; after both pings have failed it must
        // still be the one entry.
        NetworkUtil.PingTest.s_pingResults["no such place"] = new NetworkUtil.pingResult(1, "no such place", 40);
        var answers = new List<(bool, double)>();
        KvQueueRunner.RunCoroutine(NetworkUtil.PingTest.pingIP("no such place", (_, done, _) => answers
            .Add((done, Clock.RealTime))));
        NetworkUtil.PingTest.ping("no such place");
        GameLoop.StepFor(9.9);
        Assert.Empty(answers);
        GameLoop.StepFor(0.3);
        Assert.False(Assert.Single(answers).Item1);
        Assert.Equal("ip no such place, time 40", Assert.Single(NetworkUtil.PingTest.s_pingResults.Values).ToString());
    }
}
