/*
 * Tests the news from feed to screen: parsing by RssReader, fetching and saving by RSSManager, the
 * news list, the web view that shows an item, and the links that lead from a page into the game.
 * Feed is written to rss.xml in the data folder before an RSSManager is added, because the manager
 * takes its saved news from there at the start. Pages load in the background, so tests wait with
 * SpinUntil before they read View or TextsOfPage. Links are tested in two ways, by submitting the
 * button of a link on a page and by posting the link text straight to the game's event.
 */
using System.Net;
using System.Net.Sockets;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Localisation;
using Ironvale.Engine.Services;
using Ironvale.Engine.UI;
using Ironvale.Garage;
using Ironvale.Garage.Upgrades;
using Ironvale.Profile;
using Ironvale.Services;
using Ironvale.UI.Framework;

namespace Ironvale.Tests.UI;

public class NewsTests : ScreenTest
{
    /// <summary>
    /// The dates surround the time at which the tests run, and just the middle item is expected to
    /// survive: "Old" is too old and "Tomorrow" is not yet due. The description is HTML escaped for
    /// XML, so "&amp;amp;amp;" is decoded twice, first to "&amp;amp;" by the XML reader and then to
    /// "&amp;" by the page. The heading, the script and the two links each have an expected outcome
    /// in News_are_read_and_lead_into_the_game.
    /// </summary>
    private const string Feed = """
        <rss version="2.0"><channel><title>Ironvale</title>
        <item><title>Old</title><guid>1</guid><pubDate>Mon, 05 Nov 2029 10:00:00 GMT</pubDate></item>
        <item><title>Yesterday</title><guid>2</guid><pubDate>Mon, 31 Dec 2029 10:00:00 GMT</pubDate><description>
        &lt;h1&gt;New &lt;b&gt;paint&lt;/b&gt;&lt;/h1&gt;&lt;script&gt;steal()&lt;/script&gt;&lt;p&gt;Red &amp;amp; blue&lt;/p&gt;
        &lt;a href="game:Noconsumable?INC_Mine"&gt;Mines&lt;/a&gt;
        &lt;a href="file:///etc/passwd"&gt;Files&lt;/a&gt;</description></item>
        <item><title>Tomorrow</title><guid>3</guid><pubDate>Wed, 02 Jan 2030 10:00:00 GMT</pubDate></item>
        </channel></rss>
        """;

    /// <summary>
    /// Looked up anew on each use, so it follows Windows and fails at once if the panel has no web
    /// view.
    /// </summary>
    private KvWebView View => Windows.m_WebViewPanel!.Object.Require<KvWebView>();

    /// <summary>What the page shows. Icons of buttons have a single character.</summary>
    private string[] TextsOfPage =>
    [
        .. View.m_page.Content!.Object.GetAllInTree<Label>()
            .Select(static label => label.Text)
            .Where(static text => text.Length > 1 && text != Strings.GetValue("Geral.Connecting")),
    ];

    /// <summary>
    /// Covers an empty text, a feed that is cut off, the login page that a public network may send
    /// in place of the feed, and a document type that pulls a local file in as an entity. The whole
    /// range of dates is allowed, so null can't come from filtering by date.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("<rss><channel><item>")]
    [InlineData("<html><body>Log in to this network</body></html>")]
    [InlineData("""
        <!DOCTYPE rss [<!ENTITY a SYSTEM "file:///etc/passwd">]>
        <rss><channel><item><title>&a;</title></item></channel></rss>
        """)]
    public void A_text_that_is_no_feed_contains_no_news(string text) =>
        Assert.Null(RssReader.Read(text, DateTimeOffset.MinValue, DateTimeOffset.MaxValue));

    /// <summary>
    /// The elements are nested 60,000 deep. A reader that descends by recursion would overflow the
    /// stack, which in .NET ends the whole test process and can't be caught.
    /// </summary>
    [Fact]
    public void A_feed_with_endlessly_nested_elements_contains_no_news() => A_text_that_is_no_feed_contains_no_news(
        $"<rss><channel><item><title>{Many("<a>")}{Many("</a>")}</title></item></channel></rss>");

    /// <summary>
    /// Two limits are checked together: 60,001 items shrink to 100, and a title of 300,000
    /// characters to at most 300.
    /// </summary>
    [Fact]
    public void A_huge_feed_shows_its_newest_news()
    {
        var feed = $"<rss><channel>{Many("<item/>")}<item><title>{Many("long ")}</title></item></channel></rss>";
        var items = RssReader.Read(feed, DateTimeOffset.MinValue, DateTimeOffset.MaxValue)!.items;
        Assert.Equal(100, items.Count);
        Assert.All(items, static item => Assert.InRange(item.title.Length, 0, 300));
    }

    /// <summary>
    /// With saved news, there is no request in the first ten seconds, unless the player changes the language. The server must not
    /// compare the saved news with those in the new language, or it could answer that nothing has changed.
    /// </summary>
    [Theory]
    [InlineData(false, "en")]
    [InlineData(true, "pt")]
    public async Task The_first_news_in_a_language_are_fetched_at_once_from_the_operators_address(bool hasOthers, string language)
    {
        // Starts from English, so that "pt" is a real change of language later while "en" is none.
        Texts.Choose(Texts.Find("en")!);
        // Port 0 lets the system pick a free port, which LocalEndpoint then reports, so parallel
        // runs don't collide.
        using var server = new TcpListener(IPAddress.Loopback, 0);
        server.Start();
        RemoteSettings.Own = new Dictionary<string, string> { ["GAME.RSS_URL"] = $"http://{server.LocalEndpoint}/news" };
        KvRemoteSettings.startHandles();
        // The saved file decides which rule applies: with it the manager is ready at once and
        // would wait with its request, without it the request must go out immediately.
        if (hasOthers)
            File.WriteAllText(DataFolder.File("rss.xml"), Feed);
        new SceneObject("News").Add<RSSManager>();
        GameLoop.StepFor(0.2);
        // The manager has read the file by now. Deleting it keeps the saved news from turning up
        // in other tests.
        File.Delete(DataFolder.File("rss.xml"));
        Assert.Equal(hasOthers, RSSManager.Instance!.ready);
        Texts.Choose(Texts.Find(language)!);
        // On a busy machine the request may come late.
        using var question = await server.AcceptTcpClientAsync().WaitAsync(TimeSpan.FromMinutes(2));
        using var reader = new StreamReader(question.GetStream());
        // The address in the settings is only a base: for "pt", "/news" becomes "/news/pt.xml".
        Assert.Equal($"GET /news/{language}.xml HTTP/1.1", await reader.ReadLineAsync());
        // Headers end at the first empty line. Conditional headers such as If-None-Match and
        // If-Modified-Since share the prefix "If-", so one check covers them.
        while (await reader.ReadLineAsync() is { Length: > 0 } header)
            Assert.DoesNotContain("If-", header);
    }

    [Fact]
    public void News_are_read_and_lead_into_the_game()
    {
        PlayerDataManager.Instance!.ShowInitialTutorial = false;
        File.WriteAllText(DataFolder.File("rss.xml"), Feed);
        // The file goes away even if the manager throws, or later tests would start with saved
        // news.
        try
        {
            new SceneObject("News").Add<RSSManager>();
            GameLoop.StepFor(0.1);
        }
        finally
        {
            File.Delete(DataFolder.File("rss.xml"));
        }
        Assert.Equal(["Yesterday"], RSSManager.Instance!.channel.items.Select(static item => item.title));
        Click("News");
        GameLoop.StepFor(0.3);
        Assert.Equal("News", CurrentPanel);
        Assert.Equal("Yesterday", FindShown("Date").Object.Require<Label>().Text);
        // The mark of an unread item is kept here, because its row is out of reach once the web
        // view is open. Its texture is set now and must be null after the item was read.
        var mark = FindShown("NewsRow(Clone)").Object.Require<InGameNotification>().m_Notification!;
        Assert.NotNull(mark.texture);
        Click("NewsRow(Clone)");
        GameLoop.StepFor(0.3);
        Assert.Equal("WebView", CurrentPanel);
        SpinUntil(() => View.m_title.Text.Length > 0);
        // The heading of the page becomes the title of the panel, without its inner tags, and so
        // is missing from the texts of the page below. The content of the script element must not
        // show up as text either.
        Assert.Equal("New paint", View.m_title.Text);
        Assert.Equal(["Red & blue", "Mines", "Files"], TextsOfPage);
        Assert.True(PlayerDataManager.Instance!.isReadRss(RSSManager.Instance.channel.items[0]));
        Assert.Null(mark.texture);

        // The first button is the link "Mines". Its address "game:Noconsumable?INC_Mine" must open
        // the upgrades with that very item selected.
        View.m_page.Content!.Object.GetAllInTree<Button>()[0].Submit();
        SpinUntil(() => CurrentPanel == "Upgrades");
        GameLoop.StepFor(0.3);
        Assert.Equal(
            "INC_Mine", Windows.m_Upgrade_Panel2!.Object.GetInTree<UILayoutGridUpgrade>()!.m_UISelectedItem.item?.itemName);
        // One step back reaches the main menu, not the web view from which the link was followed.
        Windows.GoBackWindow();
        Assert.Equal("Main", CurrentPanel);
    }

    /// <summary>
    /// A local file given as the address of the page must yield the error view and none of the
    /// file's text.
    /// </summary>
    [Fact]
    public void Links_open_pages_from_the_web_only()
    {
        Windows.showWebView("", "file:///etc/passwd", hideCurrentPanel: false, null);
        GameLoop.StepFor(0.2);
        Assert.Empty(TextsOfPage);
        Assert.NotNull(FindShown("Error"));
    }

    [Fact]
    public void A_page_of_the_game_is_shown_with_its_picture_and_script_and_leads_back()
    {
        var shipped = Path.Combine(AppContext.BaseDirectory, "StreamingAssets", "Guides");
        Directory.CreateDirectory(shipped);
        File.WriteAllText(Path.Combine(shipped, "mines.html"), """
            <img src="mines.jpg"><p id="tip"></p><button onclick="game.send('back')">Back</button><script src="mines.js"></script>
            """);
        // The paragraph "tip" is empty in the HTML, so its text can appear only if the script was
        // loaded and run.
        File.WriteAllText(Path.Combine(shipped, "mines.js"), "document.getElementById('tip').textContent = 'Look behind you';");
        File.WriteAllBytes(Path.Combine(shipped, "mines.jpg"), new Picture(40, 30).ToPng());
        // Collects what the page tells the game, in order. The first message is expected to be the
        // browser's "ua=" text and the last one the "back" of the button.
        List<object?> told = [];
        TimeEventManager.addListener(GameConsts.k_EVENT_WEBVIEW_JS_EVENT, told.Add);
        Windows.showWebView("""<a href="file:///Guides/mines.html">Mines</a>""", "http://localhost/", hideCurrentPanel: false, null);
        SpinUntil(() => TextsOfPage is ["Mines"]);
        View.m_page.Content!.Object.GetAllInTree<Button>()[0].Submit();
        // The width of 40 identifies the picture written above, as other images may be on the
        // page.
        SpinUntil(() => View.m_page.Content!.Object.GetAllInTree<Image>().Any(static image => image.Texture is { Width: 40 }));
        Assert.Equal(["Look behind you", "Back"], TextsOfPage);
        // The button works through a script, so the test presses it only after the page has
        // reported itself and the view counts as started.
        SpinUntil(() => told.Count > 0 && View.started);
        View.m_page.Content!.Object.GetAllInTree<Button>()[0].Submit();
        SpinUntil(() => CurrentPanel == "Main");
        Assert.StartsWith("ua=Mozilla", told[0] as string);
        Assert.Equal("back", told[^1]);
        Assert.Null(View.webView);
    }

    /// <summary>
    /// VerticalPosition runs from 1 at the top to 0 at the end. The loop includes its upper bound
    /// and so presses Down 41 times for 40 paragraphs, which must be enough to reach the end
    /// without a mouse.
    /// </summary>
    [Fact]
    public void Keys_alone_read_a_page_to_its_end()
    {
        const int paragraphs = 40;
        var html = string.Concat(Enumerable.Range(1, paragraphs).Select(static number => $"<p>Paragraph {number}</p>"));
        Windows.showWebView(html, "", hideCurrentPanel: false, null);
        SpinUntil(() => TextsOfPage.Length == paragraphs);
        GameLoop.StepFor(0.5);
        var page = View.m_page;
        Assert.Equal(1, page.VerticalPosition, 0.01f);
        for (var i = 0; i <= paragraphs; i++)
            Tap(Engine.Input.Key.Down);
        GameLoop.StepFor(1);
        Assert.Equal(0, page.VerticalPosition, 0.05f);
        Tap(Engine.Input.Key.Escape);
        Assert.Equal("Main", CurrentPanel);
    }

    /// <summary>
    /// Each case starts on the panel "Options". A link with an unknown vehicle, a missing argument
    /// or an unknown command must leave the player there, whereas "back?x" goes to the main menu
    /// despite its needless argument.
    /// </summary>
    [Theory]
    [InlineData("Vehicle?rhino", "Garage")]
    [InlineData("Vehicle?unknown", "Options")]
    [InlineData("Decal?Star&enable=", "Upgrades")]
    [InlineData("Skin", "Options")]
    [InlineData("back?x", "Main")]
    [InlineData("nonsense", "Options")]
    public void Links_open_what_they_name(string link, string panel)
    {
        Windows.ChangeTo(Windows.m_ConfigJoyPanel, saveHistory: true);
        TimeEventManager.PostNotification(GameConsts.k_EVENT_WEBVIEW_JS_EVENT, link);
        GameLoop.StepFor(0.3);
        Assert.Equal(panel, CurrentPanel);
    }

    /// <summary>
    /// Choosing a vehicle after a link must end in the main menu, as there is no panel in between
    /// to return to.
    /// </summary>
    [Fact]
    public void A_player_who_chooses_the_vehicle_of_a_link_is_back_in_the_menu()
    {
        var own = PlayerDataManager.Instance!.SelectedTank;
        TimeEventManager.PostNotification(GameConsts.k_EVENT_WEBVIEW_JS_EVENT, $"Vehicle?{own}");
        GameLoop.StepFor(0.3);
        Click("Select");
        Assert.Equal("Main", CurrentPanel);
    }

    /// <summary>
    /// Neither capitals nor further parameters may matter: "Vehicle?Rhino&amp;filter=hornet" still
    /// selects "rhino".
    /// </summary>
    [Theory]
    [InlineData("Vehicle?rhino")]
    [InlineData("Vehicle?Rhino&filter=hornet")]
    public void A_link_shows_the_vehicle_that_it_names_however_that_is_written(string link)
    {
        TimeEventManager.PostNotification(GameConsts.k_EVENT_WEBVIEW_JS_EVENT, link);
        GameLoop.StepFor(0.3);
        Assert.Equal("rhino", Windows.m_UpgradePanel!.Object.Require<UIUpgradePanel>().lastVehicleId);
    }

    /// <summary>
    /// Repeats often enough to exceed any limit tested here: five characters become 300,000.
    /// </summary>
    private static string Many(string part) => string.Concat(Enumerable.Repeat(part, 60_000));
}
