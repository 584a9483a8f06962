using Ironvale.Engine.Input;
using Ironvale.Engine.UI;

namespace Ironvale.UI.Framework;

/// <summary>Panels that keys and pads can't reach now. Each finds its focus, its links and its shortcuts as they were.</summary>
internal sealed class CoveredPanels
{
    private readonly Dictionary<UiRect, Panel> m_panels = [];

    /// <summary>Switches a panel off for keys and pads. Under two boxes it is still covered once.</summary>
    public void Cover(UiRect panel)
    {
        if (!m_panels.TryGetValue(panel, out var covered))
            m_panels[panel] = covered = new Panel(panel);
        if (!covered.IsCovered)
            covered.Take();
    }

    /// <summary>Switches the panel on again, with the focus where it was, or without one.</summary>
    public void Uncover(UiRect panel)
    {
        var covered = m_panels.GetValueOrDefault(panel);
        Focus.Set(covered?.Focused);
        if (covered is { IsCovered: true })
            covered.GiveBack();
    }

    /// <summary>Lets the panel choose its focus anew next time.</summary>
    public void ForgetFocus(UiRect panel) => m_panels.GetValueOrDefault(panel)?.Focused = null;

    /// <summary>What a panel had before it was covered.</summary>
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
            // Whoever came by mouse and goes on with keys would use what lies below.
            Focus.Set(null);
            // Some of them may appear later.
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
