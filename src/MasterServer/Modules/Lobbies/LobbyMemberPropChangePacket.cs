namespace Ironvale.MasterServer.Modules.Lobbies;

/// <summary>Tells the members of a lobby that a property of one of them has changed.</summary>
public class LobbyMemberPropChangePacket : SerializablePacket
{
    public int LobbyId { get; set; }

    public string Username { get; set; } = "";

    public string Property { get; set; } = "";

    public string Value { get; set; } = "";

    public override void ToBinaryWriter(EndianBinaryWriter writer)
    {
        writer.Write(LobbyId);
        writer.Write(Username);
        writer.Write(Property);
        writer.Write(Value);
    }

    public override void FromBinaryReader(EndianBinaryReader reader)
    {
        LobbyId = reader.ReadInt32();
        Username = reader.ReadString();
        Property = reader.ReadString();
        Value = reader.ReadString();
    }
}
