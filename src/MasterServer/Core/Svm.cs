namespace Ironvale.MasterServer.Core;

/// <summary>The one way into the master-server framework, the same for every role of a process.</summary>
public static class Svm
{
    public const string Version = "V2.0.2";

    // Made at the first use, since most of it is of no use to a player who never goes online.
    private static SvmLinks? links;

    static Svm() => GameLoop.Resetting += static () => links = null;

    /// <summary>Made first, since the rest asks it for loggers.</summary>
    public static SvmCreate Create { get; } = new();

    public static SvmAdvancedSettings Advanced { get; } = new();

    public static SvmRuntime Runtime { get; } = new();

    /// <summary>The process's own command line, unless somebody who starts several peers in one process sets another.</summary>
    public static SvmArgs Args { get; set; } = new();

    public static SvmHelper Helper { get; } = new();

    public static SvmConcurrency Concurrency { get; } = new();

    /// <summary>For messages within this process.</summary>
    public static EventsChannel Events { get; } = new("default", catchExceptions: true);

    public static SvmEventNames EventNames { get; } = new();

    /// <summary>The process's one connection to the master, unconnected at first.</summary>
    public static IClientSocket Connection => Links.Connection;

    /// <summary>What a player's client asks the master.</summary>
    public static SvmClient Client => Links.Client;

    /// <summary>What game servers and spawners ask the master, and the stores a master uses.</summary>
    public static SvmServer Server => Links.Server;

    public static SvmSecurity Security => Links.Security;

    private static SvmLinks Links => links ??= new SvmLinks(Advanced.ClientSocketFactory());

    public static void Connect(string ip, int port, float timeoutSeconds) =>
        Connection.Connect(ip, port, (int)(timeoutSeconds * 1000));

    /// <summary>Calls back once, when connected or when the time is over; the socket tells which.</summary>
    public static void WhenConnected(Action<IClientSocket> callback, float timeoutSeconds) =>
        Connection.WaitConnection(callback, timeoutSeconds);

    private sealed record SvmLinks(IClientSocket Connection)
    {
        public SvmClient Client { get; } = new(Connection);

        public SvmServer Server { get; } = new(Connection);

        public SvmSecurity Security { get; } = new(Connection);
    }
}
