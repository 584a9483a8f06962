/*
 * Fills a list with the items of RSSManager's channel and opens an item in the web view when its
 * row is clicked. ShowRSS runs when the panel is enabled and when news arrives while it is active;
 * it assigns items to rows by index, then calls readChanger to set the marks. Clicking a row marks
 * its item as read, and the marks are set again when the read-change event arrives.
 */
using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;
using Ironvale.Garage.Links;
using Ironvale.Net;
using Ironvale.Profile;
using Ironvale.Services;
using Ironvale.UI.Framework;

namespace Ironvale.UI.Options;

/// <summary>Shows the news, with a mark at those that the player hasn't read.</summary>
public sealed class UIRss : Component
{
    private const float s_size = 32;

    /// <summary>
    /// Rows are reused and never removed: row i shows item i, and rows beyond the last item are
    /// hidden.
    /// </summary>
    private readonly List<InGameNotification> m_rows = [];

    /// <summary>The template of a row, which has a button.</summary>
    public Template m_RSSPrefab { get; set; } = null!;

    public UiRect m_Container { get; set; } = null!;

    public Texture? m_UreadImg { get; set; }

    private static PlayerDataManager Player => PlayerDataManager.Instance!;

    public void onClick(InGameNotification row)
    {
        var item = (RssReader.Item)row.refData!;
        var feed = RSSManager.Instance?.url ?? "";
        // Only an item with a link needs the connection. The check comes before the item is
        // marked, so one that can't be opened stays unread.
        if (item.link.Length > 0 && !NetworkUtil.hasConnection())
        {
            WindowsManager.Toast(Strings.CheckConnectInternet, 4, ignoreRepeat: true);
            return;
        }
        Player.markReadRss(item);
        AnalyticsManager.RSS(item.guid, item.title, "open");
        WebViewDispatcherBase.s_click = target => AnalyticsManager.RSS(item.guid, item.title, "click", target);
        // A link without a scheme is appended to the feed's address: "news/5" becomes feed +
        // "news/5".
        var isWhole = item.link.StartsWith("http://", StringComparison.OrdinalIgnoreCase)
            || item.link.StartsWith("https://", StringComparison.OrdinalIgnoreCase);
        WindowsManager.Instance!.showWebView(
            item.link.Length > 0 ? "" : item.description, isWhole ? item.link : feed + item.link, hideCurrentPanel: false,
            () => AnalyticsManager.RSS(item.guid, item.title, "close"));
    }

    protected override void OnCreated() => RSSManager.onNews += OnNews;

    protected override void OnDestroyed() => RSSManager.onNews -= OnNews;

    protected override void OnEnabled()
    {
        ShowRSS();
        TimeEventManager.addListener(GameConsts.k_EVENT_RSS_READ_CHANGE, readChanger);
    }

    protected override void OnDisabled() => TimeEventManager.RemoveListener(GameConsts.k_EVENT_RSS_READ_CHANGE, readChanger);

    /// <summary>
    /// Returns how many days ago a date was, in the player's language. For a date more than 15 days ago, this is its day and
    /// month.
    /// </summary>
    internal static string convetDays(DateTimeOffset? pubDate)
    {
        if (pubDate is not { } date)
            return "";
        // Calendar days are compared, not spans of 24 hours: news from 23:50 is "yesterday" at
        // 00:10. A date in the future gives a negative number and counts as today.
        var days = (Clock.UtcNow.ToLocalTime().Date - date.LocalDateTime.Date).Days;
        return days switch
        {
            < 1 => Strings.GetValue("Global.Today"),
            < 2 => Strings.GetValue("Global.Yesterday"),
            < 16 => Strings.GetValue("Global.Days_ago", days),
            _ => date.LocalDateTime.ToString("M", Strings.cultureInfo),
        };
    }

    private void OnNews(RssReader.Channel channel)
    {
        // A hidden panel can skip this, because OnEnabled reads the channel again.
        if (Object.ActiveInTree)
            ShowRSS();
    }

    private void ShowRSS()
    {
        var items = RSSManager.Instance?.channel.items ?? [];
        while (m_rows.Count < items.Count)
        {
            var made = m_RSSPrefab.Make(m_Container.Object).Require<InGameNotification>();
            // The handler keeps the row, not the item, so it opens whatever refData holds at the
            // time of the click.
            made.Object.Require<Button>().Clicked.Add(() => onClick(made));
            m_rows.Add(made);
        }
        for (var i = 0; i < m_rows.Count; i++)
        {
            m_rows[i].Object.Active = i < items.Count;
            if (i >= items.Count)
                continue;
            m_rows[i].refData = items[i];
            m_rows[i].SetNotificationText(items[i].title, convetDays(items[i].pubDate));
        }
        readChanger(null);
        if (items.Count > 0)
            Object.Get<UISelectOnInput>()?.selectedObject = m_rows[0].Object;
    }

    private void readChanger(object? payload)
    {
        foreach (var row in m_rows)
        {
            // Hidden rows may still hold an item from a longer list, so they are skipped.
            if (row.Object.Active && row.refData is RssReader.Item item)
                row.SetNotificationIcon(Player.isReadRss(item) ? null : m_UreadImg, s_size, s_size);
        }
    }
}
