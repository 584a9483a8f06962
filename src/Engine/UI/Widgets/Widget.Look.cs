namespace Ironvale.Engine.UI;

public partial class Widget
{
    // How far each state shows, from 0 to 1. They run in real time, also while the game is paused.
    private float hoverShown;
    private float pressShown;
    private float focusShown;
    private float opacity = 1;
    private bool wasShown;

    /// <summary>Brightens under the pointer and darkens under a press.</summary>
    public Graphic? TargetGraphic { get; set; }

    /// <summary>Pales while it is switched off.</summary>
    internal float Opacity => opacity;

    /// <summary>That of everything on it.</summary>
    internal virtual float ContentOpacity => opacity;

    protected internal override void OnLateFrame()
    {
        var usable = IsInteractable;
        Approach(ref hoverShown, usable && IsHovered ? 1 : 0);
        Approach(ref pressShown, usable && IsPressed ? 1 : 0);
        Approach(ref focusShown, usable && ShowsRing ? 1 : 0);
        Approach(ref opacity, Interactable ? 1 : Theme.DisabledOpacity);
        wasShown = true;
        if (TargetGraphic is { } graphic)
            graphic.Shade = 1 + hoverShown * Theme.HoverLight - pressShown * Theme.PressShade;
    }

    /// <summary>Whoever uses a mouse sees what it is doing; keys and pads need the ring.</summary>
    private protected virtual bool ShowsRing => IsFocused && UiInput.ShowsFocus;

    /// <summary>Moves a value towards its goal as fast as states change; a widget that just appeared is there at once.</summary>
    private protected void Approach(ref float shown, float goal) =>
        shown = wasShown ? Numbers.MoveTowards(shown, goal, Clock.RealFrameTime / Theme.StateSeconds) : goal;

    /// <summary>The ring that shows where keys and pads are.</summary>
    internal void DrawFocus(DrawList list)
    {
        if (focusShown <= 0)
            return;
        var area = Rect.Area;
        var gap = Theme.FocusGap + (1 - focusShown) * 6;
        var ring = new Rect(area.X - gap, area.Y - gap, area.Width + 2 * gap, area.Height + 2 * gap);
        var radius = (TargetGraphic as Panel)?.Style.Radius + gap ?? Theme.Radius;
        var colour = Theme.Accent.WithAlpha(focusShown);
        list.Box(ring, radius, colour, colour, ring: 2);
        var glow = colour.WithAlpha(focusShown * 0.35f);
        list.Box(ring, radius, glow, glow, soft: 10, ring: 3);
    }
}
