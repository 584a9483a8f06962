namespace Ironvale.Engine.UI;

public sealed partial class UiRect
{
    // The position to which the anchors last moved the object. If the object is elsewhere, other code has moved it.
    private Vector2 written;

    private SceneObject? above;
    private UiRect? parent;
    private bool adopted;
    private Vector2 parentSize = new(float.NaN);
    private Vector2 parentPivot;
    private Vector2 size;
    private Vector2 reportedSize = new(float.NaN);

    // The slot in which a layout last placed the rectangle: the distance from the left or top, and the length.
    private Vector2 slotStart = new(float.NaN);
    private Vector2 slotLength = new(float.NaN);

    /// <summary>Updates size and position after a change of the parent, or after other code has moved the object.</summary>
    internal void Refresh()
    {
        FindParent();
        parent?.Refresh();
        Follow();
    }

    /// <summary>Like <see cref="Refresh"/>, but for loops that have already updated the parent.</summary>
    internal void RefreshInWalk()
    {
        FindParent();
        Follow();
    }

    private void FindParent()
    {
        var isNew = Object.Parent != above;
        if (isNew || parent is null || parent.IsDestroyed)
        {
            above = Object.Parent;
            parent = Object.Parent?.Get<UiRect>();
        }
        adopted |= isNew;
    }

    private void Follow()
    {
        var moved = Flat(Object.LocalPosition) != written;
        var (newSize, newPivot) = parent is null ? (Vector2.Zero, Vector2.Zero) : (parent.size, parent.pivot);
        if (newSize == parentSize && newPivot == parentPivot && !moved && !adopted)
            return;
        if (adopted || float.IsNaN(parentSize.X))
        {
            parentSize = newSize;
            parentPivot = newPivot;
            slotStart = new Vector2(float.NaN);
        }
        if (moved)
            place = Flat(Object.LocalPosition) - AnchorPoint();
        parentSize = newSize;
        parentPivot = newPivot;
        adopted = false;
        Arrange();
    }

    /// <summary>Raises <see cref="SizeChanged"/> if the size has changed since the last call.</summary>
    internal bool ReportSize()
    {
        if (size == reportedSize)
            return false;
        reportedSize = size;
        SizeChanged.Raise();
        return true;
    }

    private void Change(ref Vector2 setting, Vector2 value)
    {
        Refresh();
        if (setting == value)
            return;
        setting = value;
        Arrange();
    }

    private void SetOffsets(Vector2 min, Vector2 max)
    {
        Refresh();
        spread = max - min;
        place = min + pivot * spread;
        Arrange();
    }

    private void Arrange()
    {
        size = parentSize * (anchorMax - anchorMin) + spread;
        written = AnchorPoint() + place;
        Object.LocalPosition = new Vector3(written, Object.LocalPosition.Z);
    }

    // The point from which the pivot's distance is measured, relative to the parent's pivot.
    private Vector2 AnchorPoint() => parentSize * (anchorMin + pivot * (anchorMax - anchorMin) - parentPivot);

    private static Vector2 Flat(Vector3 point) => new(point.X, point.Y);
}
