namespace Ironvale.Services.Webhold;

/// <summary>Serves a page with an upload form. Uploaded files are ignored.</summary>
public sealed class FileUpload : Component, IWebResource
{
    public string path { get; set; } = "/upload";

    public string html { get; set; } = "";

    public void HandleRequest(HttpRequest request, HttpResponse response)
    {
        response.StatusDescription = "OK.";
        response.Write(html);
    }

    protected override void OnFirstFrame() => Object.Require<EmbeddedWebServerComponent>().AddResource(path, this);
}
