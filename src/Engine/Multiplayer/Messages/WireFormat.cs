namespace Ironvale.Engine.Multiplayer;

/// <summary>How a type is written to messages and read from them.</summary>
public sealed record WireFormat<T>(Action<NetWriter, T> Write, Func<NetReader, T> Read);
