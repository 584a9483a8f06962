using Ironvale.Engine.Input;
using Ironvale.Engine.UI;

namespace Ironvale.UI.Framework;

/// <summary>
/// The panels that are covered and can't be used with keys and pads. When a panel is uncovered, its focus, the shortcuts of its
/// buttons, and the ways in which keys move the focus are restored.
/// </summary>
internal sealed class CoveredPanels
{
    private readonly Dictionary<UiRect, Panel> m_panels = [];

    /// <summary>Switches a panel off for keys and pads. If it is covered already, nothing changes.</summary>
    public void Cover(UiRect panel)
    {
        if (!m_panels.TryGetValue(panel, out var covered))
            m_panels[panel] = covered = new Panel(panel);
        if (!covered.IsCovered)
            covered.Take();
    }

    /// <summary>Switches a panel on again and restores its focus. If it was never covered, nothing has the focus.</summary>
    public void Uncover(UiRect panel)
    {
        var covered = m_panels.GetValueOrDefault(panel);
        Focus.Set(covered?.Focused);
        if (covered is { IsCovered: true })
            covered.GiveBack();
    }

    /// <summary>Forgets a panel's focus, so that the panel chooses it anew when it is uncovered.</summary>
    public void ForgetFocus(UiRect panel) => m_panels.GetValueOrDefault(panel)?.Focused = null;

    /// <summary>The state of a panel before it was covered.</summary>
    private sealed class Panel(UiRect panel)
    {
        private readonly Dictionary<KvExButton, PadControl> m_shortcuts = [];
        private readonly Dictionary<Widget, Navigation> m_links = [];
        private bool m_stoppedSelection;

        public bool IsCovered { get; private set; }

        public SceneObject? Focused { get; set; }

        public void Take()
        {
            IsCovered = true;
            Focused = Focus.Current;
            var keeper = panel.Object.Get<UISelectOnInput>();
            keeper?.RememberSelected();
            // A player who changes from the mouse to keys would otherwise use the covered panel.
            Focus.Set(null);
            // Inactive buttons are included, because they may appear while the panel is covered.
            m_shortcuts.Clear();
            foreach (var button in panel.Object.GetAllInTree<KvExButton>(includeInactive: true))
            {
                m_shortcuts.Add(button, button.joyButtonAction);
                button.joyButtonAction = PadControl.None;
            }
            m_links.Clear();
            foreach (var widget in panel.Object.GetAllInTree<Widget>(includeInactive: true))
            {
                m_links.Add(widget, widget.Navigation);
                widget.Navigation = new Navigation(NavigationMode.None);
            }
            if (keeper is null)
                return;
            m_stoppedSelection = keeper.stopAutoSelection;
            keeper.stopAutoSelection = true;
        }

        public void GiveBack()
        {
            IsCovered = false;
            foreach (var (button, control) in m_shortcuts)
            {
                if (button.IsAlive())
                    button.joyButtonAction = control;
            }
            foreach (var (widget, navigation) in m_links)
            {
                if (widget.IsAlive())
                    widget.Navigation = navigation;
            }
            if (panel.Object.Get<UISelectOnInput>() is { } keeper)
                keeper.stopAutoSelection = m_stoppedSelection;
        }
    }
}
