using Ironvale.Engine.UI;

namespace Ironvale.UI.Framework;

/// <summary>Makes sure that keys and pads can use only the topmost panel.</summary>
public sealed partial class WindowsManager
{
    private readonly CoveredPanels m_Covered = new();
    private UiRect? m_lockedTopBarFor;

    /// <summary>Whether an object belongs to a panel that another panel or a message box covers.</summary>
    public static bool IsCovered(SceneObject part) => InstanceExists && Instance.m_Covered.Hides(part);

    private UISelectOnInput? FocusKeeper => currentPanel?.Object.Get<UISelectOnInput>();

    /// <summary>
    /// Switches the top bar's buttons off or on while the current panel is shown. While they are off, a player in a lobby or a
    /// search for a match can leave only by going back.
    /// </summary>
    public void LockTopBar(bool isLocked)
    {
        m_lockedTopBarFor = isLocked ? currentPanel : null;
        FitTopBar();
    }

    /// <summary>Switches the current panel off for keys and pads.</summary>
    /// <param name="newPanel">The panel that will cover it; null if something else does, such as a message box.</param>
    public void SaveNavigationAndRemove(UiRect? newPanel)
    {
        if (currentPanel is null)
            return;
        if (IsMenssageOnTop(newPanel))
            DisableSurroundings();
        m_Covered.Cover(currentPanel);
    }

    /// <summary>Switches the current panel on again and restores its focus.</summary>
    public void RestoreNavigation()
    {
        if (currentPanel is null)
            return;
        if (!IsMenssageOnTop(currentPanel))
            Background?.EnableButtons();
        FitTopBar();
        m_Covered.Uncover(currentPanel);
    }

    private void FitTopBar()
    {
        if (AnyModalActive() || IsMenssageOnTop(currentPanel) || Has(currentPanel, PanelTraits.RestsTopBar)
            || (m_lockedTopBarFor is not null && m_lockedTopBarFor == currentPanel))
            TopBar?.DisableButtons();
        else
            TopBar?.EnableButtons();
    }

    // The background and the top bar can't be used while a dialog is open.
    private void DisableSurroundings()
    {
        Background?.DisableButtons();
        TopBar?.DisableButtons();
    }

    /// <summary>
    /// Resets the focus of a panel that opens over a match or after one, so that it starts with its default focus.
    /// </summary>
    private void ForgetFocus(UiRect? panel)
    {
        if (panel is null)
            return;
        if (panel.Object.Get<UISelectOnInput>() is { } keeper)
        {
            keeper.ForgetLastSelected();
            keeper.WaitForRest();
        }
        m_Covered.ForgetFocus(panel);
    }

    /// <summary>Forgets the focus of the current panel, so that the panel chooses it again next time.</summary>
    public void CleanSaveFocus()
    {
        if (currentPanel is not null)
            m_Covered.ForgetFocus(currentPanel);
    }
}
