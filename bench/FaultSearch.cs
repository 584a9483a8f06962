using System.Diagnostics;
using Ironvale.Content.Maps;
using Ironvale.Engine.Platform;
using Ironvale.Foundation;

namespace Ironvale.Bench;

/// <summary>
/// Looks for faults of one kind on each map, and prints them. If there are any, the program returns 1. "-map" chooses a single
/// map, and "Faults" instead of a name runs all searches.
/// </summary>
public abstract class FaultSearch : Measurement
{
    /// <summary>The option of a process that searches one map for a report about all of them.</summary>
    public const string IsPart = "-partOfReport";

    private const string Map = "-map";

    private int faults;

    /// <summary>The scenes of the maps that the game offers for battles.</summary>
    public static IReadOnlyList<string> BattleMaps { get; } =
    [
        .. ContentFile.ReadList<MapEntry>("Maps/multiplayer.json")
            .Where(static map => map.Enabled && map.Scene != GameConsts.K_RANDOM_SCENE)
            .Select(static map => map.Scene),
    ];

    public sealed override bool HasFailed => faults > 0;

    /// <summary>The maps that are searched.</summary>
    protected virtual IEnumerable<string> Maps => BattleMaps;

    public sealed override void Run()
    {
        if (StartOptions.ValueOf(Map) is { } chosen)
        {
            Console.WriteLine($" {chosen}");
            Search(chosen);
            return;
        }
        // Each map has a process of its own, because a search changes the rules of its match.
        foreach (var map in Maps)
        {
            string[] arguments = [Name, .. StartOptions.Arguments.Skip(1), Map, map, IsPart];
            using var search = Process.Start(ChildProcess.OwnProgram, arguments);
            search.WaitForExit();
            faults += search.ExitCode == 0 ? 0 : 1;
        }
    }

    protected abstract void Search(string map);

    /// <summary>Prints how many faults there are.</summary>
    protected void ReportFaults(string what, int count)
    {
        Report(what, count, "", "0");
        faults += count;
    }
}
