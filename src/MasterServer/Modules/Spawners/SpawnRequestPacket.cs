namespace Ironvale.MasterServer.Modules.Spawners;

/// <summary>The master server's request to a spawner, a program that starts game servers, to start one.</summary>
public class SpawnRequestPacket : SerializablePacket
{
    public int SpawnerId { get; set; }

    public int SpawnId { get; set; }

    /// <summary>The code with which the new process must register at the master server.</summary>
    public string SpawnCode { get; set; } = "";

    /// <summary>Additional command-line arguments for the game server, separated by spaces.</summary>
    public string CustomArgs { get; set; } = "";

    /// <summary>The program to start instead of the spawner's default; empty for the default.</summary>
    public string OverrideExePath { get; set; } = "";

    public Dictionary<string, string> Properties { get; set; } = [];

    public override void ToBinaryWriter(EndianBinaryWriter writer)
    {
        writer.Write(SpawnerId);
        writer.Write(SpawnId);
        writer.Write(SpawnCode);
        writer.Write(CustomArgs);
        writer.Write(OverrideExePath);
        writer.WriteDictionary(Properties);
    }

    public override void FromBinaryReader(EndianBinaryReader reader)
    {
        SpawnerId = reader.ReadInt32();
        SpawnId = reader.ReadInt32();
        SpawnCode = reader.ReadString();
        CustomArgs = reader.ReadString();
        OverrideExePath = reader.ReadString();
        Properties = reader.ReadDictionary();
    }
}
