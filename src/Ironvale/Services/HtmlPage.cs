using System.Net;
using System.Text;

namespace Ironvale.Services;

/// <summary>
/// Reads the small part of HTML that news pages need: headings, paragraphs, lists and links. Other markup is ignored. Pages can
/// come from any website, so reading takes time in proportion to their length, and long ones are cut off.
/// </summary>
internal static class HtmlPage
{
    private const int MostBlocks = 200;
    private const int MostCharacters = 4000;
    private const int MostOfLink = 80;

    internal enum Kind { Text, Heading, Item, Link }

    /// <param name="Kind">What the block is.</param>
    /// <param name="Text">The text without markup.</param>
    /// <param name="Link">The target of a link, which may be relative to the page.</param>
    internal readonly record struct Block(Kind Kind, string Text, string Link = "");

    public static List<Block> Read(string html)
    {
        var blocks = new List<Block>();
        var text = new StringBuilder();
        var kind = Kind.Text;
        var link = "";
        for (var at = 0; at < html.Length && blocks.Count < MostBlocks;)
        {
            if (html[at] != '<')
            {
                var next = Find(html, "<", at);
                text.Append(html, at, Math.Min(next - at, MostCharacters - text.Length));
                at = next;
                continue;
            }
            if (string.CompareOrdinal(html, at, "<!--", 0, 4) == 0)
            {
                at = Find(html, "-->", at) + 3;
                continue;
            }
            var tag = html[at..Find(html, ">", at)];
            at += tag.Length + 1;
            var ends = tag.StartsWith("</", StringComparison.Ordinal);
            var name = NameOf(tag, ends ? 2 : 1);
            if (name is "b" or "i" or "em" or "strong" or "span" or "small" or "u" or "font")
                continue;
            End();
            if (!ends && name is "script" or "style" or "title")
                at = Find(html, $"</{name}", at);
            kind = ends ? Kind.Text : name switch
            {
                "h1" or "h2" or "h3" or "h4" => Kind.Heading,
                "li" => Kind.Item,
                "a" => Kind.Link,
                _ => Kind.Text,
            };
            link = kind == Kind.Link ? TargetOf(tag) : "";
        }
        End();
        return blocks;

        void End()
        {
            var words = WebUtility.HtmlDecode(text.ToString()).Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
            var shown = string.Join(' ', words);
            text.Clear();
            if (shown.Length > 0)
                blocks.Add(new Block(kind, kind == Kind.Link && shown.Length > MostOfLink ? shown[..MostOfLink] : shown, link));
        }
    }

    /// <summary>The next position of <paramref name="what"/> in the text, or the text's length if there is none.</summary>
    private static int Find(string text, string what, int from)
    {
        if (from >= text.Length)
            return text.Length;
        var at = text.IndexOf(what, from, StringComparison.OrdinalIgnoreCase);
        return at < 0 ? text.Length : at;
    }

    private static string NameOf(string tag, int from)
    {
        var end = from;
        while (end < tag.Length && char.IsAsciiLetterOrDigit(tag[end]))
            end++;
        return tag[from..end].ToLowerInvariant();
    }

    private static string TargetOf(string tag)
    {
        var from = Find(tag, "href", 0) + 4;
        if (from >= tag.Length)
            return "";
        var target = tag[from..].TrimStart(' ', '=');
        var quote = target.Length > 0 && target[0] is '"' or '\'' ? target[0] : ' ';
        target = target.TrimStart(quote);
        return WebUtility.HtmlDecode(target[..Find(target, quote.ToString(), 0)]);
    }
}
