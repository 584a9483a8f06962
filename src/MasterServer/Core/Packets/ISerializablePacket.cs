namespace Ironvale.MasterServer.Core.Packets;

/// <summary>The data of a message. It writes its fields and reads them in the same order.</summary>
public interface ISerializablePacket
{
    void ToBinaryWriter(EndianBinaryWriter writer);

    void FromBinaryReader(EndianBinaryReader reader);

    byte[] ToBytes();
}
