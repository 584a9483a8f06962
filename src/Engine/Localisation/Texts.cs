using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;

namespace Ironvale.Engine.Localisation;

/// <summary>
/// All texts that players read, by key, in the current language. They are in Content/Texts: "languages.json" lists the
/// languages, beginning with the default one, and each language has a file such as "en.json".
/// </summary>
public static partial class Texts
{
    private const string Folder = "Texts/";

    private static List<Language>? languages;
    private static Language? current;
    private static Dictionary<string, string> texts = [];

    static Texts() => GameLoop.Resetting += Reset;

    /// <summary>Raised after <see cref="Choose"/> has changed the language.</summary>
    public static event Action? Changed;

    public static IReadOnlyList<Language> Languages => languages ??= ReadLanguages();

    /// <summary>The current language; the default one until <see cref="Choose"/> is called.</summary>
    public static Language Current
    {
        get
        {
            if (current is null)
                Load(Languages[0]);
            return current!;
        }
    }

    /// <summary>Fills placeholders, with numbers written as usual in the current language.</summary>
    public static TextFormat Format => new(Current.Culture);

    /// <summary>The language of the operating system, or null if the game isn't translated into it.</summary>
    public static Language? OfDevice =>
        Find(CultureInfo.CurrentUICulture.Name) ?? Find(CultureInfo.CurrentUICulture.TwoLetterISOLanguageName);

    /// <summary>The language with this code, or null.</summary>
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

    /// <summary>The text with this key, or an empty text if there is none.</summary>
    public static string Get(string key)
    {
        // Loads the default language if none has been loaded yet.
        _ = Current;
        return texts.GetValueOrDefault(key, "");
    }

    /// <summary>
    /// The text with its placeholders filled. Without arguments it is returned unchanged, so that the caller can fill it.
    /// </summary>
    public static string Get(string key, params object?[] arguments) =>
        arguments.Length == 0 ? Get(key) : Format.Fill(Get(key), arguments);

    /// <summary>
    /// A long text, such as a licence, from a file of its own: "Long/en/KEY.json" contains a list of lines. The file is
    /// read at each call and not kept in memory.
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

    // Checks the placeholders of all texts when the language is loaded. Otherwise a missing brace would only be noticed
    // when the text is shown.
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

    // Checks that a translation has the same keys and placeholders as the default language.
    private static void Compare(Language language, Dictionary<string, string> read, Dictionary<string, string> original)
    {
        var file = FileOf(language);
        var missing = original.Keys.Except(read.Keys).ToList();
        if (missing.Count > 0)
            throw ContentFile.Fail(file, "", $"it lacks these entries of {FileOf(Languages[0])}: {List(missing)}.");
        var unknown = read.Keys.Except(original.Keys).ToList();
        if (unknown.Count > 0)
            throw ContentFile.Fail(file, "", $"it has entries that {FileOf(Languages[0])} lacks: {List(unknown)}.");
        foreach (var (key, text) in read)
        {
            var source = original[key];
            if (PlaceholdersIn(text) is var own && PlaceholdersIn(source) is var wanted && own != wanted)
                throw ContentFile.Fail(
                    file,
                    $"entry \"{key}\"",
                    $"its placeholders are {Named(own)}, but {Named(wanted)} in {FileOf(Languages[0])}.");
        }
    }

    private static string List(IEnumerable<string> keys) => string.Join(", ", keys.Select(static key => $"\"{key}\""));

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
