namespace Ironvale.MasterServer.Modules.Games;

/// <summary>Tells the master server that a player has left a game server.</summary>
public class PlayerLeftRoomPacket : SerializablePacket
{
    public int PeerId { get; set; }

    public int RoomId { get; set; }

    public override void ToBinaryWriter(EndianBinaryWriter writer)
    {
        writer.Write(PeerId);
        writer.Write(RoomId);
    }

    public override void FromBinaryReader(EndianBinaryReader reader)
    {
        PeerId = reader.ReadInt32();
        RoomId = reader.ReadInt32();
    }
}
