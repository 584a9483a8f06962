using Ironvale.Profile;

namespace Ironvale.Services;

/// <summary>Which news reach players. Main thread only.</summary>
public static partial class AnalyticsManager
{
    // As last seen; null before the first.
    private static List<RssReader.Item>? s_RssChannelItems;

    /// <summary>What is there when the program starts is no news.</summary>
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
