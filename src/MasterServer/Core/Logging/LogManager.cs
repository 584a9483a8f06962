namespace Ironvale.MasterServer.Core.Logging;

/// <summary>
/// Creates one logger for each name, and has the outputs that all loggers share. Lines that are written before an output
/// has been set are kept for it.
/// </summary>
public static class LogManager
{
    /// <summary>The number of lines that are kept for the first output. The oldest are dropped.</summary>
    public const int InitializationPoolSize = 100;

    private static readonly Lock Gate = new();
    private static readonly Dictionary<string, Logger> Loggers = [];
    private static readonly Queue<(Logger Logger, LogLevel Level, object? Message)> Waiting = [];
    private static Action<Logger, LogLevel, object?>[]? outputs;

    /// <summary>The level of new loggers, and of those whose level is <see cref="LogLevel.Global"/>.</summary>
    public static LogLevel GlobalLevel { get; set; } = LogLevel.All;

    /// <summary>Messages of this level or of a more serious one are always written, whatever the logger's own level.</summary>
    public static LogLevel ForceLevel { get; set; } = LogLevel.Off;

    public static Logger GetLogger(string name)
    {
        lock (Gate)
        {
            if (!Loggers.TryGetValue(name, out var logger))
            {
                logger = new Logger(name, GlobalLevel);
                Loggers.Add(name, logger);
            }
            return logger;
        }
    }

    public static void Initialize(LogLevel globalLevel, params Action<Logger, LogLevel, object?>[] to)
    {
        (Logger, LogLevel, object?)[] early;
        lock (Gate)
        {
            GlobalLevel = globalLevel;
            outputs = to;
            early = [.. Waiting];
            Waiting.Clear();
        }
        foreach (var (logger, level, message) in early)
            Write(logger, level, message);
    }

    internal static void Write(Logger logger, LogLevel level, object? message)
    {
        if (outputs is null && Keep(logger, level, message))
            return;
        if (!logger.IsLogging(level))
            return;
        foreach (var output in outputs!)
            output(logger, level, message);
    }

    private static bool Keep(Logger logger, LogLevel level, object? message)
    {
        lock (Gate)
        {
            if (outputs is not null)
                return false;
            if (Waiting.Count == InitializationPoolSize)
                Waiting.Dequeue();
            Waiting.Enqueue((logger, level, message));
            return true;
        }
    }
}
