using System.Globalization;
using System.Text;

namespace Ironvale.Services.Webhold;

/// <summary>Reads an HTTP request from a connection. The length of the headers and of the body is limited.</summary>
internal sealed class RequestReader(HttpStream stream)
{
    private const int k_LongestHead = 16_384;
    private const int k_LongestBody = 1_048_576;

    private int m_headLeft = k_LongestHead;

    /// <summary>
    /// Reads the request, or returns null if its first line is malformed. Throws when the request is too long or otherwise
    /// malformed, and when the client is too slow or has disconnected.
    /// </summary>
    public HttpRequest? Read(int port)
    {
        if (ReadLine().Split(' ') is not [var method, var address, var protocol])
            return null;
        const string scheme = "http://";
        var isAbsolute = address.StartsWith(scheme, StringComparison.Ordinal);
        var raw = isAbsolute ? address[scheme.Length..] : address;
        if (!Uri.TryCreate(scheme + (isAbsolute ? raw : $"0.0.0.0:{port}{raw}"), UriKind.Absolute, out var url))
            return null;
        var request = new HttpRequest { HttpMethod = method, RawUrl = raw, protocol = protocol, Url = url };
        while (ReadLine() is { Length: > 0 } line)
            request.Headers.AddHeaderLine(line);
        if (request.Headers["Content-Length"] is { } length)
            request.body = ReadBody(int.Parse(length, CultureInfo.InvariantCulture));
        request.formData = MultiPartEntry.Parse(request);
        return request;
    }

    private string ReadLine()
    {
        var line = new List<byte>();
        while (true)
        {
            var next = stream.ReadByte();
            if (next < 0)
                throw new EndOfStreamException("The visitor has gone.");
            if (--m_headLeft < 0)
                throw new InvalidDataException("The head of the request is too long.");
            if (next == '\n')
                return Encoding.UTF8.GetString([.. line]).Trim();
            line.Add((byte)next);
        }
    }

    private string ReadBody(int length)
    {
        if (length is < 0 or > k_LongestBody)
            throw new InvalidDataException($"A body of {length} bytes isn't read.");
        var body = new byte[length];
        stream.ReadExactly(body);
        return Encoding.UTF8.GetString(body);
    }
}
