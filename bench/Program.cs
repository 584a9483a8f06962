using System.Diagnostics;
using Ironvale.Bench;
using Ironvale.Engine.Platform;

// dotnet run -c Release --project bench [name]: one measurement, or all of them in turn.
Log.ToConsole = false;
var measurements = typeof(Measurement).Assembly.GetTypes()
    .Where(type => type.IsSubclassOf(typeof(Measurement)) && !type.IsAbstract)
    .OrderBy(type => type.Name)
    .Select(type => (Measurement)Activator.CreateInstance(type)!)
    .ToList();
if (args.Length == 0)
{
    // Each measurement runs in a process of its own, so that none is affected by another one.
    foreach (var measurement in measurements)
        Process.Start(ChildProcess.OwnProgram, [measurement.Name]).WaitForExit();
    return 0;
}
if (measurements.Find(m => m.Name.Equals(args[0], StringComparison.OrdinalIgnoreCase)) is not { } chosen)
{
    Console.Error.WriteLine(
        $"There is no measurement \"{args[0]}\". There are: {string.Join(", ", measurements.Select(m => m.Name))}");
    return 1;
}
Console.WriteLine($"{chosen.Name}: {chosen.Question}");
chosen.Run();
Console.WriteLine();
return 0;
