using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Pooling;
using Ironvale.Net;

namespace Ironvale.Tests.Match;

/// <summary>
/// A match without maps, rules and menus, for tests of one part of the game. Its methods run on the devices of the match, which
/// are simulated in one test.
/// </summary>
/// <param name="place">Places what this part needs on each device, and registers its templates.</param>
/// <param name="welcome">Gives a client that has joined what its player needs, on the server.</param>
internal sealed class SmallMatch(Action place, Action<NetConnection>? welcome = null)
{
    public void Serve(bool withClient = false)
    {
        var session = SetUp();
        Assert.True(withClient ? session.StartHost() : session.StartServer());
    }

    public void Join() => SetUp().StartClient();

    /// <summary>Leaves the match and comes back. The objects in this device's pools stay there.</summary>
    public static void JoinAgain()
    {
        var session = Scenes.FindFirst<Session>()!;
        session.StopClient();
        session.StartClient();
    }

    /// <summary>
    /// Spawns an object on the server. The owner is the index of a client in the order of joining; null for the server itself.
    /// </summary>
    public static SceneObject Spawn(
        Template template, Vector3 at = default, int? owner = null, Action<SceneObject>? prepare = null)
    {
        var made = Pool.Require(Util.k_Pool).Take(template, at, prepare: prepare);
        NetServer.Spawn(made, owner is { } number ? NetServer.Connections[number] : null);
        return made;
    }

    /// <summary>Sends any message as a client.</summary>
    public static void Send(int id, string body, int channel = 0)
    {
        var message = NetWriter.Message((short)id);
        message.WriteRaw(Convert.FromHexString(body.Replace(" ", "")));
        NetClient.Connection!.Send(message, channel);
    }

    private Session SetUp()
    {
        GameLayers.Define();
        GameLayers.LetShotsPass();
        KvQueueRunner.Initialize();
        new SceneObject(Util.k_Pool).Add<Pool>();
        new SceneObject(DecalPool.k_Pool).Add<Pool>();
        place();
        return new SceneObject("session").Add(new Session { Welcome = welcome });
    }

    private sealed class Session : NetSession
    {
        public Action<NetConnection>? Welcome { get; init; }

        protected override void OnServerStarted() => RegisterMsg.RegisterServeMsg();

        protected override void OnServerReady(NetConnection connection) => Welcome?.Invoke(connection);

        protected override void OnClientConnected(NetConnection connection)
        {
            RegisterMsg.RegisterClientMsg(connection);
            base.OnClientConnected(connection);
        }
    }
}
