namespace Ironvale.MasterServer.Core;

/// <summary>Sends the framework's log lines to the program's log, each with its logger's name.</summary>
public sealed class SvmLogController
{
    // Strangers can cause lines as fast as they can send nonsense, and a full disk stops more than the master.
    private const int MostLinesPerSecond = 500;

    private readonly Lock _gate = new();
    private long _second;
    private int _lines;

    public SvmLogController()
    {
        LogManager.Initialize(LogLevel.All, Write);
        GameLoop.Resetting += () => _lines = 0;
    }

    public LogLevel GlobalLogLevel
    {
        get => LogManager.GlobalLevel;
        set => LogManager.GlobalLevel = value;
    }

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

    /// <summary>False when this second has had enough of them.</summary>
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
