/*
 * Shows the news list and a page of the news without asking a server. Open writes a fixed feed to
 * the data folder, adds the RSSManager and calls Show a little later. PanelWebView inherits these
 * steps and replaces only Show, which opens a page from text and adds a component that slows the
 * frames while the page loads.
 */
using Ironvale.Engine.Platform;
using Ironvale.Foundation;
using Ironvale.Services;
using Ironvale.UI.Framework;

namespace Ironvale.Gallery.Exhibits.Panels;

public class PanelNews : PanelExhibit
{
    private const string Feed = """
        <rss version="2.0"><channel>
        <item><title>Winter has come to Frostmere</title><guid>1</guid><pubDate>Tue, 01 Jan 2030 09:00:00 GMT</pubDate></item>
        <item><title>Double rewards all weekend</title><guid>2</guid><pubDate>Mon, 31 Dec 2029 10:00:00 GMT</pubDate></item>
        <item><title>Five new stickers</title><guid>3</guid><pubDate>Thu, 20 Dec 2029 10:00:00 GMT</pubDate></item>
        </channel></rss>
        """;

    public override string About => "the news";

    protected override void Open(WindowsManager windows)
    {
        // Written before the RSSManager is added, so that the file is in place when the manager
        // starts.
        File.WriteAllText(DataFolder.File("rss.xml"), Feed);
        new SceneObject("News").Add<RSSManager>();
        KvQueueRunner.ExecuteAfterTime(0.2f, () => Show(windows));
    }

    protected virtual void Show(WindowsManager windows) => windows.ShowRSS();
}

public sealed class PanelWebView : PanelNews
{
    public override string About => "a page of the news";

    protected override void Show(WindowsManager windows)
    {
        windows.showWebView("""
            <h1>Five new stickers</h1>
            <p>Stars, hearts and lightning for every tank. They are in the garage now, and each costs no more
            than two battles bring.</p><ul><li>Two for recruits</li><li>Three for officers</li></ul>
            <button>I like them</button><a href="game:Decal?Star">Show me the stickers</a>
            """, "http://localhost/", hideCurrentPanel: false, null);
        windows.Object.Add<PageDelay>();
    }

    /// <summary>
    /// Makes frames take real time until the page is there, because it is read on another thread.
    /// </summary>
    private sealed class PageDelay : Component
    {
        private const int LongestWait = 500;

        private int frames;

        protected override void OnFrame()
        {
            // The counter rises on each frame, waiting or not, so the limit covers the first 500
            // frames: at 20 milliseconds each, about 10 seconds at most. A missing panel or view
            // does not match the pattern and causes no wait.
            if (frames++ < LongestWait && WindowsManager.Instance?.m_WebViewPanel?.Object.Get<KvWebView>() is { started: false })
                Thread.Sleep(20);
        }
    }
}
