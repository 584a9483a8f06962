using Ironvale.MasterServer.Core.Servers;
using Ironvale.Online.Spawning;
using Ironvale.Services.Webhold;

namespace Ironvale.Content.Scenes;

/// <summary>The master server with its modules.</summary>
public sealed class MasterScene : Scene
{
    /// <summary>
    /// The environment variable with the key that spawners show to the master. Without it, only this machine's own processes
    /// may run game servers; behind a proxy everybody looks like one, so a public master needs a key.
    /// </summary>
    public const string ServerKeyVariable = "IRONVALE_SERVER_KEY";

    protected override IEnumerable<float> Build()
    {
        var key = Environment.GetEnvironmentVariable(ServerKeyVariable);
        if (string.IsNullOrEmpty(key))
            Log.Info(
                "Only this machine's own processes may run games. To let others do so, give them and this master "
                    + $"the same {ServerKeyVariable}.");
        var master = new SceneObject("Master").Add<MasterServerBehaviour>(server =>
        {
            server.TrustsLocalPeers = string.IsNullOrEmpty(key);
            if (!server.TrustsLocalPeers)
                server.Permissions.Add(new ServerBehaviour.PermissionEntry(key!, MasterModules.ServerLevel));
        });
        MasterModules.Add(master.Object, new CustomSpawnersModule());
        AddWebServer();
        yield return 1;
    }

    private static void AddWebServer()
    {
        var page = Path.Combine(AppContext.BaseDirectory, "StreamingAssets", "upload.html");
        var web = new SceneObject("WebServer");
        web.Add(new EmbeddedWebServerComponent { startOnAwake = false });
        web.Add(new FileSystemHandlerComponent());
        web.Add(new FileUpload { html = File.ReadAllText(page) });
        // It starts the server, so it comes last.
        web.Add(new StatusSeverHandler());
    }
}
