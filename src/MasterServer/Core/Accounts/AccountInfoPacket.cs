/*
 * Carries an account's name, admin and guest flags and properties to the client as the answer to a
 * login, written and read as binary in one fixed order.
 */
namespace Ironvale.MasterServer.Core.Accounts;

/// <summary>What a client is told about its own account when it logs in.</summary>
public class AccountInfoPacket : SerializablePacket
{
    public string Username { get; set; } = "";

    public bool IsAdmin { get; set; }

    public bool IsGuest { get; set; }

    public Dictionary<string, string> Properties { get; set; } = [];

    public override void ToBinaryWriter(EndianBinaryWriter writer)
    {
        writer.Write(Username);
        writer.Write(IsAdmin);
        writer.Write(IsGuest);
        writer.WriteDictionary(Properties);
    }

    public override void FromBinaryReader(EndianBinaryReader reader)
    {
        // The values are sent without names, so they must be read in exactly the order in which
        // ToBinaryWriter wrote them.
        Username = reader.ReadString();
        IsAdmin = reader.ReadBoolean();
        IsGuest = reader.ReadBoolean();
        Properties = reader.ReadDictionary();
    }
}
