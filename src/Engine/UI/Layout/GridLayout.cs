namespace Ironvale.Engine.UI;

/// <summary>Places its children in cells of equal size, in rows from top to bottom.</summary>
public sealed class GridLayout : Layout
{
    public Vector2 CellSize { get; set; } = new(100);

    public Vector2 Spacing { get; set; }

    /// <summary>
    /// The number of cells per row; 0 for as many as fit, or for a single row if <see cref="Layout.FitsWidth"/> is true.
    /// </summary>
    public int Columns { get; set; }

    internal override float ContentLength(int axis)
    {
        var count = Count();
        var columns = ColumnsFor(count);
        var cells = axis == 0 ? columns : (count + columns - 1) / columns;
        return Padding.Sum(axis) + cells * (CellSize[axis] + Spacing[axis]) - (cells > 0 ? Spacing[axis] : 0);
    }

    private protected override void Place(int axis)
    {
        var columns = ColumnsFor(Count());
        var free = Rect.Size[axis] - ContentLength(axis);
        var start = Padding.Start(axis) + free * Align.Share(axis);
        for (int index = 0, cell = 0; NextChild(ref index) is { } child; cell++)
        {
            var place = axis == 0 ? cell % columns : cell / columns;
            child.PlaceInSlot(axis, start + place * (CellSize[axis] + Spacing[axis]), CellSize[axis]);
        }
    }

    private int Count()
    {
        var count = 0;
        for (var index = 0; NextChild(ref index) is not null;)
            count++;
        return count;
    }

    private int ColumnsFor(int count)
    {
        // The tolerance prevents a rounding error from leaving out the last cell of a row.
        var fitting = (int)((Rect.Size.X - Padding.Sum(0) + Spacing.X) / (CellSize.X + Spacing.X) + 0.001f);
        var columns = Columns > 0 ? Columns : FitsWidth ? count : fitting;
        return Math.Clamp(columns, 1, Math.Max(1, count));
    }
}
