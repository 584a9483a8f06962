/*
 * Carries a snapshot of one member, which LobbyMember.GenerateDataPacket fills and LobbyDataPacket
 * nests in its table of players. The team is sent by name only, to be looked up among the lobby's
 * teams.
 */
namespace Ironvale.MasterServer.Modules.Lobbies;

/// <summary>The data of a lobby's member that clients receive.</summary>
public class LobbyMemberData : SerializablePacket
{
    public Dictionary<string, string> Properties { get; set; } = [];

    public bool IsReady { get; set; }

    public string Username { get; set; } = "";

    /// <summary>The name of the team, or empty.</summary>
    public string Team { get; set; } = "";

    /// <summary>
    /// The fields have no tags, so FromBinaryReader must keep this order.
    /// </summary>
    public override void ToBinaryWriter(EndianBinaryWriter writer)
    {
        writer.WriteDictionary(Properties);
        writer.Write(IsReady);
        writer.Write(Username);
        writer.Write(Team);
    }

    public override void FromBinaryReader(EndianBinaryReader reader)
    {
        Properties = reader.ReadDictionary();
        IsReady = reader.ReadBoolean();
        Username = reader.ReadString();
        Team = reader.ReadString();
    }
}
