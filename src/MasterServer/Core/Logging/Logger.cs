namespace Ironvale.MasterServer.Core.Logging;

/// <summary>
/// A named source of log messages, with its own level. Loggers are created by <see cref="LogManager"/> and can be used on
/// any thread.
/// </summary>
public sealed class Logger
{
    internal Logger(string name, LogLevel level)
    {
        Name = name;
        Level = level;
    }

    public string Name { get; }

    public LogLevel Level { get; set; }

    /// <summary>Whether messages of a level are written. Check it before building a text that takes time.</summary>
    public bool IsLogging(LogLevel level) =>
        level >= (Level == LogLevel.Global ? LogManager.GlobalLevel : Level)
        || (LogManager.ForceLevel != LogLevel.Off && level >= LogManager.ForceLevel);

    public void Trace(object? message) => Log(LogLevel.Trace, message);

    public void Debug(object? message) => Log(LogLevel.Debug, message);

    public void Info(object? message) => Log(LogLevel.Info, message);

    public void Warn(object? message) => Log(LogLevel.Warn, message);

    /// <summary>Logs an error. An exception is written with its stack trace.</summary>
    public void Error(object? message) => Log(LogLevel.Error, message);

    public void Fatal(object? message) => Log(LogLevel.Fatal, message);

    public void Log(LogLevel level, object? message) => LogManager.Write(this, level, message);
}
