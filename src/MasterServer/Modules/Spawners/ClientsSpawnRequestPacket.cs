namespace Ironvale.MasterServer.Modules.Spawners;

/// <summary>A client asks the master for a game server.</summary>
public class ClientsSpawnRequestPacket : SerializablePacket
{
    /// <summary>Empty for any.</summary>
    public string Region { get; set; } = "";

    /// <summary>Handed to the process as its properties.</summary>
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
