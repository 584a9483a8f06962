using System.Diagnostics;
using Ironvale.Engine.Platform;

namespace Ironvale.Bench.Equipment;

/// <summary>
/// Tries equipment at many random places of every map. "-map" chooses a single map, and "-seed" chooses other random places.
/// </summary>
public abstract class MapSweep : Measurement
{
    private const string Map = "-map";
    private static readonly string[] Maps = ["CopperGulch", "LanternBay", "Frostmere", "Emberworks"];

    public sealed override void Run()
    {
        if (StartOptions.ValueOf(Map) is { } chosen)
        {
            Battle.StartServer();
            Sweep(chosen, new TestGround(chosen, Option("-seed", 5)));
            return;
        }
        // Each map needs a process of its own, since its match doesn't end.
        foreach (var map in Maps)
            Process.Start(ChildProcess.OwnProgram, [Name, .. StartOptions.Arguments.Skip(1), Map, map]).WaitForExit();
    }

    internal abstract void Sweep(string map, TestGround ground);
}
