using Ironvale.Engine.Graphics;
using Ironvale.Engine.Objects;
using Ironvale.Gallery;

var exhibits = typeof(Exhibit).Assembly.GetTypes()
    .Where(type => type.IsSubclassOf(typeof(Exhibit)) && !type.IsAbstract)
    .Select(type => (Exhibit)Activator.CreateInstance(type)!)
    .OrderBy(exhibit => exhibit.Name)
    .ToList();

if (args.Length == 0)
{
    Console.WriteLine("""
        dotnet run --project tools/Gallery -- NAME                            shows it in a window
        dotnet run --project tools/Gallery -- NAME FILE.png [WIDTH HEIGHT]    saves its picture

        """);
    foreach (var exhibit in exhibits)
        Console.WriteLine($"  {exhibit.Name,-24} {exhibit.About}");
    return 0;
}

if (exhibits.Find(exhibit => exhibit.Name == args[0]) is not { } chosen)
{
    Console.Error.WriteLine($"Nothing here is named {args[0]}. Start without a name for the list.");
    return 1;
}

var (width, height) = args.Length >= 4 ? (int.Parse(args[2]), int.Parse(args[3])) : (1280, 720);
GameLoop.Begin(seed: 1, date: new DateTime(2030, 1, 1, 12, 0, 0, DateTimeKind.Utc));
if (!Window.Open($"Gallery: {chosen.Name}", width, height))
    return 1;
chosen.Show();
if (args.Length == 1)
    return GameLoop.Run();

Window.IsPainted = false;
GameLoop.StepFor(chosen.SecondsBeforePicture);
Window.Capture().Save(args[1]);
Console.WriteLine($"{args[1]} shows {chosen.Name}.");
Window.Close();
return 0;
