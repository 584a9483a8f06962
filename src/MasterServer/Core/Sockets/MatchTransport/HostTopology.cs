namespace Ironvale.MasterServer.Core.Sockets;

/// <summary>
/// The channels on which a host of the match network's transport speaks, by number, and how many may connect to it.
/// </summary>
public sealed record HostTopology(DeliveryMethod[] Channels, int MaxConnections)
{
    /// <summary>The first channel stands in for those that are missing.</summary>
    public byte ChannelOf(DeliveryMethod method) => (byte)Math.Max(0, Array.IndexOf(Channels, method));
}
