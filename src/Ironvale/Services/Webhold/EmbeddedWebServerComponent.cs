using System.Net.Sockets;

namespace Ironvale.Services.Webhold;

/// <summary>Runs a web server inside the program. Components on the same object register the pages that it serves.</summary>
public sealed class EmbeddedWebServerComponent : Component
{
    // Both tables are complete before the server starts, so that its threads can read them without a lock.
    private readonly Dictionary<string, IWebResource> m_resources = [];
    private readonly OrderedDictionary<string, IWebResource> m_directories = [];

    public bool startOnAwake { get; set; } = true;

    public int port { get; set; } = 8079;

    public bool logRequests { get; set; } = true;

    public WebServer? server { get; private set; }

    /// <summary>Serves a single address.</summary>
    public void AddResource(string path, IWebResource resource) => m_resources[path] = resource;

    /// <summary>Serves all addresses that begin with the path.</summary>
    public void AddDirectory(string path, IWebResource resource) => m_directories[path] = resource;

    public void startServer()
    {
        server ??= new WebServer { port = port, logRequests = logRequests };
        if (server.isStarted)
            return;
        server.HandleRequest -= Route;
        server.HandleRequest += Route;
        try
        {
            server.Start();
        }
        catch (SocketException e)
        {
            Log.Error($"The web server can't start at port {port}: {e.Message}. The rest of the program goes on.");
        }
    }

    protected override void OnFirstFrame()
    {
        // Starts one frame later, when the components on this object have registered their pages.
        if (startOnAwake)
            StartRoutine(CoroutineUtil.CoExecuteAction(null as Wait, startServer));
    }

    protected override void OnQuit() => server?.Stop();

    protected override void OnDestroyed() => server?.Stop();

    private void Route(HttpRequest request, HttpResponse response)
    {
        var path = Uri.UnescapeDataString(request.Url.AbsolutePath);
        if (!m_resources.TryGetValue(path, out var resource))
            resource = m_directories.FirstOrDefault(directory => path.StartsWith(directory.Key, StringComparison.Ordinal)).Value;
        if (resource is not null)
        {
            resource.HandleRequest(request, response);
            return;
        }
        response.StatusCode = 404;
        response.StatusDescription = "NOT FOUND";
        response.Write($"{path} not found.");
    }
}
