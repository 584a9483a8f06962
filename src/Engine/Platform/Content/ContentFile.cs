using System.Collections;
using System.Text.Json;

namespace Ironvale.Engine.Platform;

/// <summary>
/// Reads authored tables, JSON files below "Content", into records. Everything is checked: a field that is missing, unknown,
/// of the wrong type or beyond its limits (<see cref="System.ComponentModel.DataAnnotations"/>) ends the program with a message
/// that names file, entry and field. Fields with a default value may be left out.
/// </summary>
public static class ContentFile
{
    /// <summary>Where the files lie.</summary>
    public static string Folder { get; set; } = Path.Combine(AppContext.BaseDirectory, "Content");

    /// <summary>A file that holds one record.</summary>
    public static T Read<T>(string name) where T : class => Load<T>(name);

    /// <summary>A file that holds a list of records.</summary>
    public static List<T> ReadList<T>(string name) where T : class => Load<List<T>>(name);

    /// <summary>
    /// Ends the program because of a fault that only the reader of a table can see, such as the name of a weapon that
    /// doesn't exist. Throw what it returns.
    /// </summary>
    public static ContentException Fail(string name, string entry, string problem)
    {
        var fault = new ContentException($"Content/{name}: {(entry.Length == 0 ? "" : entry + ": ")}{problem}");
        // An exception alone would only end the hook that reads the table, and the game would go on without it.
        GameLoop.Quit(fault.Message, code: 1);
        return fault;
    }

    private static T Load<T>(string name) where T : class
    {
        var path = Path.Combine(Folder, name);
        if (!File.Exists(path))
            throw Fail(name, "", $"the file is missing in {Folder}.");
        var text = File.ReadAllText(path);
        T read;
        try
        {
            read = JsonSerializer.Deserialize<T>(text, ContentFormat.Options)
                ?? throw new JsonException("The file holds nothing.");
        }
        catch (JsonException e)
        {
            var (entry, field) = ContentFormat.Locate(text, e.Path ?? "$");
            throw Fail(name, entry, ContentFormat.Explain(e, field));
        }
        Check(name, read);
        return read;
    }

    private static void Check(string name, object read)
    {
        if (read is not IEnumerable list)
        {
            if (ContentRules.FindFault(read) is { } fault)
                throw Fail(name, "", fault);
            return;
        }
        var index = 0;
        var ids = new HashSet<string>();
        foreach (var entry in list)
        {
            if (ContentRules.FindFault(entry) is { } fault)
                throw Fail(name, ContentRules.NameOf(entry, index), fault);
            if (ContentRules.IdOf(entry) is { } id && !ids.Add(id))
                throw Fail(name, ContentRules.NameOf(entry, index), "field id: another entry has it already.");
            index++;
        }
    }
}
