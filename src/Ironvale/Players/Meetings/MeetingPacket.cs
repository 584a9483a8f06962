using Ironvale.MasterServer.Core.Packets;

namespace Ironvale.Players.Meetings;

/// <summary>The state of a meeting, as one of its members sees it.</summary>
public sealed class MeetingPacket : SerializablePacket
{
    /// <summary>Whether everybody is there and the game can be prepared.</summary>
    public bool IsComplete { get; set; }

    /// <summary>How much of the meeting is ready, from 0 to 100.</summary>
    public byte Percent { get; set; }

    /// <summary>The id of the receiver among the members.</summary>
    public string Self { get; set; } = "";

    public List<RoomMember> Members { get; } = [];

    /// <summary>The names of the invited players who haven't answered yet.</summary>
    public List<string> Awaited { get; } = [];

    public override void ToBinaryWriter(EndianBinaryWriter writer)
    {
        writer.Write(IsComplete);
        writer.Write(Percent);
        writer.Write(Self);
        writer.Write((byte)Members.Count);
        foreach (var member in Members)
        {
            writer.Write(member.Id);
            writer.Write(member.Name ?? "");
        }
        writer.Write((byte)Awaited.Count);
        foreach (var name in Awaited)
            writer.Write(name);
    }

    public override void FromBinaryReader(EndianBinaryReader reader)
    {
        IsComplete = reader.ReadBoolean();
        Percent = reader.ReadByte();
        Self = reader.ReadString();
        for (var left = reader.ReadByte(); left > 0; left--)
            Members.Add(new RoomMember(reader.ReadString(), reader.ReadString()));
        for (var left = reader.ReadByte(); left > 0; left--)
            Awaited.Add(reader.ReadString());
    }
}
