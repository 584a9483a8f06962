using System.Buffers.Binary;
using System.Text;

namespace Ironvale.Engine.Multiplayer;

/// <summary>
/// Writes the content of messages. Numbers of a fixed length are in little-endian order. "Packed" ones take one byte up to 240,
/// and more the larger they are. A writer can be reused after <see cref="Rewind"/>.
/// </summary>
public partial class NetWriter
{
    /// <summary>The length in bytes that texts must stay below.</summary>
    public const int TextLimit = 32768;

    private byte[] buffer = new byte[64];

    public int Position { get; private set; }

    /// <summary>All bytes written so far. They are valid until the next write.</summary>
    public ReadOnlySpan<byte> Written => buffer.AsSpan(0, Position);

    /// <summary>Starts again with an empty buffer.</summary>
    public void Rewind() => Position = 0;

    public byte[] ToArray() => Written.ToArray();

    public void Write(bool value) => Write(value ? (byte)1 : (byte)0);

    public void Write(byte value) => Extend(1)[0] = value;

    public void Write(sbyte value) => Write((byte)value);

    public void Write(short value) => BinaryPrimitives.WriteInt16LittleEndian(Extend(2), value);

    public void Write(ushort value) => BinaryPrimitives.WriteUInt16LittleEndian(Extend(2), value);

    public void Write(int value) => BinaryPrimitives.WriteInt32LittleEndian(Extend(4), value);

    public void Write(uint value) => BinaryPrimitives.WriteUInt32LittleEndian(Extend(4), value);

    public void Write(long value) => BinaryPrimitives.WriteInt64LittleEndian(Extend(8), value);

    public void Write(ulong value) => BinaryPrimitives.WriteUInt64LittleEndian(Extend(8), value);

    public void Write(float value) => BinaryPrimitives.WriteSingleLittleEndian(Extend(4), value);

    public void Write(double value) => BinaryPrimitives.WriteDoubleLittleEndian(Extend(8), value);

    public void Write(Vector2 value)
    {
        Write(value.X);
        Write(value.Y);
    }

    public void Write(Vector3 value)
    {
        Write(value.X);
        Write(value.Y);
        Write(value.Z);
    }

    /// <summary>Writes four floats: x, y, z, w.</summary>
    public void Write(Quaternion value)
    {
        Write(value.X);
        Write(value.Y);
        Write(value.Z);
        Write(value.W);
    }

    /// <summary>Writes four floats: red, green, blue, alpha.</summary>
    public void Write(Color value)
    {
        Write(value.R);
        Write(value.G);
        Write(value.B);
        Write(value.A);
    }

    public void Write(Guid value) => value.TryWriteBytes(Extend(16));

    /// <summary>Writes a 16-bit byte count and the text in UTF-8. Null is written as an empty text.</summary>
    public void Write(string? value)
    {
        var count = value is null ? 0 : Encoding.UTF8.GetByteCount(value);
        if (count >= TextLimit)
            throw new ArgumentException($"A text of {count} bytes is too long for a message: the limit is {TextLimit - 1}.");
        Write((ushort)count);
        Encoding.UTF8.GetBytes(value, Extend(count));
    }

    /// <summary>Writes a 16-bit count and the bytes.</summary>
    public void WriteCounted(ReadOnlySpan<byte> bytes)
    {
        if (bytes.Length > ushort.MaxValue)
            throw new ArgumentException($"{bytes.Length} bytes are too many for one field: the limit is {ushort.MaxValue}.");
        Write((ushort)bytes.Length);
        WriteRaw(bytes);
    }

    /// <summary>Writes the bytes without their count.</summary>
    public void WriteRaw(ReadOnlySpan<byte> bytes) => bytes.CopyTo(Extend(bytes.Length));

    /// <summary>Writes the same 32 bits as an unsigned number, so a negative one takes five bytes.</summary>
    public void WritePacked(int value) => WritePacked((uint)value);

    public void WritePacked(uint value) => WritePacked((ulong)value);

    public void WritePacked(ulong value)
    {
        if (value <= 240)
        {
            Write((byte)value);
        }
        else if (value <= 2287)
        {
            Write((byte)(241 + (value - 240) / 256));
            Write((byte)((value - 240) % 256));
        }
        else if (value <= 67823)
        {
            Write((byte)249);
            Write((byte)((value - 2288) / 256));
            Write((byte)((value - 2288) % 256));
        }
        else
        {
            // 250 is followed by three bytes, 251 by four, and so on up to 255 with eight.
            var count = Math.Max(3, (71 - BitOperations.LeadingZeroCount(value)) / 8);
            Write((byte)(247 + count));
            for (var i = 0; i < count; i++)
                Write((byte)(value >> 8 * i));
        }
    }

    private Span<byte> Extend(int count)
    {
        if (Position + count > buffer.Length)
            Array.Resize(ref buffer, Math.Max(buffer.Length * 2, Position + count));
        Position += count;
        return buffer.AsSpan(Position - count, count);
    }
}
