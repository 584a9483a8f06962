namespace Ironvale.Engine.Platform;

/// <summary>
/// The command line of this process. Options begin with "-" and may be followed by a value. Unknown ones are ignored.
/// </summary>
public static class StartOptions
{
    /// <summary>All arguments, without the name of the program.</summary>
    public static IReadOnlyList<string> Arguments { get; private set; } = Environment.GetCommandLineArgs()[1..];

    /// <summary>"-batchmode": no window is opened, because there is no player.</summary>
    public static bool IsBatchMode => Has("-batchmode");

    /// <summary>"-nographics": no window is opened, so the graphics card isn't used.</summary>
    public static bool HasNoGraphics => Has("-nographics");

    /// <summary>
    /// Reads the command line. Must be called first in the program. It also applies "-logFile name" and "-dataFolder
    /// name".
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

    /// <summary>The argument after an option, or null if the option is missing or is the last argument.</summary>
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
