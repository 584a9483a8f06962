using System.Text.RegularExpressions;

namespace Ironvale.Localisation;

/// <summary>
/// The server sends keys instead of texts, in tags such as "[@#&lt;upper(Global.round, 3)>@#]", so that everyone reads its
/// messages in their own language. A tag holds a function, the text's key, and what fills its placeholders.
/// </summary>
public static partial class Strings
{
    [GeneratedRegex(@"\[@#<(?<tag>.*?)>@#\]")]
    private static partial Regex s_RegexTags { get; }

    [GeneratedRegex(@"^(?<FunctionName>\w+)\(")]
    private static partial Regex s_RegexFunction { get; }

    /// <summary>
    /// The message with a text in place of each tag. A key without a text leaves nothing, a malformed tag stays as it is,
    /// and a text with more placeholders than the tag fills is a <see cref="FormatException"/>.
    /// </summary>
    public static string buildMsg(string message) =>
        s_RegexTags.Replace(message, static tag => Expand(tag.Groups["tag"].Value) ?? tag.Value);

    /// <summary>
    /// Makes any text, such as a player's name, safe inside a tag: signs that mean something there become similar ones.
    /// </summary>
    public static string ToArgument(string text) =>
        text.Replace('(', '[').Replace(')', ']').Replace(',', ';').Replace('"', '\'').Replace("@#", "@ #");

    /// <summary>Null for a malformed tag.</summary>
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
    /// What stands between the outer parentheses, split at its commas; null when they don't enclose the rest of the tag.
    /// </summary>
    private static List<string>? Arguments(string tag, int start)
    {
        var arguments = new List<string>();
        var depth = 0;
        var isQuoted = false;
        for (var i = start; i < tag.Length; i++)
        {
            // Parentheses count inside quotes too; quotes and commas mean nothing inside parentheses.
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
