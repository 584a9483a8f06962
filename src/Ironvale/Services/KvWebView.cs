using Ironvale.Engine.UI;
using Ironvale.Engine.Web;

namespace Ironvale.Services;

/// <summary>
/// Shows web pages and pages that are shipped with the game. Their scripts and links can send texts to the game, which are posted
/// as events.
/// </summary>
public sealed class KvWebView : Component
{
    private const string k_message = "game:";

    private const int k_longestTitle = 45;

    // The page itself tells the game which browser shows it.
    private const string k_tellAgent = "game.send('ua=' + navigator.userAgent)";

    /// <summary>Raised with the reason when a page can't be shown.</summary>
    public event Action<string>? onError;

    /// <summary>A page to show whenever the component is switched on; empty for none.</summary>
    public string m_Url { get; set; } = "";

    /// <summary>Shows the page's heading, if that fits and the page begins with it.</summary>
    public Label m_title { get; set; } = null!;

    /// <summary>The view that shows the page.</summary>
    public ScrollView m_page { get; set; } = null!;

    /// <summary>Whether a page is loaded.</summary>
    public bool started { get; private set; }

    /// <summary>The page that is loaded or being loaded; null while the view is hidden.</summary>
    public WebPage? webView { get; private set; }

    /// <summary>Shows a page that is already loaded.</summary>
    /// <param name="html">The page's HTML.</param>
    /// <param name="urlBase">The address to which relative links are added.</param>
    public void loadString(string html, string urlBase) =>
        Open(Uri.TryCreate(urlBase, UriKind.Absolute, out var address) ? address : new Uri("about:blank"), html);

    /// <summary>Loads and shows a page.</summary>
    /// <param name="url">An address of the web, or the path of a page that is shipped with the game.</param>
    public void loadURL(string url)
    {
        try
        {
            var isOfWeb = url.StartsWith("http://", StringComparison.OrdinalIgnoreCase)
                || url.StartsWith("https://", StringComparison.OrdinalIgnoreCase);
            Open(isOfWeb ? new Uri(url.Replace(" ", "%20")) : LocalPage.Copy(url));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or UriFormatException or ArgumentException)
        {
            Fail(e.Message);
        }
    }

    public void Hide()
    {
        started = false;
        webView?.Close();
        webView = null;
        m_title.Text = "";
        foreach (var shown in m_page.Content!.Object.Children.ToArray())
            shown.Destroy();
    }

    protected override void OnEnabled()
    {
        if (m_Url.Length > 0 && !started)
            loadURL(m_Url);
    }

    protected override void OnDestroyed() => webView?.Close();

    private void Open(Uri address, string? html = null)
    {
        Hide();
        var wait = m_page.Content!.AddLabel("Wait", Phrase.Of("Geral.Connecting"), Theme.Body).Object;
        PageRows? rows = null;
        var page = new WebPage(address)
        {
            Changed = blocks =>
            {
                wait.Destroy();
                var hasTitle = blocks is [{ Kind: PageBlockKind.Title, Text.Length: <= k_longestTitle }, ..];
                m_title.Text = hasTitle ? blocks[0].Text : "";
                rows!.Show(hasTitle ? [.. blocks.Skip(1)] : blocks);
            },
            Loaded = () =>
            {
                wait.Destroy();
                OnLoaded(address);
            },
            Failed = Fail,
            Messaged = OnMessage,
            Followed = Follow,
        };
        rows = new PageRows(m_page.Content!, page);
        webView = page;
        page.Open(html);
        m_page.VerticalPosition = 1;
    }

    private void OnLoaded(Uri address)
    {
        started = true;
        Log.Info($"CallOnLoaded[{address}]");
        webView!.Run(k_tellAgent);
    }

    private void OnMessage(string message)
    {
        TimeEventManager.PostNotification(GameConsts.k_EVENT_WEBVIEW_JS_EVENT, message);
        Log.Info($"CallFromJS[{message}]");
    }

    private void Fail(string error)
    {
        Hide();
        Log.Error($"CallOnError[{error}]");
        onError?.Invoke(error);
    }

    private void Follow(string link)
    {
        if (link.StartsWith(k_message, StringComparison.OrdinalIgnoreCase))
            OnMessage(link[k_message.Length..]);
        else
            loadURL(Uri.TryCreate(link, UriKind.Absolute, out var address) && address.IsFile ? LocalPage.PathOf(address) : link);
    }
}
