namespace Ironvale.Engine.Multiplayer;

/// <summary>How one kind of value is written into messages and read back.</summary>
public sealed record WireFormat<T>(Action<NetWriter, T> Write, Func<NetReader, T> Read);
