namespace Ironvale.Peers;

/// <summary>
/// Thrown when code fails on a peer, one of the machines that a test simulates. The message begins with the peer's name.
/// </summary>
public sealed class PeerException(string message, Exception? inner = null) : Exception(message, inner);
