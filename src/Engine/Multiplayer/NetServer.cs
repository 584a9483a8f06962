using System.Net;

namespace Ironvale.Engine.Multiplayer;

/// <summary>
/// The server of this process, if it runs one. A host is a server with a client in the same process. Both use the same
/// objects, so for this client nothing is spawned or updated, and remote calls to it run immediately.
/// </summary>
public static partial class NetServer
{
    /// <summary>The connection id of a host's own client.</summary>
    public const int HostId = 0;

    private static readonly MessageHandlers Handlers = new();
    private static readonly List<NetConnection> Open = [];
    private static readonly NetWriter Writer = new();
    private static ITransport? transport;
    private static NetSession? session;
    private static int nextConnectionId;
    private static bool localClientEnds;
    private static Allowance complaints = new();

    static NetServer() => GameLoop.Resetting += Reset;

    public static bool IsActive { get; private set; }

    /// <summary>Whether this server is a host. One without a local client is a dedicated server.</summary>
    public static bool HasLocalClient { get; private set; }

    /// <summary>The port on which the server listens; 0 if other machines can't join.</summary>
    public static int Port => transport?.Port ?? 0;

    /// <summary>All connected clients, including a host's own.</summary>
    public static IReadOnlyList<NetConnection> Connections => Open;

    /// <summary>The server's end of the connection to a host's own client.</summary>
    public static NetConnection? LocalConnection { get; private set; }

    /// <summary>
    /// Sets the handler for a message from clients, replacing an earlier one. It may be called before the server starts.
    /// Stopping the server removes all handlers.
    /// </summary>
    /// <param name="id">The message's id.</param>
    /// <param name="terms">Who may send the message, and how long it may be.</param>
    /// <param name="handler">Called for each message that keeps to its terms.</param>
    public static void Handle(short id, NetTerms terms, MessageHandler handler) => Handlers.Set(id, terms, handler);

    /// <summary>Whether another line about clients' errors may be logged now. The number of such lines is limited.</summary>
    internal static bool MayComplain() => complaints.Take();

    internal static bool IsRunBy(NetSession one) => session == one;

    internal static bool Start(NetSession by, bool withClient)
    {
        if (IsActive)
            throw new InvalidOperationException("A server runs in this process already: stop it first.");
        if (by.IsOpenToOthers)
        {
            transport = NetSession.MakeTransport();
            var ports = Enumerable.Range(by.Port, Math.Min(by.PortsToTry, IPEndPoint.MaxPort - by.Port + 1));
            if (!ports.Any(port => transport.Listen(port, by.MaxConnections)))
            {
                NetLog.Error($"The server can't start: port {by.Port} is in use.");
                transport.Dispose();
                transport = null;
                return false;
            }
        }
        session = by;
        IsActive = true;
        HasLocalClient = withClient;
        nextConnectionId = HostId + 1;
        complaints = new Allowance { Most = 200, PerSecond = 0.2 };
        return true;
    }

    internal static NetConnection ConnectLocalClient(NetConnection client)
    {
        LocalConnection = new NetConnection(HostId, NetConnection.LocalAddress, isToServer: false, Handlers) { Twin = client };
        LocalConnection.Open(NetConnection.LocalAddress);
        Open.Add(LocalConnection);
        return LocalConnection;
    }

    /// <summary>
    /// Ends the connection of a host's own client in the next frame. The connections of other clients don't end at once either.
    /// </summary>
    internal static void EndLocalConnection() => localClientEnds = true;

    /// <summary>Turns a host into a dedicated server.</summary>
    internal static void LoseLocalClient()
    {
        if (LocalConnection is not { } local)
            return;
        HasLocalClient = false;
        LocalConnection = null;
        Lose(local, NetError.Left);
        foreach (var one in Spawned)
            one.IsClient = false;
    }

    internal static void Stop()
    {
        if (!IsActive)
            return;
        foreach (var one in Spawned.ToArray())
            one.Leave();
        Reset();
    }

    internal static void Receive()
    {
        if (localClientEnds)
        {
            localClientEnds = false;
            NetClient.Lose(NetError.Left);
            LoseLocalClient();
        }
        LocalConnection?.ReceiveLocal();
        while (transport is not null && transport.TryReceive(out var next))
            Handle(next);
        for (var i = 0; i < Open.Count; i++)
            LetSee(Open[i]);
    }

    internal static void Send()
    {
        if (!IsActive)
            return;
        SendChanges();
        foreach (var connection in Open)
            connection.Flush();
    }

    private static void Handle(TransportEvent next)
    {
        if (next.Kind == TransportEventKind.Opened)
        {
            var opened = new NetConnection(nextConnectionId++, next.Address, isToServer: false, Handlers, transport, next.Link);
            opened.Open(next.Address);
            Open.Add(opened);
            return;
        }
        if (FindByLink(next.Link) is not { } connection)
            return;
        if (next.Kind == TransportEventKind.Received)
            connection.Receive(next.Packet);
        else
            Lose(connection, next.Error);
    }

    private static NetConnection? FindByLink(int link)
    {
        foreach (var connection in Open)
        {
            if (!connection.IsLocal && connection.Link == link)
                return connection;
        }
        return null;
    }

    private static void Lose(NetConnection connection, NetError error)
    {
        connection.Close(error);
        if (session.IsAlive())
            Guard.Call((session, connection), static pair => pair.session.OnServerDisconnected(pair.connection));
        foreach (var one in connection.Owned.ToArray())
            SetOwner(one, null);
        Open.Remove(connection);
    }

    private static void Reset()
    {
        foreach (var connection in Open)
            connection.Close(NetError.Left);
        transport?.Dispose();
        transport = null;
        session = null;
        LocalConnection = null;
        IsActive = false;
        HasLocalClient = false;
        localClientEnds = false;
        Open.Clear();
        Handlers.Clear();
        Spawned.Clear();
        ById.Clear();
        nextNetId = 1;
    }
}
