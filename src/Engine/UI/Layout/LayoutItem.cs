namespace Ironvale.Engine.UI;

/// <summary>What one child of a layout wants for itself.</summary>
public sealed class LayoutItem : Component
{
    public float MinWidth { get; set; }

    public float MinHeight { get; set; }

    /// <summary>
    /// Its share of the room that is left in a row or column; 0 takes none. One that grows may be as short as its minimum.
    /// </summary>
    public float Grow { get; set; }

    /// <summary>Takes no slot: it stands where its anchors say.</summary>
    public bool IsIgnored { get; set; }

    internal float Minimum(int axis) => axis == 0 ? MinWidth : MinHeight;
}
