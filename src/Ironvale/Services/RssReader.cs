using System.Globalization;
using System.Xml;
using System.Xml.Linq;

namespace Ironvale.Services;

/// <summary>Reads news from an RSS feed. The feed is outside input: its size, depth and features are limited.</summary>
public static class RssReader
{
    private const int k_mostCharacters = 1 << 20;
    private const int k_mostItems = 100;
    private const int k_mostOfLine = 300;
    private const int k_deepest = 50;

    private static readonly XName k_creator = XName.Get("creator", "http://purl.org/dc/elements/1.1/");

    /// <summary>
    /// Reads the news items and sorts them: first those without a date, then the others from the newest to the oldest. Null if
    /// the text isn't a feed, or exceeds the limits of length and depth.
    /// </summary>
    /// <param name="text">The whole feed.</param>
    /// <param name="from">Items with an earlier date are left out.</param>
    /// <param name="now">The present time. Items with a later date are left out.</param>
    public static Channel? Read(string text, DateTimeOffset from, DateTimeOffset now)
    {
        if (text.Length > k_mostCharacters)
            return null;
        try
        {
            // Document types are forbidden, since their entities can name files or expand without limit.
            var settings = new XmlReaderSettings { DtdProcessing = DtdProcessing.Prohibit, XmlResolver = null };
            using (var depths = XmlReader.Create(new StringReader(text), settings))
            {
                // Loading deeply nested elements into a document takes minutes, so the depth is checked first.
                while (depths.Read())
                {
                    if (depths.Depth > k_deepest)
                        return null;
                }
            }
            using var reader = XmlReader.Create(new StringReader(text), settings);
            var root = XDocument.Load(reader).Root;
            if (root?.Name.LocalName != "rss" || root.Elements("channel").LastOrDefault() is not { } channel)
                return null;
            var items = channel.Elements("item").Select(ReadItem)
                .Where(item => item.pubDate is not { } date || (date >= from && date <= now))
                .OrderByDescending(static item => item.pubDate ?? DateTimeOffset.MaxValue)
                .Take(k_mostItems);
            return new Channel
            {
                title = TextOf(channel, "title"),
                link = TextOf(channel, "link"),
                description = TextOf(channel, "description"),
                docs = TextOf(channel, "docs"),
                managingEditor = TextOf(channel, "managingEditor"),
                webMaster = TextOf(channel, "webMaster"),
                lastBuildDate = DateOf(channel, "lastBuildDate"),
                items = [.. items],
            };
        }
        catch (XmlException e)
        {
            Log.Warning($"The news can't be read: {e.Message}");
            return null;
        }
    }

    private static Item ReadItem(XElement item)
    {
        var title = LineOf(item, "title");
        var guid = LineOf(item, "guid");
        return new Item
        {
            title = title,
            guid = guid.Length > 0 ? guid : title,
            link = TextOf(item, "link"),
            category = LineOf(item, "category"),
            creator = LineOf(item, k_creator),
            description = TextOf(item, "description"),
            pubDate = DateOf(item, "pubDate"),
        };
    }

    private static DateTimeOffset? DateOf(XElement parent, XName name) => DateTimeOffset.TryParse(
        TextOf(parent, name), CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal, out var date) ? date : null;

    private static string LineOf(XElement parent, XName name)
    {
        var line = string.Join(' ', TextOf(parent, name).Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries));
        return line.Length > k_mostOfLine ? line[..k_mostOfLine] : line;
    }

    private static string TextOf(XElement parent, XName name) => parent.Element(name)?.Value.Trim() ?? "";

    public sealed record Item
    {
        /// <summary>
        /// The id that the feed gives the news item. It stays the same when the item's text is edited. Without an id, this is the
        /// title.
        /// </summary>
        public string guid { get; init; } = "";

        public string title { get; init; } = "";

        public string category { get; init; } = "";

        public string creator { get; init; } = "";

        /// <summary>A web address, or one relative to the feed. Empty if the news item has no link.</summary>
        public string link { get; init; } = "";

        public string description { get; init; } = "";

        public DateTimeOffset? pubDate { get; init; }
    }

    public sealed record Channel
    {
        public string title { get; init; } = "";

        public string link { get; init; } = "";

        public string description { get; init; } = "";

        public string docs { get; init; } = "";

        public string managingEditor { get; init; } = "";

        public string webMaster { get; init; } = "";

        public DateTimeOffset? lastBuildDate { get; init; }

        public List<Item> items { get; init; } = [];
    }
}
