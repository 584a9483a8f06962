using Ironvale.Content.Panels;
using Ironvale.Engine.UI;
using Ironvale.UI.Framework;

namespace Ironvale.Services;

/// <summary>
/// Shows pages of the web, without their scripts. A link that begins with "game:" tells the game something; others lead to other
/// pages.
/// </summary>
public sealed class KvWebView : Component
{
    private const string k_message = "game:";

    private Download? m_download;
    private string m_url = "";

    /// <summary>Hears why a page can't be shown.</summary>
    public event Action<string>? onError;

    /// <summary>Holds the page.</summary>
    public ScrollView m_page { get; set; } = null!;

    /// <summary>Shows a page that is already here.</summary>
    /// <param name="html">The page.</param>
    /// <param name="urlBase">Where its links begin.</param>
    public void loadString(string html, string urlBase)
    {
        Hide();
        m_url = urlBase;
        foreach (var block in HtmlPage.Read(html))
            Show(block);
        m_page.VerticalPosition = 1;
    }

    /// <summary>Loads a page; only from the web, never from this machine's files.</summary>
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
        // So keys and pads can read on.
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
