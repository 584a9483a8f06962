namespace Ironvale.MasterServer.Core.Logging;

/// <summary>The log for code that has no logger of its own.</summary>
public static class Logs
{
    private static readonly Logger Default = Svm.Create.Logger("Default");

    public static void Debug(object? message) => Default.Debug(message);

    public static void Info(object? message) => Default.Info(message);

    public static void Warn(object? message) => Default.Warn(message);

    public static void Error(object? message) => Default.Error(message);
}
