/*
 * Builds outgoing messages and turns received bytes back into an IncommingMessage, the reverse of
 * Message.WriteTo. FromBytes first checks that the fixed head and then everything the head
 * announces fit in the buffer, and only then copies the data. A frame that fails either check ends
 * in Fail, which returns null.
 */
using System.Buffers.Binary;

namespace Ironvale.MasterServer.Core.Messages;

/// <summary>Creates messages to send, and decodes received ones.</summary>
public sealed class MessageFactory : IMessageFactory
{
    private static readonly Logger Logger = Svm.Create.Logger(nameof(MessageFactory));

    public IMessage Create(short opCode) => new Message(opCode);

    public IMessage Create(short opCode, byte[] data) => new Message(opCode, data);

    public IIncommingMessage? FromBytes(ReadOnlySpan<byte> buffer, int start, IPeer peer)
    {
        var frame = buffer[Math.Clamp(start, 0, buffer.Length)..];
        short opCode = -1;
        var length = -1;
        // Read before the length check, so that the log can name the operation code even of a
        // frame of 3 to 6 bytes.
        if (frame.Length >= 3)
            opCode = BinaryPrimitives.ReadInt16BigEndian(frame[1..]);
        if (frame.Length < Message.HeadLength)
            return Fail(peer, buffer, start, opCode, length);

        length = BinaryPrimitives.ReadInt32BigEndian(frame[3..]);
        var rest = frame[Message.HeadLength..];
        var flags = (MessageFlag)frame[0];
        var isRequest = (flags & MessageFlag.AckRequest) != 0;
        // A request adds 4 bytes after the data, an answer 5: its id and the status. With 10 bytes
        // after the head and a length of 6, 4 are left, enough for a request but not for an
        // answer.
        var isAnswer = (flags & MessageFlag.AckResponse) != 0;
        // The length comes from the sender, so it is checked before memory is allocated.
        if (length < 0 || rest.Length - length < (isRequest ? 4 : 0) + (isAnswer ? 5 : 0))
            return Fail(peer, buffer, start, opCode, length);

        var data = rest[..length].ToArray();
        rest = rest[length..];
        // If both ids are present, the request's comes first, so the answer's starts 4 bytes
        // later.
        var ids = isRequest ? rest[4..] : rest;
        // The ids swap names on arrival: what the sender wrote as AckRequestId is the id to
        // respond with here.
        return new IncommingMessage(opCode, data, peer)
        {
            AckResponseId = isRequest ? BinaryPrimitives.ReadInt32BigEndian(rest) : null,
            AckRequestId = isAnswer ? BinaryPrimitives.ReadInt32BigEndian(ids) : null,
            Status = isAnswer ? (ResponseStatus)ids[4] : ResponseStatus.Default,
        };
    }

    private static IIncommingMessage? Fail(IPeer peer, ReadOnlySpan<byte> buffer, int start, short opCode, int length)
    {
        // The peer decides whether the failure is logged; the result is null either way.
        if (!peer.MayComplain())
            return null;
        var head = buffer[Math.Min(start, buffer.Length)..];
        var bytes = BitConverter.ToString(head[..Math.Min(head.Length, Message.HeadLength)].ToArray());
        Logger.Error($"WS Failed parsing an incoming message, head {bytes}, opCode {opCode}, dataLength {length}, " +
            $"bufferSize {buffer.Length}, start {start} : excepton the frame ends before what it announces");
        return null;
    }
}
