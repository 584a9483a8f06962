namespace Ironvale.MasterServer.Core.Packets;

/// <summary>The base class of all packets. The encoded form contains only the fields, without a length or type.</summary>
public abstract class SerializablePacket : ISerializablePacket
{
    public abstract void ToBinaryWriter(EndianBinaryWriter writer);

    public abstract void FromBinaryReader(EndianBinaryReader reader);

    public virtual byte[] ToBytes()
    {
        using var stream = new MemoryStream();
        using var writer = new EndianBinaryWriter(EndianBitConverter.Big, stream);
        ToBinaryWriter(writer);
        return stream.ToArray();
    }

    /// <summary>Reads the fields into a packet and returns it. Additional bytes are ignored.</summary>
    public static T FromBytes<T>(byte[] data, T packet, int longestText = EndianBinaryReader.LongestPossibleText)
        where T : ISerializablePacket
    {
        using var reader = new EndianBinaryReader(EndianBitConverter.Big, new MemoryStream(data)) { LongestText = longestText };
        packet.FromBinaryReader(reader);
        return packet;
    }

    /// <summary>
    /// Writes an array of at most 255 values, preceded by their number in one byte. Null is written as an empty array.
    /// </summary>
    /// <remarks>A fixed name that nothing uses.</remarks>
    public static void WriteSmallArray(float[]? values, EndianBinaryWriter writer)
    {
        writer.Write(checked((byte)(values?.Length ?? 0)));
        foreach (var value in values ?? [])
            writer.Write(value);
    }

    /// <summary>Reads an array; null if it is empty.</summary>
    /// <remarks>A fixed name that nothing uses.</remarks>
    public static float[]? ReadSmallArray(EndianBinaryReader reader)
    {
        var count = reader.ReadByte();
        if (count == 0)
            return null;
        var values = new float[count];
        for (var i = 0; i < count; i++)
            values[i] = reader.ReadSingle();
        return values;
    }
}
