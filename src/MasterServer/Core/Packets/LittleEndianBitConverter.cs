/*
 * Turns the low bytes of a long into little-endian bytes and back, for base class methods that
 * have already checked the range or sized the array.
 */
namespace Ironvale.MasterServer.Core.Packets;

/// <summary>Reads and writes numbers with the least significant byte first.</summary>
public sealed class LittleEndianBitConverter : EndianBitConverter
{
    public override bool IsLittleEndian => true;

    public override Endianness Endianness => Endianness.LittleEndian;

    protected override long FromBytes(byte[] value, int startIndex, int bytesToConvert)
    {
        long result = 0;
        // Starts at the most significant byte, the last one: 02 01 gives 0x01, then 0x0102.
        for (var i = bytesToConvert - 1; i >= 0; i--)
            result = (result << 8) | value[startIndex + i];
        return result;
    }

    protected override void CopyBytesImpl(long value, int bytes, byte[] buffer, int index)
    {
        for (var i = 0; i < bytes; i++, value >>= 8)
            buffer[index + i] = unchecked((byte)value);
    }
}
