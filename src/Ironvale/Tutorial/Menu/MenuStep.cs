using Ironvale.Engine.UI;
using Ironvale.UI.Framework;
using Ironvale.UI.Menus;

namespace Ironvale.Tutorial;

/// <summary>A step of the menu tutorial. While it is shown, the panel below can't be used.</summary>
public sealed class MenuStep : Component
{
    private bool m_isCovering;

    /// <summary>The panel that the step is about.</summary>
    public UiRect Panel { get; set; } = null!;

    /// <summary>Whether the step itself decides which parts of the panel can be used.</summary>
    public bool UsesPanel { get; set; }

    private static WindowsManager Windows => WindowsManager.Instance!;

    // The panel is switched off only after its controls were copied, because the copies need their navigation and shortcuts.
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
