namespace Ironvale.UI.Framework;

/// <summary>Shows the panels of menus and matches.</summary>
public sealed class WindowsManager : PersistentSingleton<WindowsManager>
{
    /// <summary>True from the loading of a match to the return to the menus.</summary>
    [NotAuthored] public bool inGameScene { get; set; }
}
