/*
 * Carries PeerId and RoomId as two bare numbers, so writing and reading must keep the same order;
 * swapped, they would be mistaken for each other unnoticed.
 */
namespace Ironvale.MasterServer.Modules.Rooms;

/// <summary>A game server reports that a player is gone.</summary>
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
