using System.Collections;
using System.Text.Json;

namespace Ironvale.Engine.Platform;

/// <summary>
/// Reads the game's tables, which are JSON files below "Content", into records. All fields are checked. If one is missing,
/// unknown, of the wrong type or outside its limits (<see cref="System.ComponentModel.DataAnnotations"/>), the program ends with
/// a message that names the file, the entry and the field. Fields with a default value can be omitted.
/// </summary>
public static class ContentFile
{
    /// <summary>The folder with the files.</summary>
    public static string Folder { get; set; } = Path.Combine(AppContext.BaseDirectory, "Content");

    /// <summary>Reads a file that contains one record.</summary>
    public static T Read<T>(string name) where T : class => Load<T>(name);

    /// <summary>Reads a file that contains a list of records.</summary>
    public static List<T> ReadList<T>(string name) where T : class => Load<List<T>>(name);

    /// <summary>
    /// Ends the program because of a mistake in a file. Other code calls this for mistakes that only it can detect, such as the
    /// name of a weapon that doesn't exist. The caller must throw the returned exception.
    /// </summary>
    public static ContentException Fail(string name, string entry, string problem)
    {
        var fault = new ContentException($"Content/{name}: {(entry.Length == 0 ? "" : entry + ": ")}{problem}");
        // The exception alone would only end the component's current method, and the game would go on without the table.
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
