using System.Diagnostics;

namespace Ironvale.Engine.Multiplayer;

/// <summary>
/// The client of this process, if it runs one. After a lost connection it stays active and keeps its objects until it is stopped.
/// If it connects again, the server updates them.
/// </summary>
public static partial class NetClient
{
    private static ITransport? transport;
    private static NetSession? session;
    private static long turnBegan;

    static NetClient() => GameLoop.Resetting += static () =>
    {
        Reset();
        SpawnHandlers.Clear();
    };

    public static bool IsActive { get; private set; }

    /// <summary>
    /// The longest time for which a frame handles messages of the server. The others wait for the next frame, so that this program
    /// answers its player whatever the server sends. Tests set no limit, because they must not depend on the machine's speed.
    /// </summary>
    public static TimeSpan LongestTurn { get; set; } = TimeSpan.FromMilliseconds(50);

    /// <summary>Whether this frame can handle more messages.</summary>
    internal static bool HasTime => Stopwatch.GetElapsedTime(turnBegan) < LongestTurn;

    public static bool IsConnected => Connection is { IsConnected: true };

    /// <summary>
    /// The connection to the server; after it has ended, the last one. Null before the first attempt and after the client has
    /// been stopped.
    /// </summary>
    public static NetConnection? Connection { get; private set; }

    /// <summary>The connection, if <see cref="MakeReady"/> has been called and it is still open; otherwise null.</summary>
    public static NetConnection? ReadyConnection => Connection is { IsReady: true } ready ? ready : null;

    /// <summary>
    /// Tells the server that this client's scene has been loaded. A server on another machine then sends it all objects, as soon
    /// as it has admitted the client.
    /// </summary>
    public static void MakeReady()
    {
        if (Connection is not { IsConnected: true, IsReady: false } connection)
            return;
        connection.IsReady = true;
        if (connection.IsLocal)
            NetServer.MakeReady(connection.Twin!);
        else
            connection.Send(SystemMessage.Ready);
    }

    /// <summary>Asks the server for an object for one of the players on this device.</summary>
    /// <param name="playerId">The player's number on this device, from 0.</param>
    /// <param name="extra">Further information about the player for the game's server.</param>
    public static void WantPlayer(short playerId, INetBody? extra = null)
    {
        if (Connection is not { IsConnected: true } connection)
        {
            NetLog.Warning($"Player {playerId} can't ask for an object: the client isn't connected.");
            return;
        }
        var message = NetWriter.Message(SystemMessage.PlayerWanted);
        message.WritePacked(playerId);
        extra?.Write(message);
        connection.Send(message);
    }

    internal static bool IsRunBy(NetSession one) => session == one;

    internal static void Connect(NetSession by)
    {
        if (NetServer.IsActive)
            throw new InvalidOperationException("A server runs in this process: stop it first, or start a host instead.");
        session = by;
        IsActive = true;
        transport?.Dispose();
        transport = NetSession.MakeTransport();
        var link = transport.Connect(by.Address, by.Port);
        Connection = new NetConnection(1, $"{by.Address}:{by.Port}", isToServer: true, new MessageHandlers(), transport, link);
    }

    /// <summary>Connects to the server of this process.</summary>
    internal static NetConnection ConnectLocally(NetSession by)
    {
        session = by;
        IsActive = true;
        Connection = new NetConnection(NetServer.HostId, NetConnection.LocalAddress, isToServer: true, new MessageHandlers());
        Connection.Twin = NetServer.ConnectLocalClient(Connection);
        Connection.Open(NetConnection.LocalAddress);
        return Connection;
    }

    /// <summary>
    /// Stops the client and removes its objects. A client in the server's process has none of its own: it uses the server's.
    /// </summary>
    internal static void Stop()
    {
        if (!IsActive)
            return;
        if (Connection is { IsLocal: true })
            NetServer.LoseLocalClient();
        foreach (var one in Shown.Values.ToArray())
            Remove(one);
        Reset();
    }

    internal static void Receive()
    {
        Connection?.ReceiveLocal();
        if (transport is null)
            return;
        turnBegan = Stopwatch.GetTimestamp();
        Connection?.GoOn();
        while (HasTime && transport is not null && transport.TryReceive(out var next))
            Handle(next);
    }

    internal static void Send() => Connection?.Flush();

    /// <summary>Handles the end of the connection, or a failed attempt to connect, and notifies the session.</summary>
    internal static void Lose(NetError error)
    {
        if (Connection is not { } connection)
            return;
        var wasConnected = connection.IsConnected;
        connection.Close(error);
        if (!session.IsAlive())
            return;
        if (wasConnected)
            Guard.Call((session, connection), static pair => pair.session.OnClientDisconnected(pair.connection));
        else
            Guard.Call((session, connection), static pair => pair.session.OnClientError(pair.connection));
    }

    private static void Handle(TransportEvent next)
    {
        if (Connection is not { } connection || connection.Link != next.Link)
            return;
        switch (next.Kind)
        {
            case TransportEventKind.Opened:
                ReleaseOwned();
                connection.Open(connection.Address);
                if (session.IsAlive())
                    Guard.Call((session, connection), static pair => pair.session.OnClientConnected(pair.connection));
                break;
            case TransportEventKind.Received:
                connection.Receive(next.Packet);
                break;
            default:
                Lose(next.Error);
                break;
        }
    }

    private static void Reset()
    {
        Connection?.Close(NetError.Left);
        Connection = null;
        transport?.Dispose();
        transport = null;
        session = null;
        IsActive = isInBurst = false;
        Shown.Clear();
    }
}
