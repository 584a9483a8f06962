using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Pooling;

namespace Ironvale.Engine.Tests.Multiplayer;

/// <summary>
/// Starts, joins and changes a match. These methods run on the simulated device to which a test gives them. Each device has its
/// own copy of all static fields.
/// </summary>
internal static class Match
{
    private static Session session = new();

    static Match() => GameLoop.Resetting += static () => IsClosed = false;

    /// <summary>Whether this server doesn't admit clients for now.</summary>
    public static bool IsClosed { get; set; }

    /// <summary>The events that this device's session has reported.</summary>
    public static string News => string.Join(", ", session.News);

    public static void Serve(bool withClient = false, int port = 7777, int mostClients = 999, int portsToTry = 1)
    {
        SetUp(port);
        session.MaxConnections = mostClients;
        session.PortsToTry = portsToTry;
        if (withClient)
            session.StartHost();
        else
            session.StartServer();
    }

    public static void Join(int port = 7777)
    {
        SetUp(port);
        session.StartClient();
    }

    public static void JoinAgain() => session.StartClient();

    public static void Stop() => session.StopServer();

    public static void Leave() => session.StopClient();

    /// <summary>Asks the server for a player object with this driver.</summary>
    public static void Play(string driver) => NetClient.WantPlayer(0, new Text { Value = driver });

    public static uint Spawn(string driver, Vector3 at = default, float turned = 0)
    {
        var tank = Pool.Require("pool").Take(Tank.Template, at, Rotations.FromEuler(0, turned, 0));
        tank.Require<Tank>().Driver.Value = driver;
        NetServer.Spawn(tank);
        return tank.Require<NetObject>().NetId;
    }

    public static void Remove(string driver)
    {
        var tank = Tank.Require(driver).Object;
        NetServer.Remove(tank);
        Pool.Require("pool").GiveBack(tank);
    }

    private static void SetUp(int port)
    {
        new SceneObject("pool").Add<Pool>();
        session = new SceneObject("session").Add(new Session { Port = port });
        NetClient.HandleSpawns(
            Tank.Template.AssetId,
            (at, _) => Pool.Require("pool").Take(Tank.Template, at),
            tank => Pool.Require("pool").GiveBack(tank));
    }

    private sealed class Text : INetBody
    {
        public string Value { get; set; } = "";

        public void Write(NetWriter writer) => writer.Write(Value);

        public void Read(NetReader reader) => Value = reader.ReadText();
    }

    private sealed class Session : NetSession
    {
        public List<string> News { get; } = [];

        /// <summary>
        /// Keeps the server's objects on the client when the connection has timed out, because the client may come back.
        /// </summary>
        protected internal override void OnClientDisconnected(NetConnection connection)
        {
            News.Add($"lost server: {connection.LastError}");
            if (connection.LastError != NetError.TimedOut)
                base.OnClientDisconnected(connection);
        }

        protected internal override void OnServerDisconnected(NetConnection connection)
        {
            News.Add($"lost client {connection.Id}: {connection.LastError}");
            if (connection.LastError == NetError.TimedOut)
                connection.Players.ToList().ForEach(player => NetServer.SetOwner(player.Object.Object, null));
            base.OnServerDisconnected(connection);
        }

        protected internal override bool Admits(NetConnection connection) => !IsClosed;

        protected internal override void OnPlayerWanted(NetConnection connection, short playerId, NetReader? extra)
        {
            var tank = Tank.Template.Place();
            var driver = new Text();
            driver.Read(extra!);
            tank.Require<Tank>().Driver.Value = driver.Value;
            NetServer.SetPlayer(connection, playerId, tank);
        }

        protected internal override void OnClientError(NetConnection connection) => News.Add($"error: {connection.LastError}");

        protected internal override void OnClientCaughtUp() => News.Add("caught up");
    }
}
