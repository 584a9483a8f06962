namespace Ironvale.MasterServer.Core;

/// <summary>
/// Writes the log of the master-server framework to the program's log, with the name of the logger before each line.
/// </summary>
public sealed class SvmLogController
{
    // The most lines per second. Otherwise clients could fill the disk by sending invalid data.
    private const int MostLinesPerSecond = 500;

    private readonly Lock _gate = new();
    private long _second;
    private int _lines;

    public SvmLogController()
    {
        LogManager.Initialize(LogLevel.All, Write);
        GameLoop.Resetting += () => _lines = 0;
    }

    /// <remarks>A fixed name that nothing uses.</remarks>
    public LogLevel GlobalLogLevel
    {
        get => LogManager.GlobalLevel;
        set => LogManager.GlobalLevel = value;
    }

    /// <remarks>A fixed name that nothing uses.</remarks>
    public void ForceLogging(LogLevel level) => LogManager.ForceLevel = level;

    private void Write(Logger logger, LogLevel level, object? message)
    {
        if (!CountLine())
            return;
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

    /// <summary>Counts a line. Returns false if there have been too many in this second.</summary>
    private bool CountLine()
    {
        lock (_gate)
        {
            var second = Environment.TickCount64 / 1000;
            if (second != _second)
            {
                var leftOut = _lines - MostLinesPerSecond;
                _second = second;
                _lines = 0;
                if (leftOut > 0)
                    Log.Warning($"{leftOut} lines of the master-server framework were left out: too many in one second.");
            }
            return ++_lines <= MostLinesPerSecond;
        }
    }
}
