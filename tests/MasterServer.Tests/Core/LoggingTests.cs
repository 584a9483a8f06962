/*
 * Checks which lines loggers let through, by their own, the global or a forced level, and that a
 * flood of lines is cut off. Each written line is caught from the static Log.Written event.
 */
namespace Ironvale.MasterServer.Tests.Core;

public class LoggingTests : World
{
    private readonly List<string> lines = [];

    public LoggingTests() => Log.Written += Record;

    /// <summary>
    /// The handler and both levels are static, so they are put back here, or they would affect the
    /// tests that follow.
    /// </summary>
    public override void Dispose()
    {
        Log.Written -= Record;
        LogManager.ForceLevel = LogLevel.Off;
        Svm.Advanced.Logging.GlobalLogLevel = LogLevel.All;
        base.Dispose();
    }

    [Fact]
    public void A_logger_writes_from_its_own_level_on_unless_a_level_is_forced()
    {
        var logger = Svm.Create.Logger("levels", LogLevel.Warn);
        logger.Info("hidden");
        logger.Warn("shown");
        // Lowers the logger's own Warn to Info, but no further: the debug line stays hidden.
        Svm.Advanced.Logging.ForceLogging(LogLevel.Info);
        logger.Info("forced");
        logger.Debug("hidden");
        Assert.Equal(["Warning [levels] shown", "Info [levels] forced"], lines);
    }

    [Fact]
    public void A_logger_can_follow_the_global_level()
    {
        var logger = Svm.Create.Logger("levels", LogLevel.Global);
        Svm.Advanced.Logging.GlobalLogLevel = LogLevel.Error;
        logger.Warn("hidden");
        logger.Error(new InvalidOperationException("broken"));
        Assert.Equal(["Exception [levels]: InvalidOperationException: broken"], lines);
    }

    [Fact]
    public void A_flood_of_lines_is_cut_off()
    {
        var logger = Svm.Create.Logger("flood", LogLevel.All);
        for (var i = 0; i < 3000; i++)
            logger.Warn(new string('x', 1000));
        // Of 3000 lines with 1000 characters each, fewer than a third come through.
        Assert.InRange(lines.Count, 900, 1000);
        GameLoop.StepFor(60);
        logger.Warn("later");
        // After a minute lines are written again, and the note about the lost ones comes just
        // before the first of them.
        Assert.Contains("lines of the master-server framework were left out", lines[^2]);
    }

    private void Record(string text, string stackTrace, LogKind kind) => lines.Add($"{kind} {text}");
}
