namespace Ironvale.MasterServer.Modules.Spawners;

/// <summary>A process shows that it is the one the master had started.</summary>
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
