namespace Ironvale.MasterServer.Core.Logging;

/// <summary>How much a message matters, and from where on a logger writes.</summary>
public enum LogLevel : byte
{
    All = 0,
    Trace = 1,
    Debug = 2,
    Info = 3,
    Warn = 4,
    Error = 5,
    Fatal = 6,

    /// <summary>As a logger's level: whatever the global level is.</summary>
    Global = 7,
    Off = 8,
}
