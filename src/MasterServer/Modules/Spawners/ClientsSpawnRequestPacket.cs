namespace Ironvale.MasterServer.Modules.Spawners;

/// <summary>A client's request for a game server.</summary>
public class ClientsSpawnRequestPacket : SerializablePacket
{
    /// <summary>The region in which the game server shall run; empty for any.</summary>
    public string Region { get; set; } = "";

    /// <summary>The properties of the game server.</summary>
    public Dictionary<string, string> Options { get; set; } = [];

    public override void ToBinaryWriter(EndianBinaryWriter writer)
    {
        writer.Write(Region);
        writer.WriteDictionary(Options);
    }

    public override void FromBinaryReader(EndianBinaryReader reader)
    {
        Region = reader.ReadString();
        Options = reader.ReadDictionary();
    }
}
