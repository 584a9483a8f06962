using Ironvale.Engine.UI;
using Ironvale.UI.Framework;
using Ironvale.UI.Menus;

namespace Ironvale.Tutorial;

/// <summary>
/// A step of the menu tutorial. It covers the panel below, so that the pointer can't use it, and this component switches the
/// panel off for keys and pads.
/// </summary>
public sealed class MenuStep : Component
{
    private bool m_isCovering;

    /// <summary>The panel that the step is about.</summary>
    public UiRect Panel { get; set; } = null!;

    /// <summary>Whether the player uses the panel itself in this step, so that keys and pads must still reach it.</summary>
    public bool UsesPanel { get; set; }

    private static WindowsManager Windows => WindowsManager.Instance!;

    // The panel is switched off for keys and pads only after the step has copied some of the panel's controls, because the copies
    // need the navigation and shortcuts of these controls.
    protected override void OnCreated() => Object.Require<UITutorial>().onClone += Cover;

    protected override void OnDisabled()
    {
        if (m_isCovering && Windows.IsAlive() && Windows.currentPanel == Panel && !Windows.AnyModalActive())
            Windows.RestoreNavigation();
        m_isCovering = false;
    }

    private void Cover()
    {
        if (Windows.currentPanel != Panel)
            return;
        m_isCovering = true;
        UIBackground.Instance?.DisableButtons();
        Windows.TopBar?.DisableButtons();
        if (!UsesPanel)
            Windows.SaveNavigationAndRemove(null);
    }
}
