using System.Buffers.Binary;

namespace Ironvale.MasterServer.Core.Messages;

/// <summary>
/// A message and its encoding, the frame: flags, operation code, length of the data, data, and the fields announced by
/// the flags. All numbers are big-endian.
/// </summary>
public sealed class Message(short opCode, byte[] data) : IMessage
{
    internal const int HeadLength = 7;

    public Message(short opCode) : this(opCode, [])
    {
    }

    /// <summary>The id of the receiver. It isn't sent.</summary>
    /// <remarks>A fixed name that nothing uses.</remarks>
    public int? ReceiverId { get; set; }

    public short OpCode { get; private set; } = opCode;

    public byte[] Data { get; private set; } = data;

    public bool HasData => Data.Length != 0;

    public int? AckRequestId { get; set; }

    public int? AckResponseId { get; set; }

    public byte Flags { get; set; }

    public ResponseStatus Status { get; set; }

    public int FrameLength => HeadLength + Data.Length + (AckRequestId is null ? 0 : 4) + (AckResponseId is null ? 0 : 5);

    public IMessage SetBinary(byte[] data)
    {
        Data = data;
        return this;
    }

    /// <summary>Prepares this object, whose last message has been sent, for another response.</summary>
    internal void Begin(short newOpCode, byte[] data)
    {
        OpCode = newOpCode;
        Data = data;
        AckResponseId = null;
    }

    public byte[] ToBytes()
    {
        var frame = new byte[FrameLength];
        WriteTo(frame);
        return frame;
    }

    public void WriteTo(Span<byte> frame)
    {
        frame[0] = FlagBits();
        BinaryPrimitives.WriteInt16BigEndian(frame[1..], OpCode);
        BinaryPrimitives.WriteInt32BigEndian(frame[3..], Data.Length);
        Data.CopyTo(frame[HeadLength..]);

        var rest = frame[(HeadLength + Data.Length)..];
        if (AckRequestId is { } request)
        {
            BinaryPrimitives.WriteInt32BigEndian(rest, request);
            rest = rest[4..];
        }
        if (AckResponseId is { } answered)
        {
            BinaryPrimitives.WriteInt32BigEndian(rest, answered);
            rest[4] = unchecked((byte)Status);
        }
    }

    private byte FlagBits()
    {
        var others = Flags & ~(int)(MessageFlag.AckRequest | MessageFlag.AckResponse);
        var request = AckRequestId is null ? 0 : (int)MessageFlag.AckRequest;
        var response = AckResponseId is null ? 0 : (int)MessageFlag.AckResponse;
        return (byte)(others | request | response);
    }
}
