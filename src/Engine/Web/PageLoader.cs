using AngleSharp;
using AngleSharp.Dom;
using AngleSharp.Html.Dom;
using AngleSharp.Io;

namespace Ironvale.Engine.Web;

/// <summary>Loads the scripts and style sheets of a page, and nothing else. Pictures are loaded when they are shown.</summary>
internal sealed class PageLoader(IBrowsingContext context) : DefaultResourceLoader(context)
{
    protected override IDownload DownloadAsync(Request request, INode? originator)
    {
        // No requester knows this address, so the answer is empty.
        if (originator is not (IHtmlScriptElement or IHtmlLinkElement))
            request.Address = new Url("about:blank");
        return base.DownloadAsync(request, originator);
    }
}
