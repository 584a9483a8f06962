/*
 * Carries a team's name, limits and properties, filled by LobbyTeam.GenerateData and nested in
 * LobbyDataPacket. It holds no members; clients find them through LobbyMemberData.Team.
 */
namespace Ironvale.MasterServer.Modules.Lobbies;

/// <summary>The data of a team that all members of the lobby receive.</summary>
public class LobbyTeamData : SerializablePacket
{
    public string Name { get; set; } = "";

    public int MinPlayers { get; set; }

    public int MaxPlayers { get; set; }

    public Dictionary<string, string> Properties { get; set; } = [];

    /// <summary>
    /// FromBinaryReader must keep this order, since nothing in the data marks the fields.
    /// </summary>
    public override void ToBinaryWriter(EndianBinaryWriter writer)
    {
        writer.Write(Name);
        writer.Write(MinPlayers);
        writer.Write(MaxPlayers);
        writer.WriteDictionary(Properties);
    }

    public override void FromBinaryReader(EndianBinaryReader reader)
    {
        Name = reader.ReadString();
        MinPlayers = reader.ReadInt32();
        MaxPlayers = reader.ReadInt32();
        Properties = reader.ReadDictionary();
    }
}
