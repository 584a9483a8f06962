namespace Ironvale.Peers;

/// <summary>Thrown when code fails on one of the devices that a test simulates, or can't be run there.</summary>
public sealed class PeerException(string message, Exception? inner = null) : Exception(message, inner);
