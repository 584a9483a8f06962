namespace Ironvale.MasterServer.Core.Sockets;

/// <summary>How frames travel over the match network's transport: each behind the number of its channel.</summary>
public static class SorvaneTopology
{
    public const byte ReliableChannel = 0;
    public const byte UnreliableChannel = 1;
    public const byte ReliableSequencedChannel = 2;

    public const int MaxConnections = 5000;

    public static HostTopology Topology { get; } =
        new([DeliveryMethod.Reliable, DeliveryMethod.Unreliable, DeliveryMethod.ReliableSequenced], MaxConnections);

    /// <summary>Bytes of the longest frame that is taken from another machine.</summary>
    public const int LongestFrame = 65535;
}
