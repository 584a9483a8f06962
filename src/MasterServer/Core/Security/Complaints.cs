namespace Ironvale.MasterServer.Core.Security;

/// <summary>Keeps a connection from filling the log with its faults.</summary>
public static class Complaints
{
    private const int Most = 10;

    /// <summary>True for the first few faults of a connection: after those nothing new is learnt from it.</summary>
    public static bool MayComplain(this IPeer peer) =>
        peer.GetExtension<PeerSecurityExtension>() is not { } security || security.Complaints++ < Most;
}
