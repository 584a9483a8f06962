namespace Ironvale.MasterServer.Modules.Games;

/// <summary>New options for a room, which is a running game server. They replace all former ones.</summary>
public class SaveRoomOptionsPacket : SerializablePacket
{
    public int RoomId { get; set; }

    public RoomOptions Options { get; set; } = new();

    public override void ToBinaryWriter(EndianBinaryWriter writer)
    {
        writer.Write(RoomId);
        writer.Write(Options);
    }

    public override void FromBinaryReader(EndianBinaryReader reader)
    {
        RoomId = reader.ReadInt32();
        Options = reader.ReadPacket(new RoomOptions());
    }
}
