using System.Diagnostics;
using System.Globalization;
using Ironvale.Engine.Objects;

namespace Ironvale.Bench;

/// <summary>
/// A log of how long a process's frames take, for other processes to read: each second adds a line with the milliseconds of one
/// frame.
/// </summary>
internal static class FrameLog
{
    /// <param name="file">The log file.</param>
    /// <param name="place">Which frame of each second is logged, from the shortest at 0 to the longest at 1.</param>
    public static void Begin(string file, double place)
    {
        var frames = new List<double>();
        var begin = 0L;
        var told = Stopwatch.StartNew();
        GameLoop.Attach(LoopPhase.Receive, () => begin = Stopwatch.GetTimestamp());
        GameLoop.Attach(LoopPhase.Send, () =>
        {
            frames.Add(Stopwatch.GetElapsedTime(begin).TotalMilliseconds);
            if (told.Elapsed.TotalSeconds < 1)
                return;
            told.Restart();
            frames.Sort();
            var one = frames[(int)(place * (frames.Count - 1))];
            File.AppendAllText(file, string.Create(CultureInfo.InvariantCulture, $"{one}\n"));
            frames.Clear();
        });
    }

    /// <summary>Returns all lines so far, without an incomplete last one.</summary>
    public static List<double> Read(string file) =>
        [.. File.ReadAllText(file).Split('\n')[..^1].Select(static line => double.Parse(line, CultureInfo.InvariantCulture))];
}
