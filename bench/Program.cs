using System.Diagnostics;
using Ironvale.Bench;
using Ironvale.Engine.Platform;

// dotnet run -c Release --project bench [name]: one measurement, all that look for faults ("Faults"), or all in turn.
Log.ToConsole = false;
var measurements = typeof(Measurement).Assembly.GetTypes()
    .Where(type => type.IsSubclassOf(typeof(Measurement)) && !type.IsAbstract)
    .OrderBy(type => type.Name)
    .Select(type => (Measurement)Activator.CreateInstance(type)!)
    .ToList();
if (args is [] or ["Faults", ..])
{
    // Each measurement runs in a process of its own, so that none is affected by another one.
    var failed = 0;
    foreach (var measurement in measurements.Where(one => args.Length == 0 || one is FaultSearch))
    {
        using var process = Process.Start(ChildProcess.OwnProgram, [measurement.Name, .. args.Skip(1)]);
        process.WaitForExit();
        failed += process.ExitCode == 0 ? 0 : 1;
    }
    return failed == 0 ? 0 : 1;
}
if (measurements.Find(m => m.Name.Equals(args[0], StringComparison.OrdinalIgnoreCase)) is not { } chosen)
{
    Console.Error.WriteLine(
        $"There is no measurement \"{args[0]}\". There are: {string.Join(", ", measurements.Select(m => m.Name))}");
    return 1;
}
if (!args.Contains(FaultSearch.IsPart))
    Console.WriteLine($"{chosen.Name}: {chosen.Question}");
chosen.Run();
Console.WriteLine();
return chosen.HasFailed ? 1 : 0;
