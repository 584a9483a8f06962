using System.Globalization;
using System.Net;
using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Core.Servers;
using Ironvale.Online.Names;
using Ironvale.Online.Spawning;
using Ironvale.Players;
using Ironvale.Players.Meetings;
using Ironvale.Profile;
using Ironvale.Services.Webhold;

namespace Ironvale.Content.Scenes;

/// <summary>
/// The scene of a master server, the central program to which players and game servers connect. It brings players into matches.
/// </summary>
public sealed class MasterScene : Scene
{
    /// <summary>
    /// The environment variable with the key that spawners, the programs that start game servers, must show to the master server.
    /// Without a key, only processes on the same machine may run game servers. Behind a proxy, all connections seem to come from
    /// the same machine, so a master server behind a proxy needs a key.
    /// </summary>
    public const string ServerKeyVariable = "IRONVALE_SERVER_KEY";

    /// <summary>
    /// The environment variable with the number of games that players from one address may have at the same time; 0 for no limit. In
    /// schools, cafés and mobile networks, many players share one address.
    /// </summary>
    public const string AddressLimitVariable = "IRONVALE_GAMES_PER_ADDRESS";

    /// <summary>
    /// The environment variable with the addresses, separated by commas, of the proxies before the master server. Without it, all
    /// players behind a proxy seem to have the proxy's address, and together may do only as much as one.
    /// </summary>
    public const string ProxyVariable = "IRONVALE_PROXY";

    protected override IEnumerable<float> Build()
    {
        ReadProxies(Environment.GetEnvironmentVariable(ProxyVariable) ?? "");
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
        var spawners = new CustomSpawnersModule();
        if (Environment.GetEnvironmentVariable(AddressLimitVariable) is { Length: > 0 } limit)
            spawners.MostOfOneAddress = ReadLimit(limit, spawners.MostOfOneAddress);
        MasterModules.Add(master.Object, spawners);
        new SceneObject(nameof(PlayersModule), master.Object).Add(new PlayersModule { Boards = Leaderboards.All });
        new SceneObject(nameof(MeetingsModule), master.Object).Add<MeetingsModule>();
        new SceneObject(nameof(NamesModule), master.Object).Add<NamesModule>();
        AddWebServer();
        yield return 1;
    }

    private static int ReadLimit(string text, int usual)
    {
        if (int.TryParse(text, CultureInfo.InvariantCulture, out var limit) && limit >= 0)
            return limit;
        GameLoop.Quit($"{AddressLimitVariable} needs a whole number from 0 up, not \"{text}\".", 1);
        return usual;
    }

    private static void ReadProxies(string addresses)
    {
        const StringSplitOptions clean = StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries;
        foreach (var text in addresses.Split(',', clean))
        {
            if (IPAddress.TryParse(text, out var proxy))
                Svm.Advanced.Proxies.Add(proxy);
            else
                GameLoop.Quit($"{ProxyVariable} needs the IP addresses of proxies, not \"{text}\".", 1);
        }
    }

    private static void AddWebServer()
    {
        var page = Path.Combine(AppContext.BaseDirectory, "StreamingAssets", "upload.html");
        var web = new SceneObject("WebServer");
        web.Add(new EmbeddedWebServerComponent { startOnAwake = false });
        web.Add(new FileSystemHandlerComponent());
        web.Add(new FileUpload { html = File.ReadAllText(page) });
        // This handler starts the web server, so it is added last.
        web.Add(new StatusSeverHandler());
    }
}
