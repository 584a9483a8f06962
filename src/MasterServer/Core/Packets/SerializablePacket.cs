namespace Ironvale.MasterServer.Core.Packets;

/// <summary>The base of every packet. Its bytes are exactly its fields, without a length or a type in front.</summary>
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

    /// <summary>Fills the packet and returns it. Bytes after its fields are ignored.</summary>
    public static T FromBytes<T>(byte[] data, T packet) where T : ISerializablePacket
    {
        using var reader = new EndianBinaryReader(EndianBitConverter.Big, new MemoryStream(data));
        packet.FromBinaryReader(reader);
        return packet;
    }

    /// <summary>At most 255 values after a one-byte count; a missing array counts as empty.</summary>
    public static void WriteSmallArray(float[]? values, EndianBinaryWriter writer)
    {
        writer.Write(checked((byte)(values?.Length ?? 0)));
        foreach (var value in values ?? [])
            writer.Write(value);
    }

    /// <summary>Null for an empty array.</summary>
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
