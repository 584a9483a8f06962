namespace Ironvale.MasterServer.Modules.Games;

/// <summary>The master server's question to a game server whether a player may enter.</summary>
public class RoomAccessProvideCheckPacket : SerializablePacket
{
    public int PeerId { get; set; }

    public int RoomId { get; set; }

    public string Username { get; set; } = "";

    public override void ToBinaryWriter(EndianBinaryWriter writer)
    {
        writer.Write(PeerId);
        writer.Write(RoomId);
        writer.Write(Username);
    }

    public override void FromBinaryReader(EndianBinaryReader reader)
    {
        PeerId = reader.ReadInt32();
        RoomId = reader.ReadInt32();
        Username = reader.ReadString();
    }
}
