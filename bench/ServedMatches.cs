using System.Diagnostics;
using System.Globalization;
using Ironvale.Engine.Objects;
using Ironvale.Engine.Platform;

namespace Ironvale.Bench;

/// <summary>
/// More and more matches of twelve tanks, each in real time and in a process of its own, as on a machine that hosts match
/// servers.
/// </summary>
public sealed class ServedMatches : Measurement
{
    private const string FolderOption = "-served";
    private const int Seconds = 30;
    private const double MostLate = 0.01;

    public override string Question => "How many matches can this machine serve at once?";

    private static string Go(string folder) => Path.Combine(folder, "go");

    public override void Run()
    {
        if (StartOptions.ValueOf(FolderOption) is { } folder)
        {
            Serve(folder);
            return;
        }
        if (PlayerTraffic.TakesPart())
            return;
        Environment.SetEnvironmentVariable("DOTNET_TieredCompilation", "0");
        var (down, up) = PlayerTraffic.Measure(Name);
        Report("bandwidth of a player: from the server", down / 1000, "kB/s");
        Report("  to the server", up / 1000, "kB/s");
        for (var count = 10; count <= 200; count += count < 40 ? 10 : 20)
        {
            var results = Measure(count);
            var late = results.Sum(static result => result.Late) / results.Sum(static result => result.Frames);
            Report($"{count} matches: frames over 10 ms late", late * 100, "%", "1 or less");
            Report("  memory of each", results.Average(static result => result.Megabytes), "MB");
            Report("  processor time of each", results.Average(static result => result.Load) * 100, "% of a core");
            if (late > MostLate)
                return;
        }
    }

    private static List<(double Late, double Frames, double Megabytes, double Load)> Measure(int count)
    {
        var folder = Directory.CreateTempSubdirectory().FullName;
        var matches = Enumerable.Range(0, count)
            .Select(_ => ChildProcess.Start(ChildProcess.OwnProgram, nameof(ServedMatches), FolderOption, folder))
            .ToList();
        while (Directory.GetFiles(folder).Length < count)
            Thread.Sleep(100);
        File.WriteAllText(Go(folder), "");
        matches.ForEach(static match => match.WaitForExit());
        File.Delete(Go(folder));
        var results = Directory.GetFiles(folder)
            .Select(static file => File.ReadAllText(file).Split(' ').Select(Number).ToArray())
            .Select(static numbers => (numbers[0], numbers[1], numbers[2], numbers[3]))
            .ToList();
        Directory.Delete(folder, recursive: true);
        return results;
    }

    private static double Number(string text) => double.Parse(text, CultureInfo.InvariantCulture);

    private static void Serve(string folder)
    {
        Battle.StartServer();
        Battle.Play("LanternBay", killLimit: int.MaxValue);
        var file = Path.Combine(folder, $"{Environment.ProcessId}");
        File.WriteAllText(file, "");
        while (!File.Exists(Go(folder)))
            Thread.Sleep(10);
        var frames = Seconds * GameLoop.FramesPerSecond;
        var late = 0;
        var time = Environment.CpuUsage.TotalTime;
        var watch = Stopwatch.StartNew();
        for (var frame = 0; frame < frames; frame++)
        {
            var early = frame / (double)GameLoop.FramesPerSecond - watch.Elapsed.TotalSeconds;
            if (early > 0)
                Thread.Sleep(TimeSpan.FromSeconds(early));
            late += early < -0.01 ? 1 : 0;
            Step();
        }
        var megabytes = Environment.WorkingSet / 1e6;
        var load = (Environment.CpuUsage.TotalTime - time).TotalSeconds / Seconds;
        File.WriteAllText(file, string.Create(CultureInfo.InvariantCulture, $"{late} {frames} {megabytes} {load}"));
    }
}
