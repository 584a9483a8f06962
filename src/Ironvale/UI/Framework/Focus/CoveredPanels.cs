using Ironvale.Engine.UI;

namespace Ironvale.UI.Framework;

/// <summary>
/// The panels that are covered. Nothing on them can have the focus, and the shortcuts of their buttons rest. When a panel is
/// uncovered, its focus is restored.
/// </summary>
internal sealed class CoveredPanels
{
    private readonly Dictionary<UiRect, Panel> m_panels = [];

    /// <summary>Whether an object belongs to a covered panel.</summary>
    public bool Hides(SceneObject part)
    {
        for (var above = part; above is not null; above = above.Parent)
        {
            if (above.Get<UiRect>() is { } rect && m_panels.TryGetValue(rect, out var panel))
                return panel.IsCovered;
        }
        return false;
    }

    /// <summary>Covers a panel. If it is covered already, nothing changes.</summary>
    public void Cover(UiRect rect)
    {
        if (!m_panels.TryGetValue(rect, out var panel))
            m_panels[rect] = panel = new Panel(rect.Object.Get<UiGroup>() ?? rect.Object.Add<UiGroup>());
        if (panel.IsCovered)
            return;
        panel.IsCovered = true;
        panel.Focused = Focus.Current;
        rect.Object.Get<UISelectOnInput>()?.RememberSelected();
        // A player who changes from the mouse to keys would otherwise use the covered panel.
        Focus.Set(null);
        panel.TakesFocus = panel.Group.TakesFocus;
        panel.Group.TakesFocus = false;
    }

    /// <summary>Uncovers a panel and restores its focus. If it was never covered, nothing has the focus.</summary>
    public void Uncover(UiRect rect)
    {
        var panel = m_panels.GetValueOrDefault(rect);
        if (panel is { IsCovered: true })
        {
            panel.IsCovered = false;
            panel.Group.TakesFocus = panel.TakesFocus;
        }
        Focus.Set(panel?.Focused);
    }

    /// <summary>Forgets a panel's focus, so that the panel chooses it anew when it is uncovered.</summary>
    public void ForgetFocus(UiRect rect) => m_panels.GetValueOrDefault(rect)?.Focused = null;

    private sealed class Panel(UiGroup group)
    {
        public UiGroup Group => group;

        public bool IsCovered { get; set; }

        /// <summary>Whether the panel takes the focus while it isn't covered.</summary>
        public bool TakesFocus { get; set; }

        public SceneObject? Focused { get; set; }
    }
}
