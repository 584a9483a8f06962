using System.Buffers.Binary;

namespace Ironvale.Engine.Multiplayer;

/// <summary>
/// Framed messages: a 16-bit length of the body, the 16-bit id, the body. The writer can hold several in a row.
/// </summary>
public partial class NetWriter
{
    private const int HeaderSize = 4;
    private int messageStart = -1;

    /// <summary>Makes a writer whose first message has begun.</summary>
    public static NetWriter Message(short id)
    {
        var writer = new NetWriter();
        writer.BeginMessage(id);
        return writer;
    }

    /// <summary>Begins a message; what is written up to <see cref="EndMessage"/> is its body.</summary>
    public void BeginMessage(short id)
    {
        messageStart = Position;
        Write((ushort)0);
        Write(id);
    }

    /// <summary>Completes the header. Without an open message nothing happens, so a message may be ended twice.</summary>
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

    /// <summary>The bytes from a position on; valid until the next write.</summary>
    internal ArraySegment<byte> Segment(int from) => new(buffer, from, Position - from);

    /// <summary>
    /// Writes a 16-bit length and what <paramref name="write"/> writes; all of it is taken back if that throws.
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
