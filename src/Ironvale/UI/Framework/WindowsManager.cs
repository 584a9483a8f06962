namespace Ironvale.UI.Framework;

/// <summary>Shows the panels of menus and matches.</summary>
public sealed class WindowsManager : PersistentSingleton<WindowsManager>
{
    /// <summary>True from the loading of a match to the return to the menus.</summary>
    [NotAuthored] public bool inGameScene { get; set; }

    /// <summary>A short message for so many seconds. While no panel can show it, it stands in the log.</summary>
    public static void Toast(string message, float life, bool ignoreRepeat = false) =>
        Log.Info($"Message to the player: {message}");
}
