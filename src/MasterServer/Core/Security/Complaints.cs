namespace Ironvale.MasterServer.Core.Security;

/// <summary>Limits the number of log lines about errors of clients.</summary>
public static class Complaints
{
    private const int MostOfOne = 10;

    // The limit for all connections together. It is needed because a client that was disconnected can come back immediately.
    private static Allowance all = Begin();

    static Complaints() => GameLoop.Resetting += static () => all = Begin();

    /// <summary>
    /// Whether another error of this connection may be logged. Only the first few errors of a client are, and fewer if there are
    /// too many from all connections together.
    /// </summary>
    public static bool MayComplain(this IPeer peer) =>
        (peer.GetExtension<PeerSecurityExtension>() is not { } security || security.Complaints++ < MostOfOne) && all.Take();

    private static Allowance Begin() => new() { Most = 200, PerSecond = 0.2 };
}
