using Ironvale.Engine.UI;

namespace Ironvale.UI.Framework;

/// <summary>Lets keys and pads reach only what lies on top.</summary>
public sealed partial class WindowsManager
{
    private readonly CoveredPanels m_Covered = new();
    private UiRect? m_lockedTopBarFor;

    private UISelectOnInput? FocusKeeper => currentPanel?.Object.Get<UISelectOnInput>();

    /// <summary>
    /// Switches the top bar's buttons off, or on again, for as long as the current panel is shown: where others wait for the
    /// player, nothing but a step back is to lead away.
    /// </summary>
    public void LockTopBar(bool isLocked)
    {
        m_lockedTopBarFor = isLocked ? currentPanel : null;
        FitTopBar();
    }

    /// <summary>Switches the current panel off for keys and pads.</summary>
    /// <param name="newPanel">What is about to cover it; null for a message box.</param>
    public void SaveNavigationAndRemove(UiRect? newPanel)
    {
        if (currentPanel is null)
            return;
        if (IsMenssageOnTop(newPanel))
            DisableSurroundings();
        m_Covered.Cover(currentPanel);
    }

    /// <summary>Switches the current panel on again, with the focus where it was.</summary>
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

    // What lies around the panels isn't to be used while a dialog asks something.
    private void DisableSurroundings()
    {
        Background?.DisableButtons();
        TopBar?.DisableButtons();
    }

    /// <summary>Lets a panel begin with what it offers first, as each does that opens over a match.</summary>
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

    /// <summary>Lets the current panel choose its focus anew next time.</summary>
    public void CleanSaveFocus()
    {
        if (currentPanel is not null)
            m_Covered.ForgetFocus(currentPanel);
    }
}
