using Ironvale.MasterServer.Core.Packets;

namespace Ironvale.Players.Meetings;

/// <summary>A message between the members of a meeting.</summary>
public sealed class MeetingMessagePacket : SerializablePacket
{
    public const int LargestContent = 1168;

    /// <summary>Whether the sender asked for the message to be repeated until it arrives.</summary>
    public bool IsReliable { get; set; }

    /// <summary>On the way to the master server the receiver, empty for all others; on the way from it the sender.</summary>
    public string Member { get; set; } = "";

    public byte[] Content { get; set; } = [];

    public override void ToBinaryWriter(EndianBinaryWriter writer)
    {
        writer.Write(IsReliable);
        writer.Write(Member);
        writer.Write((ushort)Content.Length);
        writer.Write(Content);
    }

    public override void FromBinaryReader(EndianBinaryReader reader)
    {
        IsReliable = reader.ReadBoolean();
        Member = reader.ReadString();
        Content = reader.ReadBytes(reader.ReadUInt16());
    }
}
