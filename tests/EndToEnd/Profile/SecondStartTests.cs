using Ironvale.EndToEnd.Master;

namespace Ironvale.EndToEnd.Profile;

public sealed class SecondStartTests : IDisposable
{
    private readonly Programs programs = new();
    private readonly string folder = Directory.CreateTempSubdirectory("ironvale-twice").FullName;

    public void Dispose()
    {
        programs.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void Only_one_game_at_a_time_uses_a_data_folder()
    {
        var first = programs.Start("-dataFolder", folder);
        Programs.WaitFor("the game has started", () => File.Exists(Path.Combine(folder, "in-use")));
        var second = programs.Start("-dataFolder", folder);
        Programs.WaitFor("the second start ends", () => second.HasEnded);
        Assert.Equal(1, second.WaitForExit());
        // On a busy machine, the program's last output may arrive only after the program has ended.
        Programs.WaitFor("it says why", () => second.Output.Contains("another game uses the same data folder"));

        // A crashed game also leaves the folder to the next one.
        first.Kill();
        first.WaitForExit();
        var log = Path.Combine(folder, "log.txt");
        programs.Start("-dataFolder", folder, "-logFile", log);
        Programs.WaitFor("the next game plays", () =>
            File.Exists(log) && File.ReadLines(log).Any(static line => line.Contains("SceneLoaded:LobbyScene")));
    }
}
