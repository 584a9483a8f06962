namespace Ironvale.Engine.Platform;

/// <summary>
/// How the process was started. An option begins with "-" and may be followed by its value; unknown ones are left to others.
/// </summary>
public static class StartOptions
{
    /// <summary>As given, without the program's own name.</summary>
    public static IReadOnlyList<string> Arguments { get; private set; } = Environment.GetCommandLineArgs()[1..];

    /// <summary>"-batchmode": nobody watches, so no window opens.</summary>
    public static bool IsBatchMode => Has("-batchmode");

    /// <summary>"-nographics": not even a hidden window or graphics device.</summary>
    public static bool HasNoGraphics => Has("-nographics");

    /// <summary>
    /// Called first in the program. "-logFile name" sends the log to that file, "-dataFolder name" keeps what is saved there.
    /// </summary>
    public static void Read(IReadOnlyList<string> arguments)
    {
        Arguments = arguments;
        if (ValueOf("-dataFolder") is { } folder)
            DataFolder.Use(folder);
        if (ValueOf("-logFile") is { } file)
            Log.OpenFile(file);
    }

    public static bool Has(string option) => Arguments.Contains(option);

    /// <summary>What follows the option, or null when it is missing or stands last.</summary>
    public static string? ValueOf(string option)
    {
        for (var i = 0; i < Arguments.Count - 1; i++)
        {
            if (Arguments[i] == option)
                return Arguments[i + 1];
        }
        return null;
    }
}
