namespace Ironvale.Engine.UI;

/// <summary>Settings of one child of a layout.</summary>
public sealed class LayoutItem : Component
{
    public float MinWidth { get; set; }

    public float MinHeight { get; set; }

    /// <summary>
    /// How much of the remaining space in a row or column the child gets, in proportion to the values of the other children; 0
    /// for none. A child with a value above 0 can shrink to its minimum.
    /// </summary>
    public float Grow { get; set; }

    /// <summary>Whether the layout ignores the child, so that its anchors determine its position.</summary>
    public bool IsIgnored { get; set; }

    internal float Minimum(int axis) => axis == 0 ? MinWidth : MinHeight;
}
