/*
 * Checks how the game gets the time from an NTP server. Most tests build an answer from one hex
 * template, overwrite a few bytes and hand it to RemoteTime.Accept, then read the time back. One
 * test talks to a real UDP socket on the loopback address to check the request and the parsed
 * answer.
 */
using System.Net;
using System.Net.Sockets;
using Ironvale.Net;
using RemoteTime = Ironvale.Net.NetworkUtil.RemoteTime;

namespace Ironvale.Tests.Net;

public class RemoteTimeTests : GameTest
{
    // An answer in version 3 of the time protocol, NTP, from a server of stratum 2; sent at half a second past the beginning of
    // 2030.
    private const string Answer =
        "1C0206EC 00000000 00000000 7F000001 0000000000000000 0000000000000000 0000000000000000 F486570080000000";

    /// <summary>
    /// The bytes replace part of the valid answer from the offset on, and length then cuts it.
    /// Offset 0 holds leap indicator, version and mode, offset 1 the stratum, and offset 40 the
    /// time of sending, which must not be zero. After a refusal the remote time stays at the
    /// beginning of 1900.
    /// </summary>
    [Theory]
    [InlineData(0, "1C", 48, true)]
    [InlineData(0, "1B", 48, false)] // the game's own request, sent back
    [InlineData(0, "DC", 48, false)] // the server has lost the time
    [InlineData(1, "00", 48, false)] // the server refuses
    [InlineData(40, "0000000000000000", 48, false)]
    [InlineData(0, "1C", 47, false)]
    public void The_game_believes_only_a_server_that_knows_the_time(int offset, string bytes, int length, bool valid)
    {
        RemoteTime.Accept(Client(offset, bytes, length));
        Assert.Equal(valid, RemoteTime.init);
        Assert.Equal(valid ? new DateTime(2030, 1, 1, 0, 0, 0, 500) : new DateTime(1900, 1, 1), RemoteTime.GetRemoteTime());
    }

    [Fact]
    public void The_remote_time_runs_on_when_the_devices_date_changes()
    {
        RemoteTime.Accept(Client(40, "00000001 00000000")); // in 2036 the 32-bit count of seconds starts again at 0
        Assert.Equal(new DateTime(2036, 2, 7, 6, 28, 17), RemoteTime.GetRemoteTime());
        // With the game paused, a step of 60 days must still count in full, so the remote time
        // cannot depend on game time. The step is 5,184,000,000 ms, and 32 bits end at
        // 4,294,967,295.
        Clock.TimeScale = 0;
        GameLoop.Step(60 * 86400); // more milliseconds than 32 bits can count
        Assert.Equal(new DateTime(2036, 2, 7, 6, 28, 17).AddDays(60), RemoteTime.GetRemoteTime());
    }

    [Fact]
    public void The_game_asks_a_time_server_in_version_3_and_reads_its_answer()
    {
        // Port 0 lets the system choose a free port, which the client then reads from the socket.
        using var server = new UdpClient(new IPEndPoint(IPAddress.Loopback, 0));
        var request = Serve(server);
        using var answered = new ManualResetEventSlim();
        using var client = new NTPClient("127.0.0.1", ((IPEndPoint)server.Client.LocalEndPoint!).Port);
        client.AsyncGet(_ => answered.Set());
        Assert.True(answered.Wait(TimeSpan.FromMinutes(2)));
        Assert.True(client.IsResponseValid());
        Assert.Equal("1B", Convert.ToHexString(request()[..1]));
        // The poll byte is 06, an exponent of two: 2^6 = 64 seconds.
        Assert.Equal((2, 64u), ((int)client.Stratum, client.PollInterval));
        Assert.StartsWith(
            "Leap Indicator: No warning\r\nVersion number: 3\r\nMode: Server\r\nStratum: Secondary Reference\r\n",
            client.ToString());

        // The answer has to be prepared before Connect, which waits for it. It starts with 1B, the
        // mode of a client, so Connect throws.
        Serve(server, "1B");
        Assert.Equal("Invalid response from 127.0.0.1", Assert.Throws<InvalidDataException>(client.Connect).Message);
    }

    private static NTPClient Client(int offset, string bytes, int length = 48)
    {
        var data = Bytes(Answer);
        Bytes(bytes).CopyTo(data, offset);
        return new NTPClient("time.example.org") { NTPData = data[..length] };
    }

    /// <summary>
    /// Answers one request in the background. The returned function blocks until the answer is sent
    /// and gives the bytes of the request.
    /// </summary>
    private static Func<byte[]> Serve(UdpClient server, string start = "1C")
    {
        var request = Task.Run(async () =>
        {
            var received = await server.ReceiveAsync();
            await server.SendAsync(Client(0, start).NTPData, received.RemoteEndPoint);
            return received.Buffer;
        });
        return () => request.GetAwaiter().GetResult();
    }

    private static byte[] Bytes(string hex) => Convert.FromHexString(hex.Replace(" ", ""));
}
