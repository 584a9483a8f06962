/*
 * Feeds broken or excessive bytes to a server and to a client and checks that each logs a
 * complaint and carries on. The constructor connects alice, gives her the tank "ann" and registers
 * two handlers on the server, one that stores a position and one that throws. `SendTo` puts a
 * valid call behind the raw bytes, so most tests prove survival by the note which that call leaves
 * on the tank. The flood test uses a further peer that sends bare packets, and it watches the
 * server's number of connections.
 */
using Ironvale.Engine.Multiplayer;
using Ironvale.Peers;

namespace Ironvale.Engine.Tests.Multiplayer;

/// <summary>Tests how a server and its clients withstand malformed messages and floods of packets.</summary>
public class TrustTests : PeerWorld
{
    private readonly Peer server;
    private readonly Peer alice;

    public TrustTests()
    {
        server = Add("server");
        alice = Add("alice");
        server.Do(() => Match.Serve());
        alice.Do(() => Match.Join());
        StepUntil(() => alice.Get(() => Match.News == "caught up"));
        server.Do(() =>
        {
            Match.Spawn("ann");
            NetServer.SetOwner(Tank.Require("ann").Object, NetServer.Connections[0]);
            // The limit of 12 bytes is exactly one vector of three floats. The handler assigns the
            // position only after the read has succeeded, so a refused vector leaves the tank
            // where it was.
            NetServer.Handle(100, new(NetSender.Member, 12), message => Tank.Require("ann").Position = message.Reader.ReadVector3());
            NetServer.Handle(101, new(NetSender.Member, 0), _ => throw new NotSupportedException("on purpose"));
        });
        StepFor(0.1);
    }

    /// <summary>
    /// A message starts with the length of its body and its ID, two bytes each with the low byte
    /// first: 0C 00 64 00 announces 12 bytes for message 100. In the first row the second float, 00
    /// 00 C0 7F, is NaN. The command without its arguments ends after 07, the first of the number's
    /// four bytes; the client's test below sends all four.
    /// </summary>
    [Theory]
    [InlineData("a pose that is no number", "0C 00 64 00 00 00 80 3F 00 00 C0 7F 00 00 80 3F", "Dropped message 100")]
    [InlineData("a pose cut short", "04 00 64 00 00 00 80 3F", "Dropped message 100")]
    [InlineData("an unknown message", "00 00 63 00", "Unknown message ID 99")]
    [InlineData("a command without its arguments", "04 00 05 00 F1 01 01 07", "Dropped message 5")]
    [InlineData("a state update from a client", "03 00 06 00 01 00 02", "Dropped message 6")]
    [InlineData("a removal from a client", "01 00 01 00 01", "Dropped message 1")]
    public void A_server_survives(string what, string message, string complaint)
    {
        SendTo(server, message);
        Assert.True(Assert.Single(server.Complaints).StartsWith(complaint), what);
        // The position must still be zero, and the last note must come from the valid call that
        // `SendTo` sent after the bad bytes.
        Assert.Equal(
            (Vector3.Zero, "fire 7 by 1"), server.Get(() => (Tank.Require("ann").Position, Tank.Require("ann").Notes[^1])));
    }

    [Theory]
    [InlineData("an update of a component that isn't there", "03 00 06 00 01 09 02", "Dropped message 6")]
    [InlineData("an update cut short", "05 00 06 00 01 00 02 5A 00", "Dropped message 6")]
    [InlineData("a command", "07 00 05 00 F1 01 01 07 00 00 00", "Command Fire called on client.")]
    public void A_client_survives(string what, string message, string complaint)
    {
        SendTo(alice, message);
        Assert.True(Assert.Single(alice.Complaints).StartsWith(complaint), what);
        // Health must still be 100, so nothing of the update that was cut short may have been
        // stored.
        Assert.Equal((100, "shout on"), alice.Get(() => (Tank.Require("ann").Health.Value, Tank.Require("ann").Notes[^1])));
    }

    [Fact]
    public void A_false_length_spoils_its_own_packet_only()
    {
        // The length claims 65,535 bytes where one follows, so the reader can't tell where the
        // next message would begin. The call that `SendTo` adds may share this packet and be lost
        // with it, which is why a new call with 8 is made afterwards.
        SendTo(server, "FF FF 64 00 01");
        Assert.StartsWith("Dropped the rest of a packet", Assert.Single(server.Complaints));
        alice.Do(() => Tank.Require("ann").CallFire(8));
        StepFor(0.1);
        Assert.Equal("fire 8 by 1", server.Get(() => Tank.Require("ann").Notes[^1]));
    }

    [Fact]
    public void A_handler_that_throws_ends_its_own_call_only()
    {
        // 65 00 is ID 101, whose handler throws. The exception comes out of the stepping inside
        // `SendTo` and cuts it short, so the peers must be stepped again before the call with 7
        // can be expected.
        var thrown = Assert.Throws<PeerException>(() => SendTo(server, "00 00 65 00"));
        Assert.Contains("NotSupportedException: on purpose", thrown.Message);
        StepFor(0.1);
        Assert.Equal("fire 7 by 1", server.Get(() => Tank.Require("ann").Notes[^1]));
    }

    [Fact]
    public void Messages_for_which_a_client_has_no_time_wait_for_its_next_frames()
    {
        alice.Do(static () =>
        {
            // Each message takes at least 2 ms in its handler and so uses up the whole turn of 1
            // ms. One message per frame is then the most that alice may handle.
            NetClient.LongestTurn = TimeSpan.FromMilliseconds(1);
            NetClient.Connection!.Handle(102, new(NetSender.Member, 4), static message =>
            {
                Thread.Sleep(2);
                Log.Warning($"{message.Reader.ReadInt()}");
            });
        });
        server.Do(static () =>
        {
            for (var number = 0; number < 5; number++)
            {
                var message = NetWriter.Message(102);
                message.Write(number);
                Broadcast.Send(message);
            }
        });
        // `handled` is the count before the step. A frame may handle no message or one, and a
        // second one would leave the range.
        for (var handled = 0; handled < 5; handled = alice.Complaints.Count)
        {
            Step();
            Assert.InRange(alice.Complaints.Count, handled, handled + 1);
        }
        Assert.Equal(["0", "1", "2", "3", "4"], alice.Complaints);
    }

    /// <summary>
    /// `times` repeats the bytes within one packet, and `packets` is the number that is too much.
    /// Short messages make packets of 600 * 5 = 3,000 bytes, and long packets have 6,600 * 5 =
    /// 33,000.
    /// </summary>
    [Theory]
    [InlineData("unknown messages", "00 00 00 63 00", 1, 120)]
    [InlineData("short messages", "00 00 00 08 00", 600, 6)]
    [InlineData("long packets", "00 FF 7F 08 00", 6600, 10)]
    [InlineData("empty packets", "", 1, 6000)]
    public void A_client_that_floods_the_server_is_disconnected_and_logged_briefly(
        string what, string message, int times, int packets)
    {
        var bytes = Convert.FromHexString(message.Replace(" ", ""));
        var packet = Enumerable.Repeat(bytes, times).SelectMany(static one => one).ToArray();
        var mallory = Add("mallory");
        mallory.Do(static () => Stranger.Connect());
        StepFor(0.1);
        // Half the number must be tolerated, leaving two connections, alice's and mallory's. The
        // full number then leaves alice's alone. For unknown messages that makes 60 + 120 = 180
        // packets, for which the server may log 12 lines at most.
        Flood(packets / 2);
        Assert.True(server.Get(static () => NetServer.Connections.Count) == 2, $"Half as many {what} are too much.");
        Flood(packets);
        Assert.True(server.Get(static () => NetServer.Connections.Count) == 1, $"So many {what} are put up with.");
        Assert.InRange(server.Complaints.Count, 1, 12);

        void Flood(int count)
        {
            mallory.Do(() => Stranger.Send(packet, count));
            StepFor(0.1);
        }
    }

    /// <summary>Sends raw bytes to the receiver, followed by a valid call that must arrive.</summary>
    private void SendTo(Peer receiver, string message)
    {
        var bytes = Convert.FromHexString(message.Replace(" ", ""));
        if (receiver == server)
        {
            // Both are sent within one Do, with the bad bytes first, so the valid call shows that
            // the receiver got past them.
            alice.Do(() =>
            {
                NetClient.Connection!.Send(Raw(bytes));
                Tank.Require("ann").CallFire(7);
            });
        }
        else
        {
            server.Do(() =>
            {
                Broadcast.Send(Raw(bytes));
                Tank.Require("ann").CallShout("on");
            });
        }
        StepFor(0.1);
    }

    private static NetWriter Raw(byte[] bytes)
    {
        // Without BeginMessage and EndMessage the writer adds no length or ID, so the bytes
        // themselves can lie about both.
        var writer = new NetWriter();
        writer.WriteRaw(bytes);
        return writer;
    }
}
