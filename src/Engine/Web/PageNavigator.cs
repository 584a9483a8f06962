/*
 * Answers what page scripts ask about the browser: the names and versions are fixed, the network
 * state is looked up at each call, and registering handlers is accepted without effect.
 */
using AngleSharp.Browser.Dom;

namespace Ironvale.Engine.Web;

/// <summary>What scripts learn about this browser.</summary>
internal sealed class PageNavigator : INavigator
{
    /// <summary>
    /// PageResources sends the same text as its User-Agent header, so web servers and scripts are
    /// told the same.
    /// </summary>
    public const string Agent = "Mozilla/5.0 (compatible; Ironvale)";

    public string Name => "Netscape";

    public string Version => "5.0";

    public string Platform => "";

    public string UserAgent => Agent;

    public bool IsOnline => Device.HasNetwork;

    public void RegisterProtocolHandler(string scheme, string url, string title) { }

    public void RegisterContentHandler(string mimeType, string url, string title) { }

    public bool IsProtocolHandlerRegistered(string scheme, string url) => false;

    public bool IsContentHandlerRegistered(string mimeType, string url) => false;

    public void UnregisterProtocolHandler(string scheme, string url) { }

    public void UnregisterContentHandler(string mimeType, string url) { }

    public void WaitForStorageUpdates() { }
}
