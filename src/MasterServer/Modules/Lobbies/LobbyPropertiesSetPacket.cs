/*
 * Carries a lobby id and the properties to set, as SvmLobbiesClient.SetLobbyProperties sends them.
 * Writer and reader must handle the two fields in the same order.
 */
namespace Ironvale.MasterServer.Modules.Lobbies;

/// <summary>A member's request to change properties of a lobby.</summary>
public class LobbyPropertiesSetPacket : SerializablePacket
{
    public int LobbyId { get; set; }

    public Dictionary<string, string> Properties { get; set; } = [];

    public override void ToBinaryWriter(EndianBinaryWriter writer)
    {
        writer.Write(LobbyId);
        writer.WriteDictionary(Properties);
    }

    public override void FromBinaryReader(EndianBinaryReader reader)
    {
        LobbyId = reader.ReadInt32();
        Properties = reader.ReadDictionary();
    }
}
