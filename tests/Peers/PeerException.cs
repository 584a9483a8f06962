namespace Ironvale.Peers;

/// <summary>Thrown when code on a peer fails. The message begins with the peer's name.</summary>
public sealed class PeerException(string message, Exception? inner = null) : Exception(message, inner);
