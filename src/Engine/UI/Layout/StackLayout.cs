/*
 * Lays out children in a line, where Along decides between a row and a column. ContentLength
 * measures the children; Place shares out free space along the line and aligns or stretches them
 * across it. No measurements are stored, so each pass walks through NextChild again.
 */
namespace Ironvale.Engine.UI;

/// <summary>Places its children side by side, from left to right.</summary>
public sealed class RowLayout : StackLayout
{
    private protected override int Along => 0;
}

/// <summary>Places its children one below another.</summary>
public sealed class ColumnLayout : StackLayout
{
    private protected override int Along => 1;
}

public abstract class StackLayout : Layout
{
    public float Spacing { get; set; }

    /// <summary>
    /// Whether the children fill the whole height of the row, or width of the column. Otherwise each child gets only what it
    /// needs.
    /// </summary>
    public bool Stretches { get; set; } = true;

    private protected abstract int Along { get; }

    internal override float ContentLength(int axis)
    {
        var sum = 0f;
        var longest = 0f;
        var count = 0;
        for (var index = 0; NextChild(ref index) is { } child; count++)
        {
            var length = WantedLength(child, axis);
            sum += length;
            longest = MathF.Max(longest, length);
        }
        // Spacing lies only between children: three of length 50 with Spacing 10 need 170 along
        // the line, but 50 across it.
        return Padding.Sum(axis) + (axis == Along ? sum + Spacing * Math.Max(0, count - 1) : longest);
    }

    private protected override void Place(int axis)
    {
        var room = Rect.Size[axis] - Padding.Sum(axis);
        if (axis == Along)
            PlaceAlong(axis, room);
        else
            PlaceAcross(axis, room);
    }

    private void PlaceAcross(int axis, float room)
    {
        for (var index = 0; NextChild(ref index) is { } child;)
        {
            var length = Stretches ? room : MathF.Min(room, WantedLength(child, axis));
            child.PlaceInSlot(axis, Padding.Start(axis) + (room - length) * Align.Share(axis), length);
        }
    }

    private void PlaceAlong(int axis, float room)
    {
        // The extra Spacing balances the one subtracted after the last child. With room 300,
        // Spacing 10 and two children of 100, 90 is left; Grow values 1 and 2 turn it into 30 and
        // 60. If left is negative, nothing grows and the children overflow.
        var left = room + Spacing;
        var shares = 0f;
        for (var index = 0; NextChild(ref index) is { } child;)
        {
            left -= LengthAlong(child, axis) + Spacing;
            shares += child.Object.Get<LayoutItem>()?.Grow ?? 0;
        }
        var at = Padding.Start(axis) + (shares > 0 ? 0 : left * Align.Share(axis));
        for (var index = 0; NextChild(ref index) is { } child;)
        {
            var length = LengthAlong(child, axis);
            if (shares > 0 && left > 0)
                length += left * (child.Object.Get<LayoutItem>()?.Grow ?? 0) / shares;
            child.PlaceInSlot(axis, at, length);
            at += length + Spacing;
        }
    }

    /// <summary>
    /// A growing child counts with its minimum, not its content. Both loops of PlaceAlong must use
    /// this same length, or left wouldn't match the placed children.
    /// </summary>
    private static float LengthAlong(UiRect child, int axis) =>
        child.Object.Get<LayoutItem>() is { Grow: > 0 } item ? item.Minimum(axis) : WantedLength(child, axis);
}
