using System.Text.RegularExpressions;

namespace Ironvale.Localisation;

/// <summary>
/// The server sends messages with keys instead of texts, so that each player reads them in their own language. A key stands in a
/// tag such as "[@#&lt;upper(Global.round, 3)>@#]": a function, the key, and the values for the text's placeholders.
/// </summary>
public static partial class Strings
{
    [GeneratedRegex(@"\[@#<(?<tag>.*?)>@#\]")]
    private static partial Regex s_RegexTags { get; }

    [GeneratedRegex(@"^(?<FunctionName>\w+)\(")]
    private static partial Regex s_RegexFunction { get; }

    /// <summary>
    /// Replaces each tag in a message by its text. A key without a text gives nothing, and a malformed tag stays as it is. Throws
    /// a <see cref="FormatException"/> if a tag has some of the values for its text's placeholders, but not all.
    /// </summary>
    public static string buildMsg(string message) =>
        s_RegexTags.Replace(message, static tag => Expand(tag.Groups["tag"].Value) ?? tag.Value);

    /// <summary>
    /// Makes any text, such as a player's name, safe as a value inside a tag: characters with a meaning there are replaced by
    /// similar ones.
    /// </summary>
    public static string ToArgument(string text) =>
        text.Replace('(', '[').Replace(')', ']').Replace(',', ';').Replace('"', '\'').Replace("@#", "@ #");

    /// <summary>Makes a text of another machine harmless: without markup and line breaks, it can't change the whole screen.</summary>
    public static string WithoutMarkup(string text) => string.Concat(
        text.Replace('<', '‹').Replace('>', '›').Replace("@#", "@ #").Select(static letter => char.IsControl(letter) ? ' ' : letter));

    /// <summary>The tag's text, or null for a malformed tag.</summary>
    private static string? Expand(string tag)
    {
        var function = s_RegexFunction.Match(tag);
        if (!function.Success || Arguments(tag, function.Length) is not { } arguments)
            return null;
        var text = GetValue(arguments[0]);
        if (arguments.Count > 1)
            text = FormatWithCulture(text, [.. arguments.Skip(1)]);
        return function.Groups["FunctionName"].Value == "upper" ? text.ToUpper(cultureInfo) : text;
    }

    /// <summary>
    /// Splits the part between a tag's outer parentheses at its commas. Null when the closing parenthesis isn't the tag's last
    /// character.
    /// </summary>
    private static List<string>? Arguments(string tag, int start)
    {
        var arguments = new List<string>();
        var depth = 0;
        var isQuoted = false;
        for (var i = start; i < tag.Length; i++)
        {
            // An opening parenthesis counts inside quotes too, while quotes and commas have no meaning inside parentheses.
            switch (tag[i])
            {
                case '(':
                    depth++;
                    break;
                case ')' when depth > 0:
                    depth--;
                    break;
                case '"' when depth == 0:
                    isQuoted = !isQuoted;
                    break;
                case ',' when depth == 0 && !isQuoted:
                    arguments.Add(tag[start..i]);
                    start = i + 1;
                    break;
                case ')' when !isQuoted:
                    arguments.Add(tag[start..i]);
                    return i == tag.Length - 1 ? arguments : null;
            }
        }
        return null;
    }
}
