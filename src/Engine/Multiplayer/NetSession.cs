namespace Ironvale.Engine.Multiplayer;

/// <summary>
/// Starts and stops the server and client of this process, and is notified about their connections. A scene has one
/// session; games derive their own from it. Each callback's summary says what the base method does.
/// </summary>
public class NetSession : Component
{
    /// <summary>The address of the server to which clients connect.</summary>
    public string Address { get; set; } = "localhost";

    /// <summary>The port of the server. A server that listens on 0 gets any free port.</summary>
    public int Port { get; set; } = 7777;

    /// <summary>
    /// How many ports the server tries, beginning with <see cref="Port"/>, until it finds one that no other program uses.
    /// </summary>
    public int PortsToTry { get; set; } = 1;

    public int MaxConnections { get; set; } = 999;

    /// <summary>Whether other machines can join the server. A host that plays alone needs no port.</summary>
    public bool IsOpenToOthers { get; set; } = true;

    /// <summary>Whether a server or a client runs. This includes a client that has lost its connection.</summary>
    public static bool IsActive => NetServer.IsActive || NetClient.IsActive;

    /// <summary>Creates the transport for new connections. Tests replace it.</summary>
    public static Func<ITransport> MakeTransport { get; set; } = static () => new UdpTransport();

    /// <summary>Starts a server without a client. Returns false, and logs an error, if the port is in use.</summary>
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
    /// Starts connecting to <see cref="Address"/> and <see cref="Port"/>. A client that has lost its connection but wasn't
    /// stopped still has its objects: those that the server still has are updated, and the others are removed, except for those
    /// that the scene itself contains.
    /// </summary>
    public void StartClient() => NetClient.Connect(this);

    /// <summary>
    /// Stops the client and removes its objects. On a host, the server goes on and keeps all objects but those of the client's
    /// players.
    /// </summary>
    public void StopClient() => NetClient.Stop();

    /// <summary>
    /// Stops the server, and on a host first the client, as <see cref="StopClient"/> does. The remaining objects stay in the
    /// scene, but are no longer networked.
    /// </summary>
    public void StopServer()
    {
        if (NetServer.HasLocalClient)
            NetClient.Stop();
        NetServer.Stop();
    }

    /// <summary>
    /// Called when the server has started, before it starts the networked objects of the scene. The base method does nothing.
    /// </summary>
    protected internal virtual void OnServerStarted() { }

    /// <summary>
    /// Called on the server when a client has disconnected; <see cref="NetConnection.LastError"/> tells why. The base
    /// method destroys the objects of the client's players. The server then owns the client's other objects.
    /// </summary>
    protected internal virtual void OnServerDisconnected(NetConnection connection) => NetServer.DestroyPlayers(connection);

    /// <summary>
    /// Called on the server when a client has loaded its scene and may take part, right after all objects have been sent to it.
    /// The base method does nothing.
    /// </summary>
    protected internal virtual void OnServerReady(NetConnection connection) { }

    /// <summary>
    /// Called on the server to ask whether a client may take part, for instance because its player has been identified. Until
    /// this returns true, the client gets no objects, and of its messages only those are handled that anybody may send. The base
    /// method returns true.
    /// </summary>
    protected internal virtual bool Admits(NetConnection connection) => true;

    /// <summary>
    /// Called on the server when a client asks for an object for one of its players. The base method does nothing.
    /// </summary>
    /// <param name="connection">The client's connection.</param>
    /// <param name="playerId">The player's number on the client's device.</param>
    /// <param name="extra">What the client sent with the request, or null. It can be read only during the call.</param>
    protected internal virtual void OnPlayerWanted(NetConnection connection, short playerId, NetReader? extra) { }

    /// <summary>Called on a client when it is connected. The base method calls <see cref="NetClient.MakeReady"/>.</summary>
    protected internal virtual void OnClientConnected(NetConnection connection) => NetClient.MakeReady();

    /// <summary>
    /// Called on a client to ask whether the server may show one more object of a kind. So many that the client can hardly move
    /// them don't come from an honest server. The base method returns true.
    /// </summary>
    protected internal virtual bool HasRoomFor(Template template) => true;

    /// <summary>
    /// Called on a client when it has received and started all objects of the server. Not called on a host. The base method does
    /// nothing.
    /// </summary>
    protected internal virtual void OnClientCaughtUp() { }

    /// <summary>
    /// Called on a client when its connection has ended, but not when the client itself was stopped. The base method stops it.
    /// </summary>
    protected internal virtual void OnClientDisconnected(NetConnection connection) => NetClient.Stop();

    /// <summary>
    /// Called on a client when connecting has failed. The base method does nothing; the game may try again.
    /// </summary>
    protected internal virtual void OnClientError(NetConnection connection) { }

    /// <summary>Stops the server, so that its clients are told. Otherwise they would wait for it to come back.</summary>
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
