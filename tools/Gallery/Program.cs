using System.Globalization;
using Ironvale.Engine.Localisation;
using Ironvale.Engine.Platform;
using Ironvale.Gallery.Exhibits;

namespace Ironvale.Gallery;

/// <summary>
/// Without arguments the program lists all exhibits and opens them in a window. With the name of an exhibit it shows that one.
/// With the name of a file too, it saves a picture of the exhibit, whose size and language can be chosen.
/// </summary>
internal static class Program
{
    // The gallery uses files of its own and leaves the player's alone.
    private static readonly string Files = Path.Combine(Path.GetTempPath(), $"ironvale-gallery-{Environment.ProcessId}");

    /// <summary>Begins an empty world on a device without saved files, so that an exhibit always looks the same.</summary>
    public static void BeginWorld()
    {
        // Ends the last world and waits until its files are saved, so that they can be deleted.
        GameLoop.Begin(seed: 1, date: new DateTime(2030, 1, 1, 12, 0, 0, DateTimeKind.Utc));
        DeleteFiles();
        DataFolder.Use(Files);
    }

    private static int Main(string[] arguments)
    {
        // The game's own options work here too, such as "-touch".
        StartOptions.Read(arguments);
        DataFolder.Use(Files);
        AppDomain.CurrentDomain.ProcessExit += static (_, _) => DeleteFiles();
        arguments = [.. arguments.Where(static argument => !argument.StartsWith('-'))];
        var exhibits = typeof(Exhibit).Assembly.GetTypes()
            .Where(type => type.IsSubclassOf(typeof(Exhibit)) && !type.IsAbstract && type != typeof(MapExhibit))
            .Select(type => (Exhibit)Activator.CreateInstance(type)!)
            .Concat(MapExhibit.All)
            .OrderBy(exhibit => exhibit.Name)
            .ToList();
        if (arguments.Length == 0)
            return Browse(exhibits);
        if (exhibits.Find(exhibit => exhibit.Name == arguments[0]) is not { } chosen)
        {
            PrintList(exhibits);
            Console.Error.WriteLine($"Nothing here is named {arguments[0]}. The list above has all names.");
            return 1;
        }
        if (arguments.Length >= 4 && int.TryParse(arguments[2], out var width) && int.TryParse(arguments[3], out var height))
            Window.Resize(width, height);
        BeginWorld();
        if (!Window.Open($"Gallery: {chosen.Name}", Window.Width, Window.Height))
            return 1;
        if (float.TryParse(StartOptions.ValueOf("-dpi"), CultureInfo.InvariantCulture, out var density))
            Window.DotsPerInch = density;
        if (arguments.Length >= 5 && Texts.Find(arguments[4]) is { } language)
            Texts.Choose(language);
        chosen.Show();
        if (arguments.Length == 1)
            return GameLoop.Run();
        Save(chosen, arguments[1]);
        return 0;
    }

    private static void DeleteFiles()
    {
        if (Directory.Exists(Files))
            Directory.Delete(Files, recursive: true);
    }

    private static int Browse(List<Exhibit> exhibits)
    {
        PrintList(exhibits);
        if (Window.Open("Gallery"))
            new Browser(exhibits).Run();
        return 0;
    }

    private static void PrintList(List<Exhibit> exhibits)
    {
        Console.WriteLine("""
            dotnet run --project tools/Gallery -- NAME                                     shows it in a window
            dotnet run --project tools/Gallery -- NAME FILE.png [WIDTH HEIGHT [LANGUAGE]]  saves its picture
            ... -touch -dpi 189                                                            as on a tablet with 189 pixels per inch

            """);
        foreach (var exhibit in exhibits)
            Console.WriteLine($"  {exhibit.Name,-24} {exhibit.About}");
    }

    private static void Save(Exhibit exhibit, string file)
    {
        // Only the last frame has to be drawn.
        Window.IsPainted = false;
        GameLoop.StepFor(exhibit.SecondsBeforePicture);
        Window.Capture().Save(file);
        Console.WriteLine($"{file} shows {exhibit.Name}.");
    }
}
