using System.Net;
using System.Text.RegularExpressions;

namespace Ironvale.Services;

/// <summary>The small part of HTML that news need: headings, paragraphs, lists and links. All else is left out.</summary>
internal static partial class HtmlPage
{
    private const int MostBlocks = 200;
    private const int MostCharacters = 4000;

    internal enum Kind { Text, Heading, Item, Link }

    /// <param name="Kind">What it is.</param>
    /// <param name="Text">Without any markup.</param>
    /// <param name="Link">Where a link leads, as the page says it.</param>
    internal readonly record struct Block(Kind Kind, string Text, string Link = "");

    public static List<Block> Read(string html)
    {
        var blocks = new List<Block>();
        var text = "";
        var kind = Kind.Text;
        var link = "";
        foreach (System.Text.RegularExpressions.Match part in Parts().Matches(Hidden().Replace(html, " ")))
        {
            if (part.Value[0] != '<')
            {
                text += part.Value;
                continue;
            }
            var name = part.Groups["name"].Value.ToLowerInvariant();
            if (name is "b" or "i" or "em" or "strong" or "span" or "small" or "u" or "font")
                continue;
            End();
            var ends = part.Value.StartsWith("</", StringComparison.Ordinal);
            kind = ends ? Kind.Text : name switch
            {
                "h1" or "h2" or "h3" or "h4" => Kind.Heading,
                "li" => Kind.Item,
                "a" => Kind.Link,
                _ => Kind.Text,
            };
            link = kind == Kind.Link ? WebUtility.HtmlDecode(Target().Match(part.Value).Groups["to"].Value) : "";
        }
        End();
        return blocks;

        void End()
        {
            var shown = Blanks().Replace(WebUtility.HtmlDecode(text), " ").Trim();
            text = "";
            if (shown.Length > 0 && blocks.Count < MostBlocks)
                blocks.Add(new Block(kind, shown.Length > MostCharacters ? shown[..MostCharacters] : shown, link));
        }
    }

    [GeneratedRegex(
        "<!--.*?-->|<(script|style|head|title)\\b.*?</(script|style|head|title)>",
        RegexOptions.IgnoreCase | RegexOptions.Singleline)]
    private static partial Regex Hidden();

    [GeneratedRegex("</?(?<name>[a-zA-Z0-9]*)[^>]*>|[^<]+")]
    private static partial Regex Parts();

    [GeneratedRegex("href\\s*=\\s*[\"']?(?<to>[^\"'>]*)", RegexOptions.IgnoreCase)]
    private static partial Regex Target();

    [GeneratedRegex("\\s+")]
    private static partial Regex Blanks();
}
