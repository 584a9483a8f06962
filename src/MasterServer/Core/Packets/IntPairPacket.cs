/*
 * Encodes A and then B as 4 bytes each, so the data is 8 bytes long; reading must keep that order,
 * as nothing marks the fields.
 */
namespace Ironvale.MasterServer.Core.Packets;

/// <summary>Two whole numbers, whose meaning depends on the message.</summary>
public class IntPairPacket : SerializablePacket
{
    public int A { get; set; }

    public int B { get; set; }

    public override void ToBinaryWriter(EndianBinaryWriter writer)
    {
        writer.Write(A);
        writer.Write(B);
    }

    public override void FromBinaryReader(EndianBinaryReader reader)
    {
        A = reader.ReadInt32();
        B = reader.ReadInt32();
    }
}
