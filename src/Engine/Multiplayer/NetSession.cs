namespace Ironvale.Engine.Multiplayer;

/// <summary>
/// Starts and stops this process's part in a match and hears what happens to its connections. A scene has one;
/// games derive theirs from it. Each callback's own handling is what its summary says: call the base to keep it.
/// </summary>
public class NetSession : Component
{
    /// <summary>The server that clients look for.</summary>
    public string Address { get; set; } = "localhost";

    /// <summary>The port that clients look for and that a server listens on, 0 for any free one.</summary>
    public int Port { get; set; } = 7777;

    public int MaxConnections { get; set; } = 999;

    /// <summary>Whether other machines can reach this server. A host that plays alone needs no port.</summary>
    public bool IsOpenToOthers { get; set; } = true;

    /// <summary>Whether a server or a client runs; a client that has lost its server still does.</summary>
    public static bool IsActive => NetServer.IsActive || NetClient.IsActive;

    /// <summary>What carries the packets of the connections that begin from now on.</summary>
    public static Func<ITransport> MakeTransport { get; set; } = static () => new UdpTransport();

    /// <summary>Starts a server without a client. False, with a line in the log, if the port is taken.</summary>
    public bool StartServer()
    {
        NetClient.Stop();
        if (!NetServer.Start(this, withClient: false))
            return false;
        OnServerStarted();
        SceneObjects.StartOnServer();
        return true;
    }

    /// <summary>Starts a server and a client that share their objects.</summary>
    public bool StartHost()
    {
        NetClient.Stop();
        if (!NetServer.Start(this, withClient: true))
            return false;
        OnServerStarted();
        var connection = NetClient.ConnectLocally(this);
        SceneObjects.StartOnServer();
        OnClientConnected(connection);
        return true;
    }

    /// <summary>
    /// Begins to connect to <see cref="Address"/> and <see cref="Port"/>. After a lost connection the client keeps its objects,
    /// and those that the server still has are updated.
    /// </summary>
    public void StartClient() => NetClient.Connect(this);

    /// <summary>Ends the client and removes what it was shown. A host's server goes on.</summary>
    public void StopClient() => NetClient.Stop();

    /// <summary>Ends the server, and the client of a host with it. Its objects stay where they are, off the network.</summary>
    public void StopServer()
    {
        if (NetServer.HasLocalClient)
            NetClient.Stop();
        NetServer.Stop();
    }

    /// <summary>The server listens. Its scene objects start after this.</summary>
    protected internal virtual void OnServerStarted() { }

    /// <summary>
    /// On the server: a client has gone, which <see cref="NetConnection.LastError"/> explains. Destroys its players' objects;
    /// what else it owned goes back to the server.
    /// </summary>
    protected internal virtual void OnServerDisconnected(NetConnection connection) => NetServer.DestroyPlayers(connection);

    /// <summary>On the server: a client's scene stands, and it is being shown all objects. Does nothing.</summary>
    protected internal virtual void OnServerReady(NetConnection connection) { }

    /// <summary>
    /// On the server: whether a client takes part, for instance because it has shown a ticket. Until then it sees nothing, and of
    /// what it says only that is heard which <see cref="Accepts"/> lets through. Says yes.
    /// </summary>
    protected internal virtual bool Admits(NetConnection connection) => true;

    /// <summary>On the server: whether one of the game's messages may be handled. Asks whether its sender takes part.</summary>
    protected internal virtual bool Accepts(NetMessage message) => Admits(message.Connection);

    /// <summary>On the server: a client asks for an object for one of its players. Does nothing.</summary>
    /// <param name="connection">The client's.</param>
    /// <param name="playerId">The player's number on that device.</param>
    /// <param name="extra">What the client sent along; null for nothing. Valid during the call only.</param>
    protected internal virtual void OnPlayerWanted(NetConnection connection, short playerId, NetReader? extra) { }

    /// <summary>On a client: the server answers. Tells it that the scene stands, and so asks for the objects.</summary>
    protected internal virtual void OnClientConnected(NetConnection connection) => NetClient.MakeReady();

    /// <summary>On a client, but not a host: all objects that the server had have arrived and started.</summary>
    protected internal virtual void OnClientCaughtUp() { }

    /// <summary>On a client: the connection has ended. Stops the client.</summary>
    protected internal virtual void OnClientDisconnected(NetConnection connection) => NetClient.Stop();

    /// <summary>On a client: no connection came about. Does nothing; the game may try again.</summary>
    protected internal virtual void OnClientError(NetConnection connection) { }

    /// <summary>Without a goodbye its clients would wait for the server to come back.</summary>
    protected internal override void OnQuit()
    {
        if (NetServer.IsRunBy(this))
            StopServer();
    }

    protected internal override void OnDestroyed()
    {
        if (NetServer.IsRunBy(this))
            StopServer();
        if (NetClient.IsRunBy(this))
            StopClient();
    }
}
