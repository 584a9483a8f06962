/*
 * Text collects in Output's buffer, while OutputStream writes straight to the connection. The
 * first bytes to reach HttpStream trigger WriteHeadersIfNeeded, so status and headers count only
 * until then. WebServer flushes afterwards and sends the head itself if there was no content.
 */
using System.Text;

namespace Ironvale.Services.Webhold;

/// <summary>The response to an HTTP request. The connection is closed after it.</summary>
public sealed class HttpResponse
{
    private readonly HttpStream m_stream;

    public HttpResponse(HttpStream stream)
    {
        m_stream = stream;
        // A byte order mark would add three bytes that a Content-Length counted from the text
        // lacks.
        Output = new StreamWriter(stream, new UTF8Encoding(encoderShouldEmitUTF8Identifier: false));
    }

    public int StatusCode { get; set; } = 200;

    public string StatusDescription { get; set; } = "OK";

    public Headers Headers { get; } = new();

    public bool HeadersWritten { get; private set; }

    /// <summary>For binary content. Use <see cref="Output"/> for text.</summary>
    public Stream OutputStream => m_stream;

    public StreamWriter Output { get; }

    public void Write(string text) => Output.Write(text);

    public void Flush() => Output.Flush();

    public void WriteHeadersIfNeeded()
    {
        if (!HeadersWritten)
            WriteHeaders();
    }

    public void WriteHeaders()
    {
        // WriteHead bypasses HttpStream.Write, so sending the head doesn't trigger itself again.
        HeadersWritten = true;
        if (Headers["Connection"] is null)
            Headers.Add("Connection", "Close");
        m_stream.WriteHead(Encoding.ASCII.GetBytes($"HTTP/1.1 {StatusCode} {StatusDescription}\r\n{Headers}\r\n"));
    }
}
