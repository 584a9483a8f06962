using System.Net;
using AngleSharp;
using AngleSharp.Io;

namespace Ironvale.Engine.Web;

/// <summary>
/// Loads a page, its scripts and its pictures from the web. Of the files of this device, a page of the web gets none, and one that
/// lies there itself gets the script and the picture with its own name.
/// </summary>
internal sealed class PageResources(Uri page) : BaseRequester
{
    private const int MostRequests = 60;

    private static readonly HttpClient Client = new()
    {
        Timeout = TimeSpan.FromSeconds(15),
        MaxResponseContentBufferSize = 8 << 20,
        DefaultRequestHeaders = { { "User-Agent", PageNavigator.Agent } },
    };

    private int requests;

    public override bool SupportsProtocol(string protocol) => protocol is "http" or "https" or "file";

    /// <summary>Reads a resource, and waits for it. Throws if the page may not have it or it can't be read.</summary>
    public PageResource Read(Uri address)
    {
        if (Interlocked.Increment(ref requests) > MostRequests)
            throw new IOException($"{page} asks for too much.");
        if (address.Scheme is "http" or "https")
            return Fetch(address).GetAwaiter().GetResult();
        var isOwn = page.IsFile && address.IsFile
            && Path.ChangeExtension(address.LocalPath, null) == Path.ChangeExtension(page.LocalPath, null)
            && Path.GetExtension(address.LocalPath) is ".html" or ".js" or ".jpg";
        return isOwn
            ? new PageResource(address, File.ReadAllBytes(address.LocalPath), "text/html; charset=utf-8")
            : throw new IOException($"{page} may not read {address}.");
    }

    private static async Task<PageResource> Fetch(Uri address)
    {
        using var answer = await Client.GetAsync(address).ConfigureAwait(false);
        answer.EnsureSuccessStatusCode();
        return new PageResource(
            answer.RequestMessage?.RequestUri ?? address,
            await answer.Content.ReadAsByteArrayAsync().ConfigureAwait(false),
            answer.Content.Headers.ContentType?.ToString() ?? "text/html");
    }

    // The page waits for its scripts, so they are read on its thread.
    protected override Task<IResponse?> PerformRequestAsync(Request request, CancellationToken cancel)
    {
        try
        {
            return Task.FromResult<IResponse?>(new DefaultResponse
            {
                Address = request.Address,
                StatusCode = HttpStatusCode.OK,
                Content = new MemoryStream(Read(new Uri(request.Address.Href)).Content),
            });
        }
        catch (Exception e) when (e is HttpRequestException or OperationCanceledException or IOException or UriFormatException
            or UnauthorizedAccessException)
        {
            Log.Warning($"A web page lacks a part: {e.Message}");
            return Task.FromResult<IResponse?>(null);
        }
    }
}

/// <param name="Address">Where it was found, which may be another address than the one that was asked for.</param>
/// <param name="Content">Its bytes.</param>
/// <param name="Type">Its content type, such as "text/html".</param>
internal readonly record struct PageResource(Uri Address, byte[] Content, string Type);
