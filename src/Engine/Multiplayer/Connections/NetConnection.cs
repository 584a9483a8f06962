namespace Ironvale.Engine.Multiplayer;

/// <summary>
/// One end of a connection between server and client. Messages are sent by the end of the frame. They arrive in the order in
/// which they were sent, even on different channels. Messages that are sent with <c>mayGetLost</c> are an exception.
/// </summary>
public sealed partial class NetConnection
{
    /// <summary>The address of a host's own client. A host is a server whose process also takes part in the game.</summary>
    public const string LocalAddress = "localServer";

    private readonly ITransport? transport;
    private readonly MessageHandlers handlers;

    internal NetConnection(
        int id, string address, bool isToServer, MessageHandlers handlers, ITransport? transport = null, int link = 0)
    {
        Id = id;
        Address = address;
        IsToServer = isToServer;
        this.handlers = handlers;
        this.transport = transport;
        Link = link;
    }

    /// <summary>
    /// The connection's number, unique on the server. A host's own client has <see cref="NetServer.HostId"/>.
    /// </summary>
    public int Id { get; }

    public string Address { get; internal set; }

    /// <summary>Whether this is the client's end.</summary>
    public bool IsToServer { get; }

    /// <summary>Whether both ends are in this process, as for a host's own client.</summary>
    public bool IsLocal => transport is null;

    public bool IsConnected { get; private set; }

    /// <summary>
    /// On the server: whether the client is sent the objects. On the client: whether it has told the server that its scene has
    /// been loaded.
    /// </summary>
    public bool IsReady { get; internal set; }

    /// <summary>
    /// On the server: whether the client's scene has been loaded. The game may not have admitted the client to the match yet.
    /// </summary>
    internal bool WantsToSee { get; set; }

    /// <summary>Why the connection has ended; <see cref="NetError.None"/> while it is open.</summary>
    public NetError LastError { get; private set; }

    /// <summary>The measured round-trip time, in milliseconds.</summary>
    public int RoundTripTime => transport?.RoundTripTime(Link) ?? 0;

    /// <summary>The time that a message takes from the other side, in seconds: half the round trip.</summary>
    public float SecondsAway => RoundTripTime / 2000f;

    /// <summary>The real time at which the connection was opened.</summary>
    public double OpenedAt { get; private set; }

    internal int Link { get; }

    /// <summary>
    /// On a client, sets the handler for a message from the server. On the server use <see cref="NetServer.Handle"/>.
    /// </summary>
    public void Handle(short id, NetTerms terms, MessageHandler handler)
    {
        if (!IsToServer)
            throw new InvalidOperationException("The server hears all clients alike: use NetServer.Handle.");
        handlers.Set(id, terms, handler);
    }

    /// <summary>Ends the connection. Both sides are notified in a later frame.</summary>
    public void Disconnect()
    {
        if (!IsConnected)
            return;
        if (transport is null)
            NetServer.EndLocalConnection();
        else
            transport.Disconnect(Link);
    }

    public override string ToString() => $"connection {Id} ({Address})";

    internal void Open(string address)
    {
        Address = address;
        IsConnected = true;
        OpenedAt = Clock.RealTime;
    }

    internal void Close(NetError error)
    {
        // The transport reports NoAnswer also when an open connection is interrupted.
        LastError = IsConnected && error == NetError.NoAnswer ? NetError.TimedOut : error;
        IsConnected = IsReady = false;
    }
}
