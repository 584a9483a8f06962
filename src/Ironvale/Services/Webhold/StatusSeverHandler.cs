using System.Text;
using System.Text.Json;
using Ironvale.MasterServer.Core.Servers;
using Ironvale.Online.Regions;

namespace Ironvale.Services.Webhold;

/// <summary>Serves the state of a master server as JSON: its spawners, which start match servers, and their games.</summary>
public sealed class StatusSeverHandler : Component, IWebResource
{
    private static readonly JsonSerializerOptions k_Fields = new() { IncludeFields = true };

    public string HTTPPath { get; set; } = "/status";

    public void HandleRequest(HttpRequest request, HttpResponse response)
    {
        // The lists may only be read on the main thread.
        var info = KvQueueRunner.RunFuncOnGameThread(static () =>
            MasterServerBehaviour.instance!.GetModule<RegionsServerInfoModule>()!.GetServerInfo());
        var json = JsonSerializer.Serialize(info, k_Fields);
        response.Headers.Set("Content-Type", "application/json");
        response.Headers.Set("Content-Length", Encoding.UTF8.GetByteCount(json));
        response.Headers.Set("cache-control", "no-cache, no-store");
        response.Headers.Set("pragma", "no-cache");
        response.Write(json);
    }

    protected override void OnFirstFrame()
    {
        if (!KvSystemInfo.IsMaster())
            return;
        var server = Object.Require<EmbeddedWebServerComponent>();
        server.AddResource(HTTPPath, this);
        server.startServer();
    }
}
