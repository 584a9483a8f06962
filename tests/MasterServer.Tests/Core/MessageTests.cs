/*
 * Checks the byte layout of messages and what a receiver makes of good and damaged frames. Hex and
 * Parse turn messages into readable hex and back, and two linked memory peers carry those that are
 * really sent.
 */
using Ironvale.Engine.Multiplayer;
using Ironvale.MasterServer.Tests.Network;

namespace Ironvale.MasterServer.Tests.Core;

public class MessageTests : World
{
    private readonly MemoryPeer peer = new();
    private readonly MemoryPeer other = new();

    public MessageTests()
    {
        peer.Other = other;
        other.Other = peer;
        // Only this peer receives in these tests, so only it needs to be updated by the loop.
        SvUpdateRunner.Add(other);
    }

    [Fact]
    public void A_frame_holds_flags_code_length_data_and_the_ids_it_needs()
    {
        var message = new Message(32024, [1, 2, 3]);
        // One byte of flags, two of code (0x7D18 is 32024), four of length, then the data. The
        // dash only marks a place for the reader.
        Assert.Equal("007D180000000301-0203", Hex(message, 8));
        message.AckRequestId = 5;
        Assert.Equal("017D1800000003010203-00000005", Hex(message, 10));
        var answer = new Message(32024, [1, 2]) { AckResponseId = 5, Status = ResponseStatus.Success };
        Assert.Equal("027D18000000020102-0000000501", Hex(answer, 9));
        answer.AckRequestId = 7;
        answer.Flags = 0x81;
        // Both ids set the bits 1 and 2, so 0x81 becomes 0x83 and the caller's high bit survives.
        // The request id goes before the response id, and the status comes last.
        Assert.Equal("837D18000000020102-000000070000000501", Hex(answer, 9));
    }

    [Fact]
    public void Ids_change_their_names_on_the_way()
    {
        // What the sender calls its request id is, for the receiver, the id to answer with. The
        // frame starts at byte 1, and the FF after it is ignored.
        var request = Parse("xx 01 7D18 00000000 00000005 FF", 1)!;
        Assert.Equal((5, null, true), (request.AckResponseId, request.AckRequestId, request.IsExpectingResponse));
        var answer = Parse("03 7D18 00000001 AA 00000007 00000005 04", 0)!;
        Assert.Equal((7, 5, ResponseStatus.Unauthorized), (answer.AckResponseId, answer.AckRequestId, answer.Status));
        Assert.Equal([0xAA], answer.AsBytes());
    }

    /// <summary>
    /// The frames break off in the head, start at or behind the end, claim too much or negative
    /// data, or lack part of the ids or the status. A -1 in the complaint stands for a value not
    /// yet read, except with FFFFFFFF, where it is the length itself.
    /// </summary>
    [Theory]
    [InlineData("00 7D18 0000", 0, "head 00-7D-18-00-00, opCode 32024, dataLength -1, bufferSize 5, start 0")]
    [InlineData("00 7D18 0000", 5, "head , opCode -1, dataLength -1, bufferSize 5, start 5")]
    [InlineData("00 7D18 0000", 9, "head , opCode -1, dataLength -1, bufferSize 5, start 9")]
    [InlineData("00 7D18 7FFFFFFF", 0, "opCode 32024, dataLength 2147483647")]
    [InlineData("00 7D18 FFFFFFFF 00", 0, "dataLength -1")]
    [InlineData("01 7D18 00000000 000000", 0, "dataLength 0")]
    [InlineData("02 7D18 00000000 00000001", 0, "dataLength 0")]
    [InlineData("03 7D18 00000001 00 0000000100000001", 0, "dataLength 1")]
    public void A_damaged_frame_is_logged_and_dropped(string frame, int start, string complaint)
    {
        Assert.Null(Parse(frame, start));
        var line = Assert.Single(Complaints);
        Assert.Contains("WS Failed parsing an incoming message, ", line);
        Assert.Contains(complaint, line);
        Assert.Contains(" : excepton ", line);
    }

    [Fact]
    public void An_answer_is_sent_even_to_a_message_that_expects_none()
    {
        new IncommingMessage(32024, [], peer).Respond(ResponseStatus.Success);
        GameLoop.Step();
        // The message carried no id, so the answer has none either, and its status is not sent:
        // seven bytes of head are all.
        Assert.Equal([0, 0x7D, 0x18, 0, 0, 0, 0], Assert.Single(other.Received));
    }

    [Fact]
    public void Data_reads_as_text_and_number()
    {
        var empty = new IncommingMessage(1, [], peer);
        Assert.Equal(("", "x"), (empty.AsString(), empty.AsString("x")));
        // The highest byte comes first, so FFFFFFFE is -2, and the fifth byte is ignored. Fewer
        // than four bytes throw.
        Assert.Equal(-2, new IncommingMessage(1, [0xFF, 0xFF, 0xFF, 0xFE, 9], peer).AsInt());
        Assert.ThrowsAny<ArgumentException>(() => new IncommingMessage(1, [1, 2, 3], peer).AsInt());
    }

    [Fact]
    public void Messages_of_the_match_network_travel_through_the_master()
    {
        peer.SendMessage(1, new Point { X = 3 });
        peer.SendMessage(2, new Point { X = 4 });
        GameLoop.Step();
        Assert.Equal([3, 4], other.Received.Select(frame => MessageHelper.FromBytes(frame, 0, peer)!.Deserialize<Point>().X));
        // The list starts with its count, 2, followed by the items. Here the lowest byte comes
        // first, unlike in the head of a frame.
        Assert.Equal(
            [5, 6],
            new IncommingMessage(1, [2, 0, 0, 0, 5, 0, 0, 0, 6, 0, 0, 0], peer).DeserializeList<Point>().Select(p => p.X));
    }

    /// <summary>
    /// The split is counted in bytes, each of which has two hex digits.
    /// </summary>
    private static string Hex(Message message, int split) => Convert.ToHexString(message.ToBytes()).Insert(split * 2, "-");

    /// <summary>
    /// Spaces only group the digits, and "xx" marks a byte whose value does not matter; it is read
    /// as 00.
    /// </summary>
    private IIncommingMessage? Parse(string hex, int start) =>
        MessageHelper.FromBytes(Convert.FromHexString(hex.Replace(" ", "").Replace('x', '0')), start, peer);

    private sealed class Point : INetBody
    {
        public int X { get; set; }

        public void Write(NetWriter writer) => writer.Write(X);

        public void Read(NetReader reader) => X = reader.ReadInt();
    }
}
