using System.Net.Http.Headers;

namespace Ironvale.Engine.Platform;

/// <summary>
/// An HTTP GET request. It completes on the main thread, in a later frame. A routine can yield it to wait for the end.
/// </summary>
public sealed class Download : Wait
{
    private static readonly HttpClient Client = new()
    {
        Timeout = TimeSpan.FromSeconds(30),
        MaxResponseContentBufferSize = 8 << 20,
    };
    private readonly CancellationTokenSource cancellation = new();
    private readonly Action<Download>? done;

    private Download(Uri address, Action<Download>? done)
    {
        Address = address;
        this.done = done;
    }

    public Uri Address { get; }

    public bool IsDone { get; private set; }

    /// <summary>The status code of the response, or 0 if there was none.</summary>
    public int Status { get; private set; }

    /// <summary>Whether the status code is one of 200 to 299.</summary>
    public bool Succeeded => Status is >= 200 and < 300;

    /// <summary>Why the request failed; empty if it succeeded.</summary>
    public string Error { get; private set; } = "";

    public string Text { get; private set; } = "";

    public string ETag { get; private set; } = "";

    public DateTimeOffset? LastModified { get; private set; }

    /// <param name="address">An http or https address.</param>
    /// <param name="done">Called once on the main thread, whether or not the request succeeded.</param>
    /// <param name="headers">Request headers, such as "If-None-Match".</param>
    public static Download Start(
        string address, Action<Download>? done = null, params ReadOnlySpan<(string Name, string Value)> headers)
    {
        var download = new Download(new Uri(address), done);
        var message = new HttpRequestMessage(HttpMethod.Get, download.Address);
        foreach (var (name, value) in headers)
            message.Headers.TryAddWithoutValidation(name, value);
        _ = Task.Run(() => download.Run(message));
        return download;
    }

    /// <summary>Cancels the request. It never completes, and its callback isn't called.</summary>
    public void Cancel() => cancellation.Cancel();

    internal override bool IsOver(in WaitStart since) => IsDone;

    private async Task Run(HttpRequestMessage message)
    {
        var status = 0;
        var text = "";
        var error = "";
        HttpResponseHeaders? headers = null;
        DateTimeOffset? modified = null;
        try
        {
            using var answer = await Client.SendAsync(message, cancellation.Token).ConfigureAwait(false);
            text = await answer.Content.ReadAsStringAsync(cancellation.Token).ConfigureAwait(false);
            status = (int)answer.StatusCode;
            headers = answer.Headers;
            modified = answer.Content.Headers.LastModified;
            error = answer.IsSuccessStatusCode ? "" : $"{Address} answered {status} {answer.ReasonPhrase}";
        }
        catch (Exception e) when (e is HttpRequestException or OperationCanceledException or IOException
            or InvalidOperationException or NotSupportedException)
        {
            error = $"{Address} can't be read: {e.Message}";
        }
        GameLoop.Post(() =>
        {
            if (cancellation.IsCancellationRequested)
                return;
            Status = status;
            Text = text;
            Error = error;
            LastModified = modified;
            ETag = headers?.ETag?.ToString() ?? "";
            IsDone = true;
            done?.Invoke(this);
        });
    }
}
