namespace Ironvale.MasterServer.Core;

/// <summary>
/// Writes the log of the master-server framework to the program's log, with the name of the logger before each line.
/// </summary>
public sealed class SvmLogController
{
    // The characters of an entry before its text.
    private const int LengthOfHead = 25;

    private readonly Lock _gate = new();

    // What may still be written, in characters. Otherwise clients could fill the disk. A day has room for 90 MB.
    private Allowance _left = Begin();
    private int _leftOut;

    public SvmLogController()
    {
        LogManager.Initialize(LogLevel.All, Write);
        GameLoop.Resetting += () => _left = Begin();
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
        var line = $"[{logger.Name}] {message}";
        if (!Pay(line.Length))
            return;
        if (message is Exception exception)
        {
            Log.Exception(exception, $"[{logger.Name}]");
            return;
        }
        if (level >= LogLevel.Error)
            Log.Error(line);
        else if (level == LogLevel.Warn)
            Log.Warning(line);
        else
            Log.Info(line);
    }

    private static Allowance Begin() => new() { Most = 1_000_000, PerSecond = 1000 };

    /// <summary>Counts a line. Returns false if there have been too many lately.</summary>
    private bool Pay(int length)
    {
        lock (_gate)
        {
            if (!_left.Take(length + LengthOfHead))
            {
                _leftOut++;
                return false;
            }
            if (_leftOut > 0)
                Log.Warning($"{_leftOut} lines of the master-server framework were left out: too many in a short time.");
            _leftOut = 0;
            return true;
        }
    }
}
