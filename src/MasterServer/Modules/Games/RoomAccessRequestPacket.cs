/*
 * Carries a player's wish to enter a room to the master server, which checks the password before
 * it asks the game server for a token.
 */
namespace Ironvale.MasterServer.Modules.Games;

/// <summary>A player's request to enter a room, which is a running game server.</summary>
public class RoomAccessRequestPacket : SerializablePacket
{
    public int RoomId { get; set; }

    /// <summary>
    /// Compared only if the room has a password.
    /// </summary>
    public string Password { get; set; } = "";

    public Dictionary<string, string> Properties { get; set; } = [];

    public override void ToBinaryWriter(EndianBinaryWriter writer)
    {
        writer.Write(RoomId);
        writer.Write(Password);
        writer.WriteDictionary(Properties);
    }

    /// <summary>
    /// Reads in the order of writing, because the fields are sent without names.
    /// </summary>
    public override void FromBinaryReader(EndianBinaryReader reader)
    {
        RoomId = reader.ReadInt32();
        Password = reader.ReadString();
        Properties = reader.ReadDictionary();
    }
}
