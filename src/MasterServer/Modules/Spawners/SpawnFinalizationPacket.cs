namespace Ironvale.MasterServer.Modules.Spawners;

/// <summary>
/// Tells the master server that a game server, which a spawner has started, is ready. The data names the server's room, so that
/// players can join it.
/// </summary>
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
