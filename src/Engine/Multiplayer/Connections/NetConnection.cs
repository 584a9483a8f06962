namespace Ironvale.Engine.Multiplayer;

/// <summary>
/// One end of the way between a server and a client. What is sent travels at the end of the frame, in the order of the
/// calls, whatever the channel.
/// </summary>
public sealed partial class NetConnection
{
    /// <summary>The address of a host's own client.</summary>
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

    /// <summary>Unique on the server. A host's own client has <see cref="NetServer.HostId"/>.</summary>
    public int Id { get; }

    public string Address { get; internal set; }

    /// <summary>True on the client's end, false on the server's.</summary>
    public bool IsToServer { get; }

    /// <summary>Whether both ends are in this process: a host's own client.</summary>
    public bool IsLocal => transport is null;

    public bool IsConnected { get; private set; }

    /// <summary>Whether the client's scene stands, so that it gets to see the objects.</summary>
    public bool IsReady { get; internal set; }

    /// <summary>On the server: the client's scene stands, but perhaps it doesn't take part yet.</summary>
    internal bool WantsToSee { get; set; }

    /// <summary>Why the connection ended; <see cref="NetError.None"/> as long as it stands.</summary>
    public NetError LastError { get; private set; }

    /// <summary>Measured milliseconds there and back.</summary>
    public int RoundTripTime => transport?.RoundTripTime(Link) ?? 0;

    /// <summary>So many seconds old is what arrives from the other side.</summary>
    public float SecondsAway => RoundTripTime / 2000f;

    /// <summary>Real time at which it was connected.</summary>
    public double OpenedAt { get; private set; }

    internal int Link { get; }

    /// <summary>
    /// On a client: handles a message from the server. The server has <see cref="NetServer.Handle(short, MessageHandler)"/>.
    /// </summary>
    public void Handle(short id, MessageHandler handler)
    {
        if (!IsToServer)
            throw new InvalidOperationException("The server hears all clients alike: use NetServer.Handle.");
        handlers.Set(id, handler);
    }

    /// <summary>Ends the connection. Both sides are told in a later frame.</summary>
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
        // A connected machine that can't be reached any more has not said goodbye either.
        LastError = IsConnected && error == NetError.NoAnswer ? NetError.TimedOut : error;
        IsConnected = IsReady = false;
    }
}
