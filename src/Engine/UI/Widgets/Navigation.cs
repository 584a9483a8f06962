namespace Ironvale.Engine.UI;

public enum NavigationMode
{
    /// <summary>The focus can't leave the widget with keys, and automatic navigation doesn't find it.</summary>
    None,

    /// <summary>The focus moves to the nearest widget in the direction.</summary>
    Automatic,

    /// <summary>
    /// As <see cref="Automatic"/>, but left and right don't move the focus, so that they can have another effect.
    /// </summary>
    UpAndDown,

    /// <summary>The focus moves to the widgets that are set.</summary>
    Explicit,
}

/// <summary>Where the focus goes from a widget when the player presses a direction.</summary>
public readonly record struct Navigation(
    NavigationMode Mode, Widget? Up = null, Widget? Down = null, Widget? Left = null, Widget? Right = null)
{
    internal Widget? Find(Widget from, Direction direction) => Mode switch
    {
        NavigationMode.Explicit => direction switch
        {
            Direction.Up => Up,
            Direction.Down => Down,
            Direction.Left => Left,
            Direction.Right => Right,
            _ => null,
        },
        NavigationMode.Automatic => FindNearest(from, direction),
        NavigationMode.UpAndDown when direction is Direction.Up or Direction.Down => FindNearest(from, direction),
        _ => null,
    };

    // Added to the distance of widgets that aren't straight ahead, so that widgets straight ahead always come first. It is longer
    // than any screen.
    private const float SideStep = 1e5f;

    private static Widget? FindNearest(Widget from, Direction direction)
    {
        var axis = direction is Direction.Left or Direction.Right ? 0 : 1;
        var sign = direction is Direction.Right or Direction.Up ? 1 : -1;
        var nearest = (Widget?)null;
        var shortest = float.MaxValue;
        var start = from.Rect.ScreenArea;
        var list = from.Object.GetInAncestors<ScrollView>();
        foreach (var widget in Widget.Shown)
        {
            if (widget == from || widget.Navigation.Mode == NavigationMode.None || !widget.IsInteractable
                || !Focus.MayHave(widget.Object))
                continue;
            var area = widget.Rect.ScreenArea;
            var ahead = (area.Centre - start.Centre)[axis] * sign - (area.Size + start.Size)[axis] / 2;
            // Neighbouring widgets may overlap slightly, for example while one is enlarged.
            if (ahead < -0.1f * start.Size[axis])
                continue;
            var other = widget.Object.GetInAncestors<ScrollView>();
            // Between a list and what lies around it, the whole list counts, because its only item may lie at its other end.
            var aside = other == list ? Gap(start, area, 1 - axis)
                : Gap(list?.Viewport?.ScreenArea ?? start, other?.Viewport?.ScreenArea ?? area, 1 - axis);
            var drift = MathF.Abs((area.Centre - start.Centre)[1 - axis]);
            var length = ahead + aside * 3 + drift * 0.3f + (aside > 0 ? SideStep : 0);
            // The focus leaves a list only if the list has no item ahead.
            if (list is not null && other != list)
                length += 2 * SideStep;
            if (length < shortest)
            {
                nearest = widget;
                shortest = length;
            }
        }
        return nearest;
    }

    // The free space between two rectangles along an axis.
    private static float Gap(Rect a, Rect b, int axis) => axis == 0
        ? MathF.Max(0, MathF.Max(a.X - b.MaxX, b.X - a.MaxX))
        : MathF.Max(0, MathF.Max(a.Y - b.MaxY, b.Y - a.MaxY));
}
