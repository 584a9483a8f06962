using System.Globalization;

namespace Ironvale.MasterServer.Modules.Spawners;

/// <summary>What a spawner, a program that starts game servers on its machine, tells the master server about itself.</summary>
public class SpawnerOptions : SerializablePacket
{
    private const string RunningKey = "svm.processesRunning";

    /// <summary>The address at which players reach the machine.</summary>
    public string MachineIp { get; set; } = "xxx.xxx.xxx.xxx";

    /// <summary>The largest number of game servers that the spawner runs at the same time; 0 for no limit.</summary>
    public int MaxProcesses { get; set; }

    public Dictionary<string, string>? Properties { get; set; }

    /// <summary>
    /// The number of game servers that run already when the spawner registers, because it had lost the master server. It is one of
    /// the <see cref="Properties"/>.
    /// </summary>
    public int ProcessesRunning
    {
        get => int.TryParse(Properties?.GetValueOrDefault(RunningKey), CultureInfo.InvariantCulture, out var count) ? count : 0;
        set => (Properties ??= [])[RunningKey] = value.ToString(CultureInfo.InvariantCulture);
    }

    public string Region { get; set; } = "International";

    public override void ToBinaryWriter(EndianBinaryWriter writer)
    {
        writer.Write(MachineIp);
        writer.Write(MaxProcesses);
        writer.WriteDictionary(Properties);
        writer.Write(Region);
    }

    public override void FromBinaryReader(EndianBinaryReader reader)
    {
        MachineIp = reader.ReadString();
        MaxProcesses = reader.ReadInt32();
        Properties = reader.ReadDictionary();
        Region = reader.ReadString();
    }

    public override string ToString() =>
        $"PublicIp: {MachineIp}, MaxProcesses: {MaxProcesses}, Region: {Region}, Properties: {Properties.ToReadableString()}";
}
