/*
 * Passes the multiplayer layer's messages on to the engine's log if they reach a shared threshold.
 * Write only picks the method for a level; that method checks the threshold.
 */
namespace Ironvale.Engine.Multiplayer;

/// <summary>
/// Levels are compared by their order here, so a more serious one must come later.
/// </summary>
public enum NetLogLevel { Debug, Info, Warning, Error, Fatal }

/// <summary>
/// The log of the multiplayer layer. Only messages of <see cref="Level"/> or of a more serious level are written.
/// </summary>
public static class NetLog
{
    /// <summary>
    /// A changed level lasts until the game loop resets.
    /// </summary>
    static NetLog() => GameLoop.Resetting += () => Level = NetLogLevel.Info;

    public static NetLogLevel Level { get; set; } = NetLogLevel.Info;

    public static bool Writes(NetLogLevel level) => level >= Level;

    public static void Debug(string text)
    {
        // Debug texts also go out through Log.Info, so the log receives them like Info texts.
        if (Writes(NetLogLevel.Debug))
            Log.Info(text);
    }

    public static void Info(string text)
    {
        if (Writes(NetLogLevel.Info))
            Log.Info(text);
    }

    public static void Warning(string text)
    {
        if (Writes(NetLogLevel.Warning))
            Log.Warning(text);
    }

    public static void Error(string text)
    {
        if (Writes(NetLogLevel.Error))
            Log.Error(text);
    }

    public static void Write(NetLogLevel level, string text)
    {
        if (level >= NetLogLevel.Error)
            Error(text);
        else if (level == NetLogLevel.Warning)
            Warning(text);
        else if (level == NetLogLevel.Info)
            Info(text);
        else
            Debug(text);
    }
}
