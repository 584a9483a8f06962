namespace Ironvale.Engine.UI;

public partial class Widget
{
    // How strongly the widget shows the pointer, a press and the focus, and its opacity, all from 0 to 1. They change in real
    // time, so also while the game is paused.
    private float hoverShown;
    private float pressShown;
    private float focusShown;
    private float opacity = 1;

    private bool wasShown;

    /// <summary>The graphic that becomes brighter under the pointer and darker while pressed.</summary>
    public Graphic? TargetGraphic { get; set; }

    /// <summary>
    /// The widget that has the ring around it while this one has the focus; null for this one. An area whose use presses a button
    /// names that button here.
    /// </summary>
    public Widget? RingBearer { get; set; }

    /// <summary>The opacity of the widget, which is lower while it is disabled.</summary>
    internal float Opacity => opacity;

    /// <summary>The opacity of all objects that the widget contains.</summary>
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

    /// <summary>
    /// Whether the ring around the widget is shown. It marks the focus for players with keys or a gamepad; with a mouse
    /// it isn't needed.
    /// </summary>
    private protected virtual bool ShowsRing => UiInput.ShowsFocus && Focus.Current.Alive()?.Get<Widget>() is { } focused
        && (focused.RingBearer ?? focused) == this;

    /// <summary>Changes a value gradually. If the widget has just appeared, the value is set immediately.</summary>
    private protected void Approach(ref float shown, float goal) =>
        shown = wasShown ? Numbers.MoveTowards(shown, goal, Clock.RealFrameTime / Theme.StateSeconds) : goal;

    /// <summary>Draws the ring that marks the focused widget.</summary>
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
