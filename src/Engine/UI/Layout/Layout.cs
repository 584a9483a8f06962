namespace Ironvale.Engine.UI;

/// <summary>
/// Places the active children of its object at the end of every frame. All widths are computed before the heights,
/// because the height of wrapped text depends on its width.
/// </summary>
public abstract class Layout : Component
{
    private UiRect? rect;

    /// <summary>The free space at the edges.</summary>
    public Edges Padding { get; set; }

    /// <summary>Where the children are placed if there is more space than they need.</summary>
    public Align Align { get; set; } = Align.TopLeft;

    /// <summary>Whether the rectangle becomes as wide as its content.</summary>
    public bool FitsWidth { get; set; }

    /// <summary>Whether the rectangle becomes as high as its content.</summary>
    public bool FitsHeight { get; set; }

    public UiRect Rect => rect ??= Object.Require<UiRect>();

    /// <summary>
    /// Lays out everything below a rectangle now instead of at the end of the frame. Returns whether any size has
    /// changed.
    /// </summary>
    public static bool Rebuild(UiRect root)
    {
        root.Refresh();
        Arrange(root.Object, 0);
        Arrange(root.Object, 1);
        return Report(root.Object);
    }

    /// <summary>The length of the content including the padding. Axis 0 is the width, axis 1 the height.</summary>
    internal abstract float ContentLength(int axis);

    /// <summary>Places the children along an axis.</summary>
    private protected abstract void Place(int axis);

    /// <summary>
    /// The length that a child needs: that of its content, but at least its minimum. Without either, its present length.
    /// </summary>
    private protected static float WantedLength(UiRect child, int axis)
    {
        var minimum = child.Object.Get<LayoutItem>()?.Minimum(axis) ?? 0;
        for (var i = 0; i < child.Object.Components.Count; i++)
        {
            var component = child.Object.Components[i];
            if (component is Layout { IsRunning: true } layout)
                return MathF.Max(minimum, layout.ContentLength(axis));
            if (component is Label { IsRunning: true } label)
                return MathF.Max(minimum, axis == 0 ? MathF.Ceiling(label.Measure().X) : label.Measure(child.Size.X).Y);
        }
        return minimum > 0 ? minimum : child.Size[axis];
    }

    /// <summary>Returns the next child that takes part in the layout, or null after the last one.</summary>
    private protected UiRect? NextChild(ref int index)
    {
        while (index < Object.Children.Count)
        {
            var child = Object.Children[index++];
            if (child.Active && child.Get<UiRect>() is { } found && child.Get<LayoutItem>() is not { IsIgnored: true })
                return found;
        }
        return null;
    }

    private static void Arrange(SceneObject o, int axis)
    {
        if (!o.ActiveInTree || o.Get<UiRect>() is not { } rect)
            return;
        rect.RefreshInWalk();
        if (o.Get<Layout>() is { IsRunning: true } layout)
        {
            if (axis == 0 ? layout.FitsWidth : layout.FitsHeight)
                rect.SetLength(axis, layout.ContentLength(axis));
            layout.Place(axis);
        }
        for (var i = 0; i < o.Children.Count; i++)
            Arrange(o.Children[i], axis);
    }

    private static bool Report(SceneObject o)
    {
        if (!o.ActiveInTree || o.Get<UiRect>() is not { } rect)
            return false;
        var changed = rect.ReportSize();
        // A component that is notified of the new size may add or remove children, which a foreach loop wouldn't allow.
        for (var i = 0; i < o.Children.Count; i++)
            changed |= Report(o.Children[i]);
        return changed;
    }
}
