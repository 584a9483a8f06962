using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;

namespace Ironvale.Engine.Localisation;

/// <summary>
/// All texts that players read, by key, in the language chosen. They lie in Content/Texts: "languages.json" lists the
/// languages, the default one first, and each has a file such as "en.json" with its texts.
/// </summary>
public static partial class Texts
{
    private const string Folder = "Texts/";

    private static List<Language>? languages;
    private static Language? current;
    private static Dictionary<string, string> texts = [];

    static Texts() => GameLoop.Resetting += Reset;

    /// <summary>Raised after another language was chosen.</summary>
    public static event Action? Changed;

    public static IReadOnlyList<Language> Languages => languages ??= ReadLanguages();

    /// <summary>The default language until another one is chosen.</summary>
    public static Language Current
    {
        get
        {
            if (current is null)
                Load(Languages[0]);
            return current!;
        }
    }

    /// <summary>Fills texts in the current language.</summary>
    public static TextFormat Format => new(Current.Culture);

    /// <summary>The language that this machine speaks, or null when there are no texts in it.</summary>
    public static Language? OfDevice =>
        Find(CultureInfo.CurrentUICulture.Name) ?? Find(CultureInfo.CurrentUICulture.TwoLetterISOLanguageName);

    /// <summary>Null for a code that no language has.</summary>
    public static Language? Find(string code) =>
        Languages.FirstOrDefault(language => language.Code.Equals(code, StringComparison.OrdinalIgnoreCase));

    public static void Choose(Language language)
    {
        if (language == Current)
            return;
        Load(language);
        foreach (var listener in Changed?.GetInvocationList() ?? [])
            Guard.Call((Action)listener);
    }

    /// <summary>Empty for a key that doesn't exist.</summary>
    public static string Get(string key)
    {
        // The first text that anybody asks for loads the default language.
        _ = Current;
        return texts.GetValueOrDefault(key, "");
    }

    /// <summary>
    /// The text with its placeholders filled. Without arguments it stays as it is written, so that the caller may fill it.
    /// </summary>
    public static string Get(string key, params object?[] arguments) =>
        arguments.Length == 0 ? Get(key) : Format.Fill(Get(key), arguments);

    /// <summary>
    /// A text of many lines, such as a licence, from a file of its own: "Long/en/KEY.json" with a list of lines. It is read
    /// anew each time and takes no memory while nobody shows it.
    /// </summary>
    public static string GetLong(string key) =>
        string.Join('\n', ContentFile.ReadList<string>($"{Folder}Long/{Current.Code}/{key}.json"));

    private static List<Language> ReadLanguages()
    {
        const string file = Folder + "languages.json";
        var read = ContentFile.ReadList<Language>(file);
        return read.Count > 0 ? read : throw ContentFile.Fail(file, "", "it names no language.");
    }

    private static void Load(Language language)
    {
        var read = ContentFile.Read<Dictionary<string, string>>(FileOf(language));
        CheckFormats(language, read);
        if (language != Languages[0])
            Compare(language, read, ContentFile.Read<Dictionary<string, string>>(FileOf(Languages[0])));
        current = language;
        texts = read;
    }

    // Otherwise a forgotten brace would come out at the first player who is shown the text.
    private static void CheckFormats(Language language, Dictionary<string, string> read)
    {
        foreach (var (key, text) in read)
        {
            try
            {
                CompositeFormat.Parse(text);
            }
            catch (FormatException)
            {
                throw ContentFile.Fail(FileOf(language), $"entry \"{key}\"", "its braces are no placeholders such as {0}.");
            }
        }
    }

    // A translation has the same keys as the default language, and the same placeholders in each text.
    private static void Compare(Language language, Dictionary<string, string> read, Dictionary<string, string> original)
    {
        var file = FileOf(language);
        if (original.Keys.FirstOrDefault(key => !read.ContainsKey(key)) is { } missing)
            throw ContentFile.Fail(file, $"entry \"{missing}\"", $"it is missing; {FileOf(Languages[0])} has it.");
        foreach (var (key, text) in read)
        {
            if (!original.TryGetValue(key, out var source))
                throw ContentFile.Fail(file, $"entry \"{key}\"", $"{FileOf(Languages[0])} has no such entry.");
            if (PlaceholdersIn(text) is var own && PlaceholdersIn(source) is var wanted && own != wanted)
                throw ContentFile.Fail(
                    file,
                    $"entry \"{key}\"",
                    $"its placeholders are {Named(own)}, but {Named(wanted)} in {FileOf(Languages[0])}.");
        }
    }

    private static string PlaceholdersIn(string text) =>
        string.Join(", ", Placeholder().Matches(text).Select(match => match.Value + "}").Distinct().Order());

    private static string Named(string placeholders) => placeholders.Length == 0 ? "none" : placeholders;

    private static string FileOf(Language language) => $"{Folder}{language.Code}.json";

    private static void Reset()
    {
        languages = null;
        current = null;
        texts = [];
        Changed = null;
    }

    [GeneratedRegex(@"\{\d+")]
    private static partial Regex Placeholder();
}
