using System.Net;
using System.Net.WebSockets;
using System.Security.Cryptography;
using System.Text;

namespace Ironvale.Engine.Websockets;

/// <summary>The HTTP request with which a client opens a websocket.</summary>
public sealed record UpgradeRequest(string Path, string Key, string[] SubProtocols)
{
    private const int LongestHead = 8192;

    // A constant of the websocket protocol. The response that accepts a request has a hash of the client's key and this text.
    private const string KeySuffix = "258EAFA5-E914-47DA-95CA-C5AB0DC85B11";

    /// <summary>
    /// The address of the client, as told by the proxy that has passed the request on. Any client can write such a line, so it is
    /// believed only if the request comes from a known proxy. Null if there is none.
    /// </summary>
    public IPAddress? ForwardedFor { get; init; }

    /// <summary>The response of a server that is full.</summary>
    public static ReadOnlyMemory<byte> Refusal { get; } =
        "HTTP/1.1 503 Service Unavailable\r\nContent-Length: 0\r\nConnection: close\r\n\r\n"u8.ToArray();

    /// <summary>Reads a request. Returns null if the client sends anything else.</summary>
    public static async Task<UpgradeRequest?> Read(Stream stream, CancellationToken cancellation)
    {
        var head = new byte[LongestHead];
        for (var count = 0; count < head.Length;)
        {
            var read = await stream.ReadAsync(head.AsMemory(count), cancellation);
            if (read == 0)
                return null;
            count += read;
            // The client must not send anything more before the response.
            if (head.AsSpan(0, count).IndexOf("\r\n\r\n"u8) is var end and >= 0)
                return end + 4 == count ? Parse(Encoding.ASCII.GetString(head, 0, count)) : null;
        }
        return null;
    }

    /// <summary>Accepts the request. The stream then carries the returned websocket.</summary>
    /// <param name="stream">The stream from which the request was read.</param>
    /// <param name="keepAliveInterval">The time without data after which a ping is sent.</param>
    /// <param name="keepAliveTimeout">The time within which a ping must be answered.</param>
    /// <param name="subProtocol">The chosen one of <see cref="SubProtocols"/>, or null.</param>
    public async Task<WebSocket> Accept(
        Stream stream, TimeSpan keepAliveInterval, TimeSpan keepAliveTimeout, string? subProtocol = null)
    {
        await stream.WriteAsync(Acceptance(subProtocol));
        return WebSocket.CreateFromStream(stream, new WebSocketCreationOptions
        {
            IsServer = true,
            KeepAliveInterval = keepAliveInterval,
            KeepAliveTimeout = keepAliveTimeout,
        });
    }

    private byte[] Acceptance(string? subProtocol)
    {
        var proof = Convert.ToBase64String(SHA1.HashData(Encoding.ASCII.GetBytes(Key + KeySuffix)));
        var chosen = subProtocol is null ? "" : $"Sec-WebSocket-Protocol: {subProtocol}\r\n";
        return Encoding.ASCII.GetBytes(
            $"HTTP/1.1 101 Switching Protocols\r\nUpgrade: websocket\r\nConnection: Upgrade\r\n"
                + $"Sec-WebSocket-Accept: {proof}\r\n{chosen}\r\n");
    }

    private static UpgradeRequest? Parse(string head)
    {
        var lines = head.Split("\r\n", StringSplitOptions.RemoveEmptyEntries);
        if (lines.FirstOrDefault()?.Split(' ') is not ["GET", var target, "HTTP/1.1"])
            return null;
        var fields = new Dictionary<string, string>(StringComparer.OrdinalIgnoreCase);
        foreach (var line in lines[1..])
        {
            var colon = line.IndexOf(':');
            if (colon > 0)
                fields[line[..colon].Trim()] = line[(colon + 1)..].Trim();
        }
        if (!"websocket".Equals(fields.GetValueOrDefault("Upgrade"), StringComparison.OrdinalIgnoreCase)
            || !fields.TryGetValue("Sec-WebSocket-Key", out var key))
            return null;
        var subProtocols = fields.GetValueOrDefault("Sec-WebSocket-Protocol", "").Split(',', StringSplitOptions.TrimEntries);
        // Each proxy adds the address from which it got the request, so only the last one is not the client's own claim.
        var forwarded = fields.GetValueOrDefault("X-Forwarded-For", "").Split(',')[^1].Trim();
        return new UpgradeRequest(target.Split('?')[0], key, subProtocols)
        {
            ForwardedFor = IPEndPoint.TryParse(forwarded, out var client) ? client.Address : null,
        };
    }
}
