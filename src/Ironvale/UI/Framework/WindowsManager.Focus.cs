using Ironvale.Engine.UI;

namespace Ironvale.UI.Framework;

/// <summary>
/// Knows the topmost panel, the only one that keys and pads can use. Nothing on the panels below can have the focus, and the
/// shortcuts of their buttons rest. When a panel is the topmost one again, its focus is restored.
/// </summary>
public sealed partial class WindowsManager
{
    // Longer than between the clicks of an impatient player.
    private const double k_pauseSeconds = 0.5;

    // The control that had the focus on each panel when it was covered.
    private readonly Dictionary<UiRect, SceneObject?> m_focused = [];
    private UiRect? m_lockedTopBarFor;

    /// <summary>The current panel; null while a message box or a step of the tutorial lies over it.</summary>
    public UiRect? Topmost { get; private set; }

    private UISelectOnInput? FocusKeeper => currentPanel?.Object.Get<UISelectOnInput>();

    /// <summary>Whether an object belongs to a panel that another panel or a message box covers.</summary>
    public static bool IsCovered(SceneObject part)
    {
        if (!InstanceExists)
            return false;
        for (var above = part; above is not null; above = above.Parent)
        {
            if (above.Get<UiRect>() is { } rect && (rect == Instance.currentPanel || Instance.m_History.Contains(rect)))
                return rect != Instance.Topmost;
        }
        return false;
    }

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
        if (Topmost != currentPanel)
            return;
        m_focused[currentPanel] = Focus.Current;
        FocusKeeper?.RememberSelected();
        // A player who changes from the mouse to keys would otherwise use the covered panel.
        Focus.Set(null);
        Topmost = null;
    }

    /// <summary>Switches the current panel on again and restores its focus.</summary>
    public void RestoreNavigation()
    {
        if (currentPanel is null)
            return;
        if (!IsMenssageOnTop(currentPanel))
            Background?.EnableButtons();
        FitTopBar();
        // Fast clicks on the button that closed the panel above mustn't go on into this one.
        if (Topmost != currentPanel)
            UiInput.AwaitPause(k_pauseSeconds);
        Topmost = currentPanel;
        Focus.Set(m_focused.GetValueOrDefault(currentPanel));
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
            keeper.Guard.Begin();
        }
        m_focused.Remove(panel);
    }

    /// <summary>Forgets the focus of the current panel, so that the panel chooses it again next time.</summary>
    public void CleanSaveFocus()
    {
        if (currentPanel is not null)
            m_focused.Remove(currentPanel);
    }
}
