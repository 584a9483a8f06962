/*
 * Answers a request about another connection's player with the peer's ID, username and account
 * properties, using two methods that mirror each other to write and read them.
 */
namespace Ironvale.MasterServer.Core.Accounts;

/// <summary>What a game server is told about a player's account.</summary>
public class PeerAccountInfoPacket : SerializablePacket
{
    public int PeerId { get; set; }

    public string Username { get; set; } = "";

    public Dictionary<string, string> Properties { get; set; } = [];

    public override void ToBinaryWriter(EndianBinaryWriter writer)
    {
        writer.Write(PeerId);
        writer.Write(Username);
        writer.WriteDictionary(Properties);
    }

    public override void FromBinaryReader(EndianBinaryReader reader)
    {
        // The order must match ToBinaryWriter: if the name were read first, the bytes of the ID
        // would be taken for text.
        PeerId = reader.ReadInt32();
        Username = reader.ReadString();
        Properties = reader.ReadDictionary();
    }

    public override string ToString() =>
        $"[Peer account info: Peer ID: {PeerId}, Username: {Username}, Properties: {Properties.ToReadableString()}]";
}
