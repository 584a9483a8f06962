using System.Net;
using System.Net.Sockets;
using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Core.Logging;

namespace Ironvale.Services.Webhold;

/// <summary>
/// A small web server. It answers one request per connection, each on a thread of its own, so that slow clients take none from
/// the rest of the program. When there are too many, the one who has been there longest must go: an honest one takes moments.
/// </summary>
public sealed class WebServer : IDisposable
{
    private const int k_MostVisitors = 64;

    // Milliseconds that a client may take to send or accept the next piece of data.
    private const int k_Patience = 5000;

    private static readonly Logger Logger = Svm.Create.Logger(nameof(WebServer), LogLevel.Info);

    // The open connections, the oldest first.
    private readonly List<Socket> m_visitors = [];
    private volatile TcpListener? m_listener;

    /// <summary>Raised for each request, on a worker thread. Any thread may add or remove a listener.</summary>
    public event Action<HttpRequest, HttpResponse>? HandleRequest;

    /// <summary>The server's port. If it is 0, the server chooses a free one and sets it here when it starts.</summary>
    public int port { get; set; } = 8079;

    public bool logRequests { get; set; } = true;

    public bool isStarted => m_listener is not null;

    /// <summary>Starts the server. Throws a <see cref="SocketException"/> if the port is in use.</summary>
    public void Start()
    {
        var listener = new TcpListener(IPAddress.Any, port);
        listener.Start();
        port = ((IPEndPoint)listener.LocalEndpoint).Port;
        m_listener = listener;
        _ = Task.Run(() => Accept(listener));
    }

    public void Stop()
    {
        m_listener?.Stop();
        m_listener = null;
    }

    public void Dispose() => Stop();

    private async Task Accept(TcpListener listener)
    {
        while (m_listener == listener)
        {
            try
            {
                var visitor = await listener.AcceptSocketAsync();
                MakeRoomFor(visitor);
                new Thread(() => Serve(visitor)) { IsBackground = true, Name = nameof(WebServer) }.Start();
            }
            catch (Exception e) when (e is SocketException or ObjectDisposedException or InvalidOperationException)
            {
                // The server was stopped, or the system has no free sockets at the moment.
                await Task.Delay(k_Patience / 10);
            }
        }
    }

    private void MakeRoomFor(Socket visitor)
    {
        lock (m_visitors)
        {
            m_visitors.Add(visitor);
            if (m_visitors.Count <= k_MostVisitors)
                return;
            m_visitors[0].Dispose();
            m_visitors.RemoveAt(0);
        }
    }

    private void Serve(Socket visitor)
    {
        try
        {
            visitor.ReceiveTimeout = visitor.SendTimeout = k_Patience;
            using var stream = new HttpStream(visitor);
            if (ReadFrom(stream, visitor) is { } request)
                Answer(request, stream);
        }
        catch (Exception e)
        {
            // Clients that send a malformed request or disconnect get no answer.
            Logger.Debug($"WebServer: {e.Message}");
        }
        finally
        {
            visitor.Dispose();
            lock (m_visitors)
                m_visitors.Remove(visitor);
        }
    }

    // The time limit covers the whole request, so a client can't hold a connection by sending it byte by byte.
    private HttpRequest? ReadFrom(HttpStream stream, Socket visitor)
    {
        using var patience = new Timer(_ => visitor.Dispose(), null, 2 * k_Patience, Timeout.Infinite);
        return new RequestReader(stream).Read(port);
    }

    private void Answer(HttpRequest request, HttpStream stream)
    {
        var response = new HttpResponse(stream);
        stream.Response = response;
        try
        {
            HandleRequest?.Invoke(request, response);
        }
        catch (Exception e) when (!response.HeadersWritten)
        {
            response.StatusCode = 500;
            response.StatusDescription = "Internal Server Error";
            response.Write(e.Message);
        }
        response.Flush();
        response.WriteHeadersIfNeeded();
        if (logRequests)
            Logger.Info($"WebServer:{response.StatusCode} {request.RawUrl}");
    }
}
