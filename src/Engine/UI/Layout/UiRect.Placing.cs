namespace Ironvale.Engine.UI;

public sealed partial class UiRect
{
    /// <summary>Makes the rectangle fill its parent, except for the margins.</summary>
    public UiRect Fill(Edges margins = default)
    {
        anchorMin = Vector2.Zero;
        anchorMax = Vector2.One;
        SetOffsets(new Vector2(margins.Left, margins.Bottom), new Vector2(-margins.Right, -margins.Top));
        return this;
    }

    /// <summary>
    /// Places a corner, side or the centre of the rectangle at the same point of its parent. X and y move it inwards; along an
    /// axis on which it is centred, they move it right or up.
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

    /// <summary>Sets the distance from the parent's left side, and the width.</summary>
    public void PlaceFromLeft(float inset, float width) => PlaceFromStart(0, inset, width);

    /// <summary>Sets the distance from the parent's top, and the height.</summary>
    public void PlaceFromTop(float inset, float height) => PlaceFromStart(1, inset, height);

    /// <summary>
    /// Places the rectangle in a layout. Layouts call it in every frame; it does nothing while start and length are unchanged, so
    /// that the object can be animated in its place.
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

    // Axis 0 starts at the left side, axis 1 at the top.
    private void PlaceFromStart(int axis, float inset, float length)
    {
        Refresh();
        anchorMin[axis] = anchorMax[axis] = axis;
        spread[axis] = length;
        place[axis] = axis == 0 ? inset + pivot.X * length : -inset - (1 - pivot.Y) * length;
        Arrange();
    }

    /// <summary>Sets the width (axis 0) or height (axis 1).</summary>
    internal void SetLength(int axis, float length)
    {
        var wanted = Size;
        if (wanted[axis] == length)
            return;
        wanted[axis] = length;
        Size = wanted;
    }
}
