namespace Ironvale.MasterServer.Core;

/// <summary>
/// The entry point of the master-server framework, for master servers, game servers, clients, and spawners, which start game
/// servers.
/// </summary>
public static class Svm
{
    public const string Version = "V2.0.2";

    // The connection to the master server and the classes that use it. They are created when they are first used, because a
    // player who never goes online doesn't need them.
    private static SvmLinks? links;

    static Svm() => GameLoop.Resetting += static () => links = null;

    /// <summary>Must stand before the other properties, because they get their loggers from it.</summary>
    public static SvmCreate Create { get; } = new();

    public static SvmAdvancedSettings Advanced { get; } = new();

    public static SvmRuntime Runtime { get; } = new();

    /// <summary>The options of this process's command line. Tests can set others.</summary>
    public static SvmArgs Args { get; set; } = new();

    public static SvmHelper Helper { get; } = new();

    public static SvmConcurrency Concurrency { get; } = new();

    /// <summary>A channel for events within this process.</summary>
    public static EventsChannel Events { get; } = new("default", catchExceptions: true);

    public static SvmEventNames EventNames { get; } = new();

    /// <summary>The connection of this process to the master server. At first it isn't connected.</summary>
    public static IClientSocket Connection => Links.Connection;

    /// <summary>Sends the requests of players' clients to the master server.</summary>
    public static SvmClient Client => Links.Client;

    /// <summary>
    /// Sends the requests of game servers and spawners to the master server. It also holds the databases of a master server.
    /// </summary>
    public static SvmServer Server => Links.Server;

    public static SvmSecurity Security => Links.Security;

    private static SvmLinks Links => links ??= new SvmLinks(Advanced.ClientSocketFactory());

    public static void Connect(string ip, int port, float timeoutSeconds) =>
        Connection.Connect(ip, port, (int)(timeoutSeconds * 1000));

    /// <summary>
    /// Calls back once, either when connected or after the time-out. <see cref="IClientSocket.IsConnected"/> tells which.
    /// </summary>
    /// <remarks>A fixed name that nothing uses.</remarks>
    public static void WhenConnected(Action<IClientSocket> callback, float timeoutSeconds) =>
        Connection.WaitConnection(callback, timeoutSeconds);

    private sealed record SvmLinks(IClientSocket Connection)
    {
        public SvmClient Client { get; } = new(Connection);

        public SvmServer Server { get; } = new(Connection);

        public SvmSecurity Security { get; } = new(Connection);
    }
}
