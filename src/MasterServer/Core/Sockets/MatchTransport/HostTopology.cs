namespace Ironvale.MasterServer.Core.Sockets;

/// <summary>
/// The settings of a transport: the delivery method of each channel, by the channel's number, and the largest number of
/// connections.
/// </summary>
public sealed record HostTopology(DeliveryMethod[] Channels, int MaxConnections)
{
    /// <summary>The channel for a delivery method; the first one if it has none.</summary>
    public byte ChannelOf(DeliveryMethod method) => (byte)Math.Max(0, Array.IndexOf(Channels, method));
}
