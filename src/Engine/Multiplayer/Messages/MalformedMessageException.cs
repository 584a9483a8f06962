namespace Ironvale.Engine.Multiplayer;

/// <summary>Thrown while reading a message from another machine whose content can't be right. The message is dropped.</summary>
public sealed class MalformedMessageException(string reason) : Exception(reason);
