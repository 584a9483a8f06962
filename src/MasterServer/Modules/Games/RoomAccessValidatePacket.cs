namespace Ironvale.MasterServer.Modules.Games;

/// <summary>With this packet a game server asks whether the token with which a player wants to enter is valid.</summary>
public class RoomAccessValidatePacket : SerializablePacket
{
    public string Token { get; set; } = "";

    public int RoomId { get; set; }

    public override void ToBinaryWriter(EndianBinaryWriter writer)
    {
        writer.Write(Token);
        writer.Write(RoomId);
    }

    public override void FromBinaryReader(EndianBinaryReader reader)
    {
        Token = reader.ReadString();
        RoomId = reader.ReadInt32();
    }
}
