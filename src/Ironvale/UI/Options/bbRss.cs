using Ironvale.Engine.UI;
using Ironvale.Profile;
using Ironvale.Services;
using Ironvale.UI.Framework;
using Ironvale.UI.Widgets;

namespace Ironvale.UI.Options;

/// <summary>
/// The button to the news, with the number of unread ones. Without news, and until the tutorial in the menus is over, it is
/// switched off and invisible.
/// </summary>
public sealed class bbRss : Component
{
    public bbIcon m_bbIcon { get; set; } = null!;

    public Button m_Button { get; set; } = null!;

    /// <summary>The group that makes the button invisible. The button keeps its place in the row.</summary>
    public UiGroup m_Look { get; set; } = null!;

    public void ShowNews()
    {
        var player = PlayerDataManager.Instance;
        var items = RSSManager.Instance is { ready: true } news ? news.channel.items : [];
        var isOn = items.Count > 0 && player is { ShowInitialTutorial: false };
        var unread = isOn ? player!.countUnreadRss(items) : 0;
        m_bbIcon.text = unread > 0 ? $"{unread}" : "";
        m_bbIcon.rawImage.Object.Active = m_bbIcon.shakeImage = unread > 0;
        m_Button.Interactable = isOn;
        m_Look.Alpha = isOn ? 1 : 0;
    }

    protected override void OnCreated() => m_Button.Clicked.Add(static () => WindowsManager.Instance!.ShowRSS());

    protected override void OnEnabled()
    {
        ShowNews();
        RSSManager.onNews += OnNews;
        RSSManager.onReady += OnNews;
        TimeEventManager.addListener(GameConsts.k_EVENT_RSS_READ_CHANGE, OnRead);
        TimeEventManager.addListener(GameConsts.k_EVENT_INITIAL_TUTORIAL_END, OnRead);
    }

    protected override void OnDisabled()
    {
        RSSManager.onNews -= OnNews;
        RSSManager.onReady -= OnNews;
        TimeEventManager.RemoveListener(GameConsts.k_EVENT_RSS_READ_CHANGE, OnRead);
        TimeEventManager.RemoveListener(GameConsts.k_EVENT_INITIAL_TUTORIAL_END, OnRead);
    }

    private void OnNews(RssReader.Channel channel) => ShowNews();

    private void OnRead(object? payload) => ShowNews();
}
