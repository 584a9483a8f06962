/*
 * Keeps text values by key in a dictionary that mirrors a JSON file in the data folder. The first
 * access loads the file through Values, and later reads come from memory. A change updates the
 * dictionary and rewrites the whole file under the same lock, so changes from several threads
 * reach the file in order. Numbers are stored as culture-independent text.
 */
using System.Text.Json;

namespace Ironvale.Engine.Platform;

/// <summary>Settings that belong to the device, not to a player. Each change is saved immediately.</summary>
public static class Preferences
{
    private static readonly Lock Gate = new();
    private static readonly JsonSerializerOptions Readable = new() { WriteIndented = true };
    private static Dictionary<string, string>? values;

    // Whether the file couldn't be read. Then it isn't replaced.
    private static bool isUnread;

    private static string FilePath => DataFolder.File("preferences.json");

    public static string GetText(string key, string otherwise = "")
    {
        lock (Gate)
            return Values().GetValueOrDefault(key, otherwise);
    }

    /// <summary>The number for a key; <paramref name="otherwise"/> if it is missing or isn't a whole number.</summary>
    public static int GetInt(string key, int otherwise = 0) =>
        int.TryParse(GetText(key), System.Globalization.CultureInfo.InvariantCulture, out var number) ? number : otherwise;

    public static void SetText(string key, string value)
    {
        lock (Gate)
        {
            // Setting 5 where "5" is already stored ends here, without writing the file.
            if (Values().TryGetValue(key, out var old) && old == value)
                return;
            Values()[key] = value;
            Save();
        }
    }

    public static void SetInt(string key, int value) =>
        SetText(key, value.ToString(System.Globalization.CultureInfo.InvariantCulture));

    public static void Delete(string key)
    {
        lock (Gate)
        {
            if (Values().Remove(key))
                Save();
        }
    }

    /// <summary>
    /// Drops only the copy in memory, so the next access loads the file again. Changes that
    /// couldn't be saved are lost.
    /// </summary>
    internal static void Forget()
    {
        lock (Gate)
            values = null;
    }

    /// <summary>
    /// Callers must hold Gate, because loading also sets isUnread.
    /// </summary>
    private static Dictionary<string, string> Values() => values ??= Load();

    private static Dictionary<string, string> Load()
    {
        isUnread = false;
        if (!File.Exists(FilePath))
            return [];
        try
        {
            // A file that contains just the JSON word null yields no dictionary, hence the empty
            // one.
            return JsonSerializer.Deserialize<Dictionary<string, string>>(File.ReadAllText(FilePath)) ?? [];
        }
        catch (JsonException e)
        {
            Log.Warning($"{FilePath} is damaged and was set aside; the preferences start afresh. {e.Message}");
            // Frees the path, so that the next Save doesn't overwrite the damaged content. An
            // earlier ".damaged" file is replaced.
            File.Move(FilePath, FilePath + ".damaged", overwrite: true);
            return [];
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"{FilePath} can't be read, so changed preferences are valid only until the program ends. {e.Message}");
            isUnread = true;
            return [];
        }
    }

    private static void Save()
    {
        if (isUnread)
            return;
        try
        {
            DataFolder.Write(FilePath, JsonSerializer.Serialize(values, Readable));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // The change still counts in memory, and the next successful Save includes it.
            Log.Error($"The preferences can't be saved to {FilePath}: {e.Message}");
        }
    }
}
