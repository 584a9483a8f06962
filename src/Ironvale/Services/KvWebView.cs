namespace Ironvale.Services;

/// <summary>The place of what draws pages of the web. So far every page ends in an error.</summary>
public sealed class KvWebView : Component
{
    /// <summary>Hears why a page can't be shown.</summary>
    public event Action<string>? onError;

    public void loadString(string html, string urlBase) => onError?.Invoke("There is nothing to show pages with.");

    public void loadURL(string url) => onError?.Invoke("There is nothing to show pages with.");

    public void Hide() { }
}
