using AngleSharp.Browser;
using AngleSharp.Dom;
using AngleSharp.Io;

namespace Ironvale.Engine.Web;

/// <summary>Tells where a page's links and scripts lead, instead of opening that inside the page.</summary>
internal sealed class PageLinks(Action<string> follow) : INavigationHandler
{
    public bool SupportsProtocol(string protocol) => protocol != "javascript";

    public Task<IDocument> NavigateAsync(DocumentRequest request, CancellationToken token)
    {
        follow(request.Target.Href);
        return Task.FromResult<IDocument>(null!);
    }
}
