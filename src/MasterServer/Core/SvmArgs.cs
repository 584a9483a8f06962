using System.Globalization;

namespace Ironvale.MasterServer.Core;

/// <summary>The command-line options of the master-server framework.</summary>
public sealed partial class SvmArgs
{
    private readonly string[] _arguments;

    public SvmArgs() : this([ChildProcess.OwnProgram, .. StartOptions.Arguments])
    {
    }

    /// <param name="arguments">The command line, beginning with the program's file.</param>
    public SvmArgs(string[] arguments)
    {
        _arguments = arguments;
        StartMaster = IsProvided(Names.StartMaster);
        MasterPort = ReadNumber(Names.MasterPort, 5000, least: 1, most: ushort.MaxValue);
        MasterIp = ReadText(Names.MasterIp);
        MachineIp = ReadText(Names.MachineIp);
        Region = ReadText(Names.Region);
        DestroyUi = IsProvided(Names.DestroyUi);
        SpawnId = ReadNumber(Names.SpawnId, -1);
        AssignedPort = ReadNumber(Names.AssignedPort, -1, least: 1, most: ushort.MaxValue);
        SpawnCode = ReadText(Names.SpawnCode);
        ExecutablePath = ReadText(Names.ExecutablePath);
        DontSpawnInBatchmode = IsProvided(Names.DontSpawnInBatchmode);
        MaxProcesses = ReadNumber(Names.MaxProcesses, 0, least: 0);
        LoadScene = ReadText(Names.LoadScene);
        DbConnectionString = ReadText(Names.DbConnectionString);
        LobbyId = ReadNumber(Names.LobbyId, -1);
        WebGl = IsProvided(Names.WebGl);
    }

    public SvmArgNames Names { get; } = new();

    /// <summary>The program's file, with which it can be started again.</summary>
    public string ProgramFile => _arguments.FirstOrDefault() ?? "";

    public bool StartMaster { get; }

    public int MasterPort { get; }

    public string? MasterIp { get; }

    /// <summary>The address at which other machines reach this one.</summary>
    public string? MachineIp { get; }

    public string? Region { get; }

    public bool DestroyUi { get; }

    public int SpawnId { get; }

    /// <summary>The port on which a spawned game server must listen.</summary>
    public int AssignedPort { get; }

    /// <summary>
    /// A code that proves to the master server that this process was started for the task with the id <see cref="SpawnId"/>.
    /// </summary>
    public string? SpawnCode { get; }

    /// <summary>The program that a spawner starts for each new game server; null for the spawner's default.</summary>
    public string? ExecutablePath { get; }

    public bool DontSpawnInBatchmode { get; }

    public int MaxProcesses { get; }

    public string? LoadScene { get; }

    public string? DbConnectionString { get; }

    public int LobbyId { get; }

    public bool WebGl { get; }

    /// <summary>Whether the command line contains an argument. Case matters.</summary>
    public bool IsProvided(string name) => _arguments.Contains(name);

    // Returns the argument after the first occurrence of an option, even if it is another option.
    private string? ReadText(string name)
    {
        var index = Array.IndexOf(_arguments, name);
        return index < 0 || index + 1 == _arguments.Length ? null : _arguments[index + 1];
    }

    // An operator who mistypes a number must notice it at once, so the program ends instead of using another one.
    private int ReadNumber(string name, int missing, int least = int.MinValue, int most = int.MaxValue)
    {
        if (!IsProvided(name))
            return missing;
        var text = ReadText(name);
        if (int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number)
            && number >= least && number <= most)
            return number;
        var limits = (least, most) switch
        {
            (int.MinValue, _) => "",
            (_, int.MaxValue) => $" from {least} up",
            _ => $" from {least} to {most}",
        };
        GameLoop.Quit($"{name} needs a whole number{limits}, {(text is null ? "and has none" : $"not \"{text}\"")}.", 1);
        return missing;
    }
}
