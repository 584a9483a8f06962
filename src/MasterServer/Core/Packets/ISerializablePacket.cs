namespace Ironvale.MasterServer.Core.Packets;

/// <summary>What can be the data of a message: it writes its fields and reads them back in the same order.</summary>
public interface ISerializablePacket
{
    void ToBinaryWriter(EndianBinaryWriter writer);

    void FromBinaryReader(EndianBinaryReader reader);

    byte[] ToBytes();
}
