namespace Ironvale.MasterServer.Core;

/// <summary>Makes the framework's things.</summary>
public sealed class SvmCreate
{
    /// <summary>One logger per name for the whole process.</summary>
    public Logger Logger(string name) => LogManager.GetLogger(name);

    /// <summary>The same logger; each call sets its level again.</summary>
    public Logger Logger(string name, LogLevel level)
    {
        var logger = LogManager.GetLogger(name);
        logger.Level = level;
        return logger;
    }
}
