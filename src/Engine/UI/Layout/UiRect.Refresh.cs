namespace Ironvale.Engine.UI;

public sealed partial class UiRect
{
    // Where the anchors last put the object. When it stands elsewhere, somebody moved it.
    [Authored] private Vector2 written;

    private SceneObject? above;
    private UiRect? parent;
    private bool adopted;
    private Vector2 parentSize = new(float.NaN);
    private Vector2 parentPivot;
    private Vector2 size;
    private Vector2 reportedSize = new(float.NaN);

    // Where a layout last put it: from the left or the top, and how long.
    private Vector2 slotStart = new(float.NaN);
    private Vector2 slotLength = new(float.NaN);

    /// <summary>Brings size and position up to date with the parent, and takes over where somebody moved the object.</summary>
    internal void Refresh()
    {
        FindParent();
        parent?.Refresh();
        Follow();
    }

    /// <summary>The same for a walk from the top down, which has refreshed the parent already.</summary>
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

    /// <summary>Tells the listeners when the size is not the one they know.</summary>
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

    // What the pivot keeps its distance from, seen from the parent's pivot.
    private Vector2 AnchorPoint() => parentSize * (anchorMin + pivot * (anchorMax - anchorMin) - parentPivot);

    private static Vector2 Flat(Vector3 point) => new(point.X, point.Y);
}
