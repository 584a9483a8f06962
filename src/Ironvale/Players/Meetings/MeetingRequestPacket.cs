using Ironvale.MasterServer.Core.Packets;

namespace Ironvale.Players.Meetings;

/// <summary>Whom a player wants to meet.</summary>
public sealed class MeetingRequestPacket : SerializablePacket
{
    public byte MinOpponents { get; set; }

    public byte MaxOpponents { get; set; }

    /// <summary>Only players with the same variant and mask meet by chance.</summary>
    public uint Variant { get; set; }

    public ulong Mask { get; set; }

    /// <summary>The names of the invited players; empty to meet anybody.</summary>
    public List<string> Invited { get; } = [];

    public override void ToBinaryWriter(EndianBinaryWriter writer)
    {
        writer.Write(MinOpponents);
        writer.Write(MaxOpponents);
        writer.Write(Variant);
        writer.Write(Mask);
        writer.Write((byte)Invited.Count);
        foreach (var name in Invited)
            writer.Write(name);
    }

    public override void FromBinaryReader(EndianBinaryReader reader)
    {
        MinOpponents = reader.ReadByte();
        MaxOpponents = reader.ReadByte();
        Variant = reader.ReadUInt32();
        Mask = reader.ReadUInt64();
        for (var left = reader.ReadByte(); left > 0; left--)
            Invited.Add(reader.ReadString());
    }
}
