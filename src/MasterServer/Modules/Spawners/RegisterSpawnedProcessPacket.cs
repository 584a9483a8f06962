namespace Ironvale.MasterServer.Modules.Spawners;

/// <summary>Identifies a process to the master server as one that was started for it.</summary>
public class RegisterSpawnedProcessPacket : SerializablePacket
{
    public int SpawnId { get; set; }

    public string SpawnCode { get; set; } = "";

    public override void ToBinaryWriter(EndianBinaryWriter writer)
    {
        writer.Write(SpawnId);
        writer.Write(SpawnCode);
    }

    public override void FromBinaryReader(EndianBinaryReader reader)
    {
        SpawnId = reader.ReadInt32();
        SpawnCode = reader.ReadString();
    }
}
