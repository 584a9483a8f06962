namespace Ironvale.MasterServer.Core.Sockets;

/// <summary>
/// The channels on which the master server's messages are sent when they use the transport between game servers and players. Each
/// encoded message is preceded by the number of its channel.
/// </summary>
public static class SorvaneTopology
{
    public const byte ReliableChannel = 0;
    public const byte UnreliableChannel = 1;
    public const byte ReliableSequencedChannel = 2;

    public const int MaxConnections = 5000;

    public static HostTopology Topology { get; } =
        new([DeliveryMethod.Reliable, DeliveryMethod.Unreliable, DeliveryMethod.ReliableSequenced], MaxConnections);

    /// <summary>The longest encoded message that is accepted, in bytes.</summary>
    public const int LongestFrame = 65535;
}
