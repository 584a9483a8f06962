namespace Ironvale.MasterServer.Modules.Spawners;

/// <summary>A spawned process reports that it is ready, with what others need to know.</summary>
public class SpawnFinalizationPacket : SerializablePacket
{
    public int SpawnId { get; set; }

    public Dictionary<string, string> FinalizationData { get; set; } = [];

    public override void ToBinaryWriter(EndianBinaryWriter writer)
    {
        writer.Write(SpawnId);
        writer.WriteDictionary(FinalizationData);
    }

    public override void FromBinaryReader(EndianBinaryReader reader)
    {
        SpawnId = reader.ReadInt32();
        FinalizationData = reader.ReadDictionary();
    }
}
