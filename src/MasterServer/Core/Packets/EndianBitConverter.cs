namespace Ironvale.MasterServer.Core.Packets;

/// <summary>Converts numbers to bytes and back, in a given byte order. The two instances are thread-safe.</summary>
public abstract class EndianBitConverter
{
    /// <summary>The byte order of packets, and of messages that consist of a single number.</summary>
    public static BigEndianBitConverter Big { get; } = new();

    public static LittleEndianBitConverter Little { get; } = new();

    public abstract bool IsLittleEndian { get; }

    public abstract Endianness Endianness { get; }

    /// <remarks>A fixed name that nothing uses.</remarks>
    public bool ToBoolean(byte[] value, int startIndex) => CheckedFromBytes(value, startIndex, 1) != 0;

    public short ToInt16(byte[] value, int startIndex) => unchecked((short)CheckedFromBytes(value, startIndex, 2));

    public ushort ToUInt16(byte[] value, int startIndex) => unchecked((ushort)CheckedFromBytes(value, startIndex, 2));

    public int ToInt32(byte[] value, int startIndex) => unchecked((int)CheckedFromBytes(value, startIndex, 4));

    public uint ToUInt32(byte[] value, int startIndex) => unchecked((uint)CheckedFromBytes(value, startIndex, 4));

    public long ToInt64(byte[] value, int startIndex) => CheckedFromBytes(value, startIndex, 8);

    public ulong ToUInt64(byte[] value, int startIndex) => unchecked((ulong)CheckedFromBytes(value, startIndex, 8));

    public float ToSingle(byte[] value, int startIndex) => BitConverter.Int32BitsToSingle(ToInt32(value, startIndex));

    public double ToDouble(byte[] value, int startIndex) => BitConverter.Int64BitsToDouble(ToInt64(value, startIndex));

    public byte[] GetBytes(int value)
    {
        var bytes = new byte[4];
        CopyBytesImpl(value, 4, bytes, 0);
        return bytes;
    }

    public void CopyBytes(short value, byte[] buffer, int index) => CopyBytes(value, 2, buffer, index);

    public void CopyBytes(int value, byte[] buffer, int index) => CopyBytes(value, 4, buffer, index);

    public void CopyBytes(long value, byte[] buffer, int index) => CopyBytes(value, 8, buffer, index);

    public void CopyBytes(float value, byte[] buffer, int index) =>
        CopyBytes(BitConverter.SingleToInt32Bits(value), buffer, index);

    public void CopyBytes(double value, byte[] buffer, int index) =>
        CopyBytes(BitConverter.DoubleToInt64Bits(value), buffer, index);

    /// <summary>
    /// Combines the bytes into a number. Fewer than 8 bytes never give a negative one, so methods such as <see cref="ToInt16"/>
    /// restore the sign.
    /// </summary>
    protected abstract long FromBytes(byte[] value, int startIndex, int bytesToConvert);

    /// <summary>Writes the lowest bytes of a number.</summary>
    protected abstract void CopyBytesImpl(long value, int bytes, byte[] buffer, int index);

    private long CheckedFromBytes(byte[] value, int startIndex, int bytesToConvert)
    {
        ArgumentNullException.ThrowIfNull(value);
        if (startIndex < 0 || startIndex > value.Length - bytesToConvert)
            throw new ArgumentOutOfRangeException(nameof(startIndex));
        return FromBytes(value, startIndex, bytesToConvert);
    }

    private void CopyBytes(long value, int bytes, byte[] buffer, int index)
    {
        if (buffer is null)
            throw new ArgumentNullException(nameof(buffer), "Byte array must not be null");
        if (index < 0 || buffer.Length < index + bytes)
            throw new ArgumentOutOfRangeException(nameof(buffer), "Buffer not big enough for value");
        CopyBytesImpl(value, bytes, buffer, index);
    }
}
