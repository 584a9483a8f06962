using Ironvale.Engine.UI;

namespace Ironvale.UI.Framework;

/// <summary>
/// Shows the panels of menus and matches, one at a time, and knows the way back. It stands in the first scene, above the
/// canvas with all panels, and stays for the whole run.
/// </summary>
public sealed partial class WindowsManager : PersistentSingleton<WindowsManager>
{
    /// <summary>True from the loading of a match to the return to the menus.</summary>
    [NotAuthored] public bool inGameScene { get; set; }

    public UiRect? currentPanel { get; private set; }

    /// <summary>The main menu.</summary>
    public UiRect? mainPainel { get; set; }

    /// <summary>Shown while a scene loads; its object carries a <see cref="Menus.UIPanelLoading"/>.</summary>
    public UiRect? loadPanel { get; set; }

    /// <summary>What is shown during a match.</summary>
    public UiRect? hudPanel { get; set; }

    /// <summary>Makes another panel the current one.</summary>
    public void ChangeTo(UiRect? newPanel)
    {
        if (newPanel == currentPanel)
            return;
        if (currentPanel is not null)
            currentPanel.Object.Active = false;
        currentPanel = newPanel;
        if (newPanel is not null)
            newPanel.Object.Active = true;
    }

    /// <summary>Whether the interface lies over a point of the screen, so that a touch there is not meant for the game.</summary>
    public static bool IsPointerOverUIObject(Vector2 position)
    {
        var found = new List<SceneObject>();
        HitTest.All(position, found);
        return found.Exists(static o => o.Layer != GameLayers.IgnoreRaycast);
    }
}
