using Ironvale.Engine.UI;
using Ironvale.UI.Framework;
using Ironvale.UI.Menus;

namespace Ironvale.Tutorial;

/// <summary>
/// A step of the menu tutorial: keeps keys and pads from the panel below, as its covers do with the pointer.
/// </summary>
public sealed class MenuStep : Component
{
    private bool m_isCovering;

    /// <summary>What the step is about.</summary>
    public UiRect Panel { get; set; } = null!;

    /// <summary>Whether the step itself says which parts of the panel can be used.</summary>
    public bool UsesPanel { get; set; }

    private static WindowsManager Windows => WindowsManager.Instance!;

    // Copies of controls are to have the links and shortcuts of the real ones, so those are switched off only afterwards.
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
