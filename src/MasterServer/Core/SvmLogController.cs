namespace Ironvale.MasterServer.Core;

/// <summary>Sends the framework's log lines to the program's log, each with its logger's name.</summary>
public sealed class SvmLogController
{
    public SvmLogController() => LogManager.Initialize(LogLevel.All, Write);

    public LogLevel GlobalLogLevel
    {
        get => LogManager.GlobalLevel;
        set => LogManager.GlobalLevel = value;
    }

    public void ForceLogging(LogLevel level) => LogManager.ForceLevel = level;

    private static void Write(Logger logger, LogLevel level, object? message)
    {
        if (message is Exception exception)
        {
            Log.Exception(exception, $"[{logger.Name}]");
            return;
        }
        var line = $"[{logger.Name}] {message}";
        if (level >= LogLevel.Error)
            Log.Error(line);
        else if (level == LogLevel.Warn)
            Log.Warning(line);
        else
            Log.Info(line);
    }
}
