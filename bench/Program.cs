using Ironvale.Bench;
using Ironvale.Engine.Platform;

// dotnet run -c Release --project bench [name]: one measurement, or all of them in turn.
Log.ToConsole = false;
var measurements = typeof(Measurement).Assembly.GetTypes()
    .Where(type => type.IsSubclassOf(typeof(Measurement)) && !type.IsAbstract)
    .OrderBy(type => type.Name)
    .Select(type => (Measurement)Activator.CreateInstance(type)!)
    .ToList();
var chosen = args.Length == 0 ? measurements : measurements.FindAll(m => m.Name.Equals(args[0], StringComparison.OrdinalIgnoreCase));
if (chosen.Count == 0)
{
    Console.Error.WriteLine($"There is no measurement \"{args[0]}\". There are: {string.Join(", ", measurements.Select(m => m.Name))}");
    return 1;
}
foreach (var measurement in chosen)
{
    Console.WriteLine($"{measurement.Name}: {measurement.Question}");
    measurement.Run();
    Console.WriteLine();
}
return 0;
