using System.Buffers.Binary;
using System.Text;

namespace Ironvale.Engine.Multiplayer;

/// <summary>
/// Reads what a <see cref="NetWriter"/> has written. The sender isn't trusted: each method checks that enough bytes are
/// left and otherwise throws <see cref="MalformedMessageException"/>, which drops the whole message. Vectors and
/// rotations must be finite; <see cref="ReadFloat"/> accepts any value.
/// </summary>
public class NetReader
{
    private byte[] buffer;
    private int start;
    private int next;
    private int end;

    public NetReader(byte[] bytes) : this(new ArraySegment<byte>(bytes))
    {
    }

    public NetReader(ArraySegment<byte> bytes)
    {
        buffer = [];
        Open(bytes);
    }

    /// <summary>The number of bytes read so far.</summary>
    public int Position => next - start;

    public int BytesLeft => end - next;

    /// <summary>
    /// The most bytes of each text and each counted block. For a message from another machine, its terms say it.
    /// </summary>
    public int LongestText { get; set; } = int.MaxValue;

    public bool ReadBool() => ReadByte() != 0;

    public byte ReadByte() => Take(1)[0];

    public sbyte ReadSByte() => (sbyte)ReadByte();

    public short ReadShort() => BinaryPrimitives.ReadInt16LittleEndian(Take(2));

    public ushort ReadUShort() => BinaryPrimitives.ReadUInt16LittleEndian(Take(2));

    public int ReadInt() => BinaryPrimitives.ReadInt32LittleEndian(Take(4));

    public ulong ReadULong() => BinaryPrimitives.ReadUInt64LittleEndian(Take(8));

    /// <summary>Reads any float, including infinity and NaN.</summary>
    public float ReadFloat() => BinaryPrimitives.ReadSingleLittleEndian(Take(4));

    public double ReadDouble() => BinaryPrimitives.ReadDoubleLittleEndian(Take(8));

    public float ReadFiniteFloat() => Finite(ReadFloat());

    public Vector2 ReadVector2() => new(ReadFiniteFloat(), ReadFiniteFloat());

    public Vector3 ReadVector3() => new(ReadFiniteFloat(), ReadFiniteFloat(), ReadFiniteFloat());

    /// <summary>Reads a rotation and normalises it.</summary>
    public Quaternion ReadQuaternion()
    {
        var value = new Quaternion(ReadFiniteFloat(), ReadFiniteFloat(), ReadFiniteFloat(), ReadFiniteFloat());
        var length = value.Length();
        if (!(length > 1e-6f && float.IsFinite(length)))
            throw new MalformedMessageException("a rotation has no direction");
        return MathF.Abs(length - 1) < 1e-6f ? value : value * (1 / length);
    }

    public Color ReadColor() => new(ReadFiniteFloat(), ReadFiniteFloat(), ReadFiniteFloat(), ReadFiniteFloat());

    public Guid ReadGuid() => new(Take(16));

    public string ReadText() => ReadText(LongestText);

    /// <summary>Reads a text of at most so many bytes.</summary>
    public string ReadText(int longest) => Encoding.UTF8.GetString(TakeCounted(Math.Min(longest, NetWriter.TextLimit - 1)));

    /// <summary>Reads a 16-bit count and that many bytes.</summary>
    public byte[] ReadCounted() => TakeCounted(LongestText).ToArray();

    public uint ReadPacked()
    {
        var value = ReadPackedLong();
        return value <= uint.MaxValue ? (uint)value : throw new MalformedMessageException("a number is larger than 32 bits");
    }

    /// <summary>Reads a packed number as a signed one with the same 32 bits.</summary>
    public int ReadPackedInt() => (int)ReadPacked();

    public ulong ReadPackedLong()
    {
        var first = ReadByte();
        if (first <= 240)
            return first;
        if (first <= 248)
            return 240 + 256ul * (first - 241u) + ReadByte();
        if (first == 249)
            return 2288 + 256ul * ReadByte() + ReadByte();
        var bytes = Take(first - 247);
        var value = 0ul;
        for (var i = bytes.Length - 1; i >= 0; i--)
            value = value << 8 | bytes[i];
        return value;
    }

    /// <summary>
    /// Returns the value if it is finite, and throws otherwise, because infinity and NaN would spread to everything
    /// computed from it.
    /// </summary>
    public static float Finite(float value) =>
        float.IsFinite(value) ? value : throw new MalformedMessageException($"a number is {value}");

    /// <summary>Reads the next of several messages, and checks that its whole length is there.</summary>
    public ArraySegment<byte> ReadMessage(out short id)
    {
        var length = ReadUShort();
        id = ReadShort();
        return ReadSegment(length);
    }

    /// <summary>
    /// Returns one of the packed numbers that begin at the present position, without reading them: 0 is the first.
    /// </summary>
    internal uint PeekPacked(int index)
    {
        var here = next;
        try
        {
            while (index-- > 0)
                ReadPacked();
            return ReadPacked();
        }
        finally
        {
            next = here;
        }
    }

    internal ArraySegment<byte> ReadSegment(int count)
    {
        Take(count);
        return new ArraySegment<byte>(buffer, next - count, count);
    }

    internal void Open(ArraySegment<byte> bytes)
    {
        buffer = bytes.Array ?? [];
        start = next = bytes.Offset;
        end = bytes.Offset + bytes.Count;
    }

    private ReadOnlySpan<byte> TakeCounted(int most)
    {
        var count = ReadUShort();
        return count <= most
            ? Take(count)
            : throw new MalformedMessageException($"a text has {count} bytes, and {most} are the most");
    }

    private ReadOnlySpan<byte> Take(int count)
    {
        if (count < 0 || count > BytesLeft)
            throw new MalformedMessageException($"{count} bytes are needed and {BytesLeft} are left");
        next += count;
        return buffer.AsSpan(next - count, count);
    }
}
