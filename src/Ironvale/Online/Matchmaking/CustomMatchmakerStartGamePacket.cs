using Ironvale.MasterServer.Core.Packets;

namespace Ironvale.Online.Matchmaking;

/// <summary>
/// A player's request for a quick match. Players are brought together only if they request matches of the same size, with
/// properties that fit each other.
/// </summary>
public sealed class CustomMatchmakerStartGamePacket : SerializablePacket
{
    public float eloLevel;
    public string groupId = "";
    public ushort playesInGroup;
    public ushort playersPerMatch;
    public Dictionary<string, string> matchProperts = [];

    public override void ToBinaryWriter(EndianBinaryWriter writer)
    {
        writer.Write(eloLevel);
        writer.Write(groupId);
        writer.Write(playesInGroup);
        writer.Write(playersPerMatch);
        writer.WriteDictionary(matchProperts);
    }

    public override void FromBinaryReader(EndianBinaryReader reader)
    {
        eloLevel = reader.ReadSingle();
        groupId = reader.ReadString();
        playesInGroup = reader.ReadUInt16();
        playersPerMatch = reader.ReadUInt16();
        matchProperts = reader.ReadDictionary();
    }
}
