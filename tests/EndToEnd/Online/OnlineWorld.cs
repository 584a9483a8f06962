using Ironvale.EndToEnd.Master;

namespace Ironvale.EndToEnd.Online;

/// <summary>
/// Players and servers, each a process of its own. The players' files are in a folder that is deleted after the test.
/// </summary>
public sealed class OnlineWorld : IDisposable
{
    public static readonly string Program =
        Path.Combine(AppContext.BaseDirectory, OperatingSystem.IsWindows() ? "Ironvale.EndToEnd.exe" : "Ironvale.EndToEnd");

    private readonly string folder = Directory.CreateTempSubdirectory("ironvale-online").FullName;
    private readonly List<ChildProcess> players = [];

    /// <param name="matchSeconds">The seconds that a match goes on after all expected players have come.</param>
    /// <param name="expected">
    /// The number of players who must have come before these seconds begin, since a busy machine starts some very late.
    /// </param>
    public OnlineWorld(int matchSeconds = 12, int expected = 1)
    {
        Servers.Environment[ShortMatches.SecondsVariable] = $"{matchSeconds}";
        Servers.Environment[ShortMatches.PlayersVariable] = $"{expected}";
        Servers.Environment[OnlinePlayer.HouseVariable] = $"{Programs.FindFreePort()}";
        Servers.Environment[OnlinePlayer.StartVariable] = StartFile;
    }

    private string StartFile => Path.Combine(folder, "start");

    public Programs Servers { get; } = new();

    /// <summary>Returns the process ids of the game servers that a spawner has started.</summary>
    public static int[] GameServers(ChildProcess spawner) =>
    [
        .. Directory.GetDirectories("/proc")
            .Select(static folder => Path.GetFileName(folder))
            .Where(static name => int.TryParse(name, out _))
            .Select(int.Parse).Where(id => ParentOf(id) == spawner.Id),
    ];

    public ChildProcess StartSpawner(params string[] options) => Servers.Start(
        ["-svmStartSpawner", "-svmExe", Program, "-svmMasterIp", "127.0.0.1", "-svmMachineIp", "127.0.0.1", .. options]);

    /// <param name="name">The player's name, unique in the test.</param>
    /// <param name="wish">
    /// What the player does, such as "quick 2" for a quick match of two players; <see cref="OnlinePlayer"/> lists the plans.
    /// </param>
    /// <param name="options">Start options besides the address of the master server.</param>
    public OnlineWitness StartPlayer(string name, string wish, params string[] options)
    {
        var log = Path.Combine(folder, name + ".txt");
        players.Add(ChildProcess.Start(Program, Servers.Environment,
        [
            OnlinePlayer.Role, wish, "-batchmode", "-nographics", "-dataFolder", Path.Combine(folder, name), "-logFile", log,
            "-svmMasterIp", "127.0.0.1", "-svmMasterPort", $"{Servers.MasterPort}", .. options,
        ]));
        return new OnlineWitness(name, log);
    }

    /// <summary>
    /// Waits until these players are ready, and then starts all their plans at the same moment. Players who are started later
    /// begin immediately.
    /// </summary>
    public void Begin(params OnlineWitness[] waiting)
    {
        foreach (var player in waiting)
            player.WaitFor(OnlinePlayer.IsReady);
        File.WriteAllText(StartFile, "");
    }

    /// <summary>Kills a player's program.</summary>
    /// <param name="number">The player's number in the order of their start, from 0.</param>
    public void KillPlayer(int number) => players[number].Kill();

    public void Dispose()
    {
        foreach (var player in players)
            player.Kill();
        foreach (var player in players)
            player.WaitForExit();
        Servers.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    private static int ParentOf(int process)
    {
        try
        {
            // The name of the process is in brackets and may contain blanks. Its state and the parent's id follow.
            return int.Parse(File.ReadAllText($"/proc/{process}/stat").Split(')')[^1].Split(' ')[2]);
        }
        catch (IOException)
        {
            return 0;
        }
    }
}
