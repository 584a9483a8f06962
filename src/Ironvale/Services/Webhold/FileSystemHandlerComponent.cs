using System.Net;

namespace Ironvale.Services.Webhold;

/// <summary>Serves the files of one folder beside the program. Addresses that lead out of the folder are refused.</summary>
public sealed partial class FileSystemHandlerComponent : Component, IWebResource
{
    private string m_hostPath = "";

    /// <summary>The beginning of the addresses under which the files are served.</summary>
    public string HTTPPath { get; set; } = "/";

    public string dataPath { get; set; } = "/StreamingAssets/HTML/";

    /// <summary>Whether the address of a folder shows a list of its files.</summary>
    public bool ListDirectory { get; set; }

    public void HandleRequest(HttpRequest request, HttpResponse response)
    {
        var path = Uri.UnescapeDataString(request.Url.AbsolutePath);
        var file = Path.GetFullPath(m_hostPath + path[HTTPPath.Length..]);
        var isInside = file.StartsWith(m_hostPath, StringComparison.Ordinal) || file + Path.DirectorySeparatorChar == m_hostPath;
        if (isInside && ListDirectory && Directory.Exists(file))
            List(request, response, file);
        else if (isInside && File.Exists(file))
            Serve(request, response, file);
        else
        {
            response.StatusCode = 404;
            response.StatusDescription = "Resource not found.";
            response.Write($"Resource '{path}' not found.");
        }
    }

    protected override void OnFirstFrame()
    {
        m_hostPath = Path.GetFullPath(AppContext.BaseDirectory + dataPath);
        Object.Require<EmbeddedWebServerComponent>().AddDirectory(HTTPPath, this);
    }

    private static void List(HttpRequest request, HttpResponse response, string folder)
    {
        var address = WebUtility.HtmlEncode(request.RawUrl);
        response.Headers.Set("Content-Type", "text/html");
        response.Write($"<h1>Directory: {address}</h1>");
        foreach (var file in Directory.GetFiles(folder).Select(static file => WebUtility.HtmlEncode(Path.GetFileName(file))))
            response.Write($"<a href=\"{address}/{file}\">{file}</a><br>");
    }
}
