namespace Ironvale.Peers;

/// <summary>Something went wrong on one peer; the message begins with its name.</summary>
public sealed class PeerException(string message, Exception? inner = null) : Exception(message, inner);
