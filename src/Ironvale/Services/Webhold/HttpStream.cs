using System.Net.Sockets;

namespace Ironvale.Services.Webhold;

/// <summary>The connection of one request. The first write sends the response's headers before the content.</summary>
public sealed class HttpStream(Socket socket) : NetworkStream(socket, ownsSocket: true)
{
    /// <summary>Set once the request has been read.</summary>
    public HttpResponse? Response { get; set; }

    public override void Write(byte[] buffer, int offset, int count)
    {
        Response?.WriteHeadersIfNeeded();
        base.Write(buffer, offset, count);
    }

    internal void WriteHead(byte[] head) => base.Write(head, 0, head.Length);
}
