namespace Ironvale.MasterServer.Core.Security;

/// <summary>Keeps connections from filling the log with their faults.</summary>
public static class Complaints
{
    private const int MostOfOne = 10;

    // Whoever is sent away may come back at once, again and again.
    private static Allowance all = Begin();

    static Complaints() => GameLoop.Resetting += static () => all = Begin();

    /// <summary>
    /// True for the first few faults of a connection, after which nothing new is learnt from it, as long as there are not too
    /// many of all together.
    /// </summary>
    public static bool MayComplain(this IPeer peer) =>
        (peer.GetExtension<PeerSecurityExtension>() is not { } security || security.Complaints++ < MostOfOne) && all.Take();

    private static Allowance Begin() => new() { Most = 200, PerSecond = 0.2 };
}
