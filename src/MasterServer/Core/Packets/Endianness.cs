/*
 * Names the byte order that an EndianBitConverter reports for itself.
 */
namespace Ironvale.MasterServer.Core.Packets;

public enum Endianness
{
    LittleEndian = 0,
    BigEndian = 1,
}
