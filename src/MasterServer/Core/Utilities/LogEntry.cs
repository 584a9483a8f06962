namespace Ironvale.MasterServer.Core.Utilities;

/// <summary>An entry of the program's log.</summary>
public sealed record LogEntry(DateTime DateTime, string Message, string StackTrace, LogKind Type);
