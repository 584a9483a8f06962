using Ironvale.Content.Panels;
using Ironvale.Engine.UI;
using Ironvale.UI.Framework;

namespace Ironvale.Services;

/// <summary>
/// Shows web pages without their scripts. Links that begin with "game:" are posted as events to the game; all others open the
/// page that they lead to.
/// </summary>
public sealed class KvWebView : Component
{
    private const string k_message = "game:";

    private Download? m_download;
    private string m_url = "";

    /// <summary>Raised with the reason when a page can't be shown.</summary>
    public event Action<string>? onError;

    /// <summary>The view that shows the page.</summary>
    public ScrollView m_page { get; set; } = null!;

    /// <summary>Shows a page that is already loaded.</summary>
    /// <param name="html">The page's HTML.</param>
    /// <param name="urlBase">The address to which relative links are added.</param>
    public void loadString(string html, string urlBase)
    {
        Hide();
        m_url = urlBase;
        foreach (var block in HtmlPage.Read(html))
            Show(block);
        m_page.VerticalPosition = 1;
    }

    /// <summary>Loads and shows a page. Only web addresses are allowed, so that no page can show files of this device.</summary>
    public void loadURL(string url)
    {
        Hide();
        if (!Uri.TryCreate(url.Replace(" ", "%20"), UriKind.Absolute, out var address)
            || address.Scheme is not ("http" or "https"))
        {
            onError?.Invoke($"{url} is no page of the web.");
            return;
        }
        m_page.Content!.AddLabel("Wait", Phrase.Of("Geral.Connecting"), Theme.Body);
        m_download = Download.Start(address.AbsoluteUri, answer =>
        {
            if (answer.Succeeded)
            {
                loadString(answer.Text, address.AbsoluteUri);
                return;
            }
            Hide();
            onError?.Invoke(answer.Error);
        });
    }

    public void Hide()
    {
        m_download?.Cancel();
        m_download = null;
        foreach (var shown in m_page.Content!.Object.Children.ToArray())
            shown.Destroy();
    }

    private void Show(HtmlPage.Block block)
    {
        var content = m_page.Content!;
        if (block.Kind == HtmlPage.Kind.Link)
        {
            var button = content.AddMenuButton("Link", block.Text, Theme.SteelButton, Icons.Link);
            button.Rect.AtLeast(0, 48);
            button.Caption().Tags = false;
            button.Clicked.Add(() => Follow(block.Link));
            return;
        }
        var isHeading = block.Kind == HtmlPage.Kind.Heading;
        var text = content.AddLabel(
            "Text", block.Kind == HtmlPage.Kind.Item ? "•  " + block.Text : block.Text,
            isHeading ? Theme.Title : Theme.Body with { Size = 18 });
        text.Tags = false;
        text.Wrap = true;
        // A widget can be focused, which lets the player scroll through the text with keys or a pad.
        text.Object.Add<Widget>();
    }

    private void Follow(string link)
    {
        if (link.StartsWith(k_message, StringComparison.OrdinalIgnoreCase))
            TimeEventManager.PostNotification(GameConsts.k_EVENT_WEBVIEW_JS_EVENT, link[k_message.Length..]);
        else if (Uri.TryCreate(m_url, UriKind.Absolute, out var from) && Uri.TryCreate(from, link, out var to))
            loadURL(to.AbsoluteUri);
    }
}
