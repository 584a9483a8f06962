using Ironvale.Profile;

namespace Ironvale.Services;

/// <summary>Reports news items that reach the player for the first time. Call these methods on the main thread only.</summary>
public static partial class AnalyticsManager
{
    // The news items that were known last; null until the news are loaded for the first time.
    private static List<RssReader.Item>? s_RssChannelItems;

    /// <summary>Remembers the news items that exist when the program starts, so that they aren't reported as new.</summary>
    public static void onRSSManagerReady(RssReader.Channel channel) => s_RssChannelItems = channel.items;

    public static void reportAnalyticsNewRss(RssReader.Channel channel)
    {
        var added = channel.items.FindAll(static item => s_RssChannelItems?.Exists(known => known.guid == item.guid) != true);
        s_RssChannelItems = channel.items;
        foreach (var item in added)
        {
            if (PlayerDataManager.Instance?.isReadRss(item) != true)
                RSS(item.guid, item.title, "new");
        }
    }
}
