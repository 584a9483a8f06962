namespace Ironvale.MasterServer.Modules.Spawners;

/// <summary>
/// Tells the master server that the process of a game server was started. The master server uses only <see cref="SpawnId"/>.
/// </summary>
public class SpawnedProcessStartedPacket : SerializablePacket
{
    public int SpawnId { get; set; }

    /// <summary>The operating system's process id; -1 if the game runs in the spawner's own process.</summary>
    public int ProcessId { get; set; }

    public string CmdArgs { get; set; } = "";

    public override void ToBinaryWriter(EndianBinaryWriter writer)
    {
        writer.Write(SpawnId);
        writer.Write(ProcessId);
        writer.Write(CmdArgs);
    }

    public override void FromBinaryReader(EndianBinaryReader reader)
    {
        SpawnId = reader.ReadInt32();
        ProcessId = reader.ReadInt32();
        CmdArgs = reader.ReadString();
    }
}
