namespace Ironvale.MasterServer.Core.Sockets;

/// <summary>Settings that both sides of a websocket use.</summary>
internal static class WebsocketTerms
{
    /// <summary>The path in the URL of a master server.</summary>
    public const string Path = "/w";

    /// <summary>The time without data after which a ping is sent.</summary>
    public static readonly TimeSpan KeepAliveInterval = TimeSpan.FromSeconds(30);

    /// <summary>The time within which a ping must be answered.</summary>
    public static readonly TimeSpan KeepAliveTimeout = TimeSpan.FromSeconds(20);
}
