using System.Buffers.Binary;

namespace Ironvale.Engine.Multiplayer;

/// <summary>
/// Writes messages with a header: the 16-bit length of the body and the 16-bit id. A writer can contain several messages
/// in a row.
/// </summary>
public partial class NetWriter
{
    private const int HeaderSize = 4;
    private int messageStart = -1;

    /// <summary>Creates a writer and begins a message in it.</summary>
    public static NetWriter Message(short id)
    {
        var writer = new NetWriter();
        writer.BeginMessage(id);
        return writer;
    }

    /// <summary>Begins a message. Everything written until <see cref="EndMessage"/> is its body.</summary>
    public void BeginMessage(short id)
    {
        messageStart = Position;
        Write((ushort)0);
        Write(id);
    }

    /// <summary>
    /// Completes the message's header. Does nothing if no message has been begun, so it may be called twice.
    /// </summary>
    public void EndMessage()
    {
        if (messageStart < 0)
            return;
        var length = Position - messageStart - HeaderSize;
        var start = messageStart;
        messageStart = -1;
        if (length > ushort.MaxValue)
        {
            Position = start;
            throw new InvalidOperationException($"A message of {length} bytes is too long: the limit is {ushort.MaxValue}.");
        }
        BinaryPrimitives.WriteUInt16LittleEndian(buffer.AsSpan(start), (ushort)length);
    }

    /// <summary>The bytes from a position on. They are valid until the next write.</summary>
    internal ArraySegment<byte> Segment(int from) => new(buffer, from, Position - from);

    /// <summary>
    /// Writes a 16-bit length, followed by what <paramref name="write"/> writes. If that throws, nothing is written.
    /// </summary>
    internal void WriteBlock<T>(T argument, Action<NetWriter, T> write)
    {
        var start = Position;
        try
        {
            Write((ushort)0);
            write(this, argument);
            var length = Position - start - 2;
            if (length > ushort.MaxValue)
                throw new InvalidOperationException($"A state of {length} bytes is too long: the limit is {ushort.MaxValue}.");
            BinaryPrimitives.WriteUInt16LittleEndian(buffer.AsSpan(start), (ushort)length);
        }
        catch
        {
            Position = start;
            throw;
        }
    }
}
