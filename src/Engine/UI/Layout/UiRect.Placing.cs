namespace Ironvale.Engine.UI;

public sealed partial class UiRect
{
    /// <summary>Fills the parent but for these margins.</summary>
    public UiRect Fill(Edges margins = default)
    {
        anchorMin = Vector2.Zero;
        anchorMax = Vector2.One;
        SetOffsets(new Vector2(margins.Left, margins.Bottom), new Vector2(-margins.Right, -margins.Top));
        return this;
    }

    /// <summary>
    /// Stands with its own corner, edge or middle at the same one of the parent, moved inwards by x and y;
    /// from the middle, x moves it right and y up.
    /// </summary>
    public UiRect At(Align corner, float x, float y, float width, float height)
    {
        var fraction = corner.Fraction();
        anchorMin = fraction;
        anchorMax = fraction;
        pivot = fraction;
        spread = new Vector2(width, height);
        place = new Vector2(fraction.X == 1 ? -x : x, fraction.Y == 1 ? -y : y);
        Refresh();
        Arrange();
        return this;
    }

    /// <summary>Fixes its left edge so far from the parent's, with that width; up and down nothing changes.</summary>
    public void PlaceFromLeft(float inset, float width) => PlaceFromStart(0, inset, width);

    /// <summary>Fixes its top edge so far below the parent's, with that height; sideways nothing changes.</summary>
    public void PlaceFromTop(float inset, float height) => PlaceFromStart(1, inset, height);

    /// <summary>
    /// For layouts, which call this in every frame: does nothing while the slot is the same, so that an item can hop
    /// or shake in its place.
    /// </summary>
    internal void PlaceInSlot(int axis, float start, float length)
    {
        RefreshInWalk();
        if (slotStart[axis] == start && slotLength[axis] == length && spread[axis] == length
            && anchorMin[axis] == anchorMax[axis])
            return;
        slotStart[axis] = start;
        slotLength[axis] = length;
        PlaceFromStart(axis, start, length);
    }

    // The start is the left edge along axis 0 and the top edge along axis 1.
    private void PlaceFromStart(int axis, float inset, float length)
    {
        Refresh();
        anchorMin[axis] = anchorMax[axis] = axis;
        spread[axis] = length;
        place[axis] = axis == 0 ? inset + pivot.X * length : -inset - (1 - pivot.Y) * length;
        Arrange();
    }

    /// <summary>Sets the width (axis 0) or height alone.</summary>
    internal void SetLength(int axis, float length)
    {
        var wanted = Size;
        if (wanted[axis] == length)
            return;
        wanted[axis] = length;
        Size = wanted;
    }
}
