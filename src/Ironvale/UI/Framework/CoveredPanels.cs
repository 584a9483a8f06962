using Ironvale.Engine.Input;
using Ironvale.Engine.UI;

namespace Ironvale.UI.Framework;

/// <summary>Panels that keys and pads can't reach now. Each finds its focus, its links and its shortcuts as they were.</summary>
internal sealed class CoveredPanels
{
    private readonly Dictionary<UiRect, Panel> panels = [];

    /// <summary>Switches a panel off for keys and pads. Under two boxes it is still covered once.</summary>
    public void Cover(UiRect panel)
    {
        if (!panels.TryGetValue(panel, out var covered))
            panels[panel] = covered = new Panel(panel);
        if (!covered.IsCovered)
            covered.Take();
    }

    /// <summary>Switches the panel on again, with the focus where it was, or without one.</summary>
    public void Uncover(UiRect panel)
    {
        var covered = panels.GetValueOrDefault(panel);
        Focus.Set(covered?.Focused);
        if (covered is { IsCovered: true })
            covered.GiveBack();
    }

    /// <summary>Lets the panel choose its focus anew next time.</summary>
    public void ForgetFocus(UiRect panel) => panels.GetValueOrDefault(panel)?.Focused = null;

    /// <summary>What a panel had before it was covered.</summary>
    private sealed class Panel(UiRect panel)
    {
        private readonly Dictionary<KvExButton, PadControl> shortcuts = [];
        private readonly Dictionary<Widget, Navigation> links = [];
        private bool stoppedSelection;

        public bool IsCovered { get; private set; }

        public SceneObject? Focused { get; set; }

        public void Take()
        {
            IsCovered = true;
            Focused = Focus.Current;
            shortcuts.Clear();
            foreach (var button in panel.Object.GetAllInTree<KvExButton>())
            {
                shortcuts.Add(button, button.joyButtonAction);
                button.joyButtonAction = PadControl.None;
            }
            links.Clear();
            foreach (var widget in panel.Object.GetAllInTree<Widget>())
            {
                links.Add(widget, widget.Navigation);
                widget.Navigation = new Navigation(NavigationMode.None);
            }
            if (panel.Object.Get<UISelectOnInput>() is not { } keeper)
                return;
            stoppedSelection = keeper.stopAutoSelection;
            keeper.stopAutoSelection = true;
        }

        public void GiveBack()
        {
            IsCovered = false;
            foreach (var (button, control) in shortcuts)
            {
                if (button.IsAlive())
                    button.joyButtonAction = control;
            }
            foreach (var (widget, navigation) in links)
            {
                if (widget.IsAlive())
                    widget.Navigation = navigation;
            }
            if (panel.Object.Get<UISelectOnInput>() is { } keeper)
                keeper.stopAutoSelection = stoppedSelection;
        }
    }
}
