/*
 * Turns the low bytes of a long into big-endian bytes and back, for base class methods that have
 * already checked the range or sized the array.
 */
namespace Ironvale.MasterServer.Core.Packets;

/// <summary>Reads and writes numbers with the most significant byte first.</summary>
public sealed class BigEndianBitConverter : EndianBitConverter
{
    public override bool IsLittleEndian => false;

    public override Endianness Endianness => Endianness.BigEndian;

    protected override long FromBytes(byte[] value, int startIndex, int bytesToConvert)
    {
        long result = 0;
        for (var i = 0; i < bytesToConvert; i++)
            result = (result << 8) | value[startIndex + i];
        return result;
    }

    protected override void CopyBytesImpl(long value, int bytes, byte[] buffer, int index)
    {
        // Fills from the last byte back: 0x0102 in 2 bytes stores 02, then 01 before it.
        for (var i = bytes - 1; i >= 0; i--, value >>= 8)
            buffer[index + i] = unchecked((byte)value);
    }
}
