namespace Ironvale.MasterServer.Modules.Spawners;

/// <summary>
/// The master server's request to a spawner, a program that starts game servers on its machine, to end one of them.
/// </summary>
public class KillSpawnedProcessPacket : SerializablePacket
{
    public int SpawnerId { get; set; }

    public int SpawnId { get; set; }

    public override void ToBinaryWriter(EndianBinaryWriter writer)
    {
        writer.Write(SpawnerId);
        writer.Write(SpawnId);
    }

    public override void FromBinaryReader(EndianBinaryReader reader)
    {
        SpawnerId = reader.ReadInt32();
        SpawnId = reader.ReadInt32();
    }
}
