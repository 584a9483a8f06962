namespace Ironvale.MasterServer.Core.Sockets;

/// <summary>What both ends of a websocket agree on.</summary>
internal static class WebsocketTerms
{
    /// <summary>Where the master's service is found.</summary>
    public const string Path = "/w";

    /// <summary>How long a connection may be silent before one side asks for a sign of life.</summary>
    public static readonly TimeSpan KeepAliveInterval = TimeSpan.FromSeconds(30);

    /// <summary>How long that side waits for it.</summary>
    public static readonly TimeSpan KeepAliveTimeout = TimeSpan.FromSeconds(20);
}
