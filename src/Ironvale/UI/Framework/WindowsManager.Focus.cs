using Ironvale.Engine.Input;
using Ironvale.Engine.UI;

namespace Ironvale.UI.Framework;

/// <summary>Lets keys and pads reach only what lies on top: a covered panel is switched off for them and later finds everything as it was.</summary>
public sealed partial class WindowsManager
{
    private readonly Dictionary<UiRect, CoveredPanel> m_Covered = [];
    private readonly List<KvExButton> m_Buttons = [];
    private readonly List<Widget> m_List = [];

    /// <summary>Switches the current panel off for keys and pads.</summary>
    /// <param name="newPanel">What is about to cover it; null for a message box.</param>
    public void SaveNavigationAndRemove(UiRect? newPanel)
    {
        if (currentPanel is not { } panel)
            return;
        if (IsMenssageOnTop(newPanel))
            Background?.DisableButtons();
        if (!m_Covered.TryGetValue(panel, out var covered))
            m_Covered[panel] = covered = new CoveredPanel();
        // Under two boxes it is still covered once, or its switched-off state would be taken for its own.
        if (covered.IsCovered)
            return;
        covered.IsCovered = true;
        covered.Focus = Focus.Current;
        covered.TakeShortcuts(panel, m_Buttons);
        covered.TakeLinks(panel, m_List);
        if (panel.Object.Get<UISelectOnInput>() is { } keeper)
        {
            covered.StoppedSelection = keeper.stopAutoSelection;
            keeper.stopAutoSelection = true;
        }
    }

    /// <summary>Switches the current panel on again, with the focus where it was.</summary>
    public void RestoreNavigation()
    {
        if (currentPanel is not { } panel)
            return;
        if (!IsMenssageOnTop(panel))
            Background?.EnableButtons();
        var covered = m_Covered.GetValueOrDefault(panel);
        Focus.Set(covered?.Focus);
        if (covered is not { IsCovered: true })
            return;
        covered.IsCovered = false;
        covered.GiveBack();
        if (panel.Object.Get<UISelectOnInput>() is { } keeper)
            keeper.stopAutoSelection = covered.StoppedSelection;
    }

    /// <summary>Lets the current panel choose its focus anew next time.</summary>
    public void CleanSaveFocus()
    {
        if (currentPanel is not null && m_Covered.TryGetValue(currentPanel, out var covered))
            covered.Focus = null;
    }

    /// <summary>What a panel had before it was covered.</summary>
    private sealed class CoveredPanel
    {
        private readonly Dictionary<KvExButton, PadControl> shortcuts = [];
        private readonly Dictionary<Widget, Navigation> links = [];

        public bool IsCovered { get; set; }

        public SceneObject? Focus { get; set; }

        public bool StoppedSelection { get; set; }

        public void TakeShortcuts(UiRect panel, List<KvExButton> buttons)
        {
            shortcuts.Clear();
            buttons.Clear();
            panel.Object.GetAllInTree(buttons);
            foreach (var button in buttons)
            {
                shortcuts.Add(button, button.joyButtonAction);
                button.joyButtonAction = PadControl.None;
            }
        }

        public void TakeLinks(UiRect panel, List<Widget> widgets)
        {
            links.Clear();
            widgets.Clear();
            panel.Object.GetAllInTree(widgets);
            foreach (var widget in widgets)
            {
                links.Add(widget, widget.Navigation);
                widget.Navigation = new Navigation(NavigationMode.None);
            }
        }

        public void GiveBack()
        {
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
        }
    }
}
