/*
 * Carries a lobby id and a team name without field tags, so FromBinaryReader must read them in the
 * order in which ToBinaryWriter writes them.
 */
namespace Ironvale.MasterServer.Modules.Lobbies;

/// <summary>A member's request to join another team.</summary>
public class LobbyJoinTeamPacket : SerializablePacket
{
    public int LobbyId { get; set; }

    public string TeamName { get; set; } = "";

    public override void ToBinaryWriter(EndianBinaryWriter writer)
    {
        writer.Write(LobbyId);
        writer.Write(TeamName);
    }

    public override void FromBinaryReader(EndianBinaryReader reader)
    {
        LobbyId = reader.ReadInt32();
        TeamName = reader.ReadString();
    }
}
