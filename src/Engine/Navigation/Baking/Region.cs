namespace Ironvale.Engine.Navigation;

/// <summary>
/// A rectangle of cells within one tile whose floors are all connected: one can walk straight across it.
/// Neighbouring regions share a stretch of border.
/// </summary>
internal sealed class Region
{
    /// <summary>Its place in the graph's list, kept for life.</summary>
    public ushort Number { get; init; }

    public CellRange Cells;
    public byte Area;
    public readonly List<Border> Borders = [];

    /// <summary>What the running search knows about it.</summary>
    public SearchNode Node;
}

/// <summary>The line that one crosses on the way to the next region, as seen by the one who walks there.</summary>
internal readonly record struct Border(Region To, Vector2 Left, Vector2 Right);

/// <summary>How a search has reached a region.</summary>
internal struct SearchNode
{
    public int Search;
    public bool IsClosed;

    /// <summary>Metres walked to the entry.</summary>
    public float Cost;

    /// <summary>The same plus the straight line to the goal.</summary>
    public float Total;

    public Vector2 Entry;
    public Region? From;
    public int Border;
}
