namespace Ironvale.Engine.Multiplayer;

/// <summary>Something from another machine can't be right. Thrown while reading; the message is dropped and logged.</summary>
public sealed class MalformedMessageException(string reason) : Exception(reason);
