namespace Ironvale.Engine.Navigation;

/// <summary>
/// A rectangle of connected walkable ground that can be crossed in a straight line. It lies within one tile, a
/// square part of the map. Neighbouring regions are connected by borders.
/// </summary>
internal sealed class Region
{
    /// <summary>The region's index in the list of regions. It never changes.</summary>
    public ushort Number { get; init; }

    public CellRange Cells;
    public byte Area;
    public readonly List<Border> Borders = [];

    /// <summary>What the latest path search has found out about this region.</summary>
    public SearchNode Node;
}

/// <summary>The line between a region and the next one. Left and right are as seen when crossing it.</summary>
internal readonly record struct Border(Region To, Vector2 Left, Vector2 Right);

/// <summary>How a search has reached a region.</summary>
internal struct SearchNode
{
    public int Search;
    public bool IsClosed;

    /// <summary>The metres walked to the entry.</summary>
    public float Cost;

    public Vector2 Entry;
    public Region? From;
    public int Border;
}
