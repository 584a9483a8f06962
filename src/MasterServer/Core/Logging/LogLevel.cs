namespace Ironvale.MasterServer.Core.Logging;

/// <summary>The importance of a message, and the level from which a logger writes messages.</summary>
public enum LogLevel : byte
{
    All = 0,
    Trace = 1,
    Debug = 2,
    Info = 3,
    Warn = 4,
    Error = 5,
    Fatal = 6,

    /// <summary>
    /// For a logger's level: use <see cref="LogManager.GlobalLevel"/>, the level that is set for all such loggers.
    /// </summary>
    Global = 7,
    Off = 8,
}
