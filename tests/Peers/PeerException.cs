namespace Ironvale.Peers;

/// <summary>
/// Thrown when code fails on one of the devices that a test simulates. The message begins with the device's name.
/// </summary>
public sealed class PeerException(string message, Exception? inner = null) : Exception(message, inner);
