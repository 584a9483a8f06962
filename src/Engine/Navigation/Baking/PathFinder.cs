namespace Ironvale.Engine.Navigation;

/// <summary>
/// Finds a path: first the sequence of regions, the walkable rectangles of the map, then the shortest line through the borders
/// between them.
/// </summary>
internal sealed partial class PathFinder(WalkerGraph graph)
{
    private readonly PriorityQueue<Region, float> open = new(1024);
    private readonly List<Border> passage = new(64);
    private int search;

    /// <summary>
    /// Fills the list with the corners of the path, including its start and end. Returns false when the destination can't
    /// be reached; the path then ends at the nearest place.
    /// </summary>
    public bool Find(Place from, Place to, int areas, List<Place> corners)
    {
        corners.Clear();
        if (graph.Sees(from, to, areas))
        {
            corners.Add(from);
            corners.Add(to);
            return true;
        }
        var goal = graph.RegionOf(to.Floor);
        var last = Search(graph.RegionOf(from.Floor), from.Flat, goal, to.Flat, areas);
        CollectPassage(last);
        Pull(from, last == goal ? to : graph.PlaceIn(last, to.Flat), corners);
        Shorten(corners, areas);
        return last == goal;
    }

    /// <summary>
    /// Searches from the start. Returns the destination's region, or the reachable one that is nearest to it.
    /// </summary>
    private Region Search(Region start, Vector2 from, Region goal, Vector2 to, int areas)
    {
        search++;
        open.Clear();
        start.Node = new SearchNode { Search = search, Entry = from };
        open.Enqueue(start, 0);
        var nearest = start;
        var nearestDistance = float.PositiveInfinity;
        while (open.TryDequeue(out var region, out _))
        {
            if (region == goal)
                return goal;
            if (region.Node.IsClosed)
                continue;
            region.Node.IsClosed = true;
            var distance = Vector2.Distance(to, ClosestPoint(region, to));
            if (distance < nearestDistance)
            {
                nearest = region;
                nearestDistance = distance;
            }
            for (var i = 0; i < region.Borders.Count; i++)
                Reach(region, i, to, areas);
        }
        return nearest;
    }

    private void Reach(Region region, int border, Vector2 goal, int areas)
    {
        var (next, left, right) = region.Borders[border];
        if (!Layers.Contains(areas, next.Area))
            return;
        var entry = Crossing(region.Node.Entry, goal, left, right);
        var cost = region.Node.Cost + Vector2.Distance(region.Node.Entry, entry);
        ref var node = ref next.Node;
        if (node.Search == search && (node.IsClosed || node.Cost <= cost))
            return;
        node = new SearchNode { Search = search, Cost = cost, Entry = entry, From = region, Border = border };
        open.Enqueue(next, cost + Vector2.Distance(entry, goal));
    }

    private void CollectPassage(Region last)
    {
        passage.Clear();
        for (var region = last; region.Node.From is { } from; region = from)
            passage.Add(from.Borders[region.Node.Border]);
        passage.Reverse();
    }

    /// <summary>
    /// The point at which the straight line towards the destination crosses the border. If the line passes beside the border,
    /// returns the border's end on that side. If the line leads away from the border or runs parallel to it, returns the border's
    /// point nearest to the start of the line.
    /// </summary>
    private static Vector2 Crossing(Vector2 from, Vector2 goal, Vector2 left, Vector2 right)
    {
        var way = goal - from;
        var border = right - left;
        var across = way.X * border.Y - way.Y * border.X;
        if (MathF.Abs(across) < 1e-6f)
            return Vector2.Clamp(from, Vector2.Min(left, right), Vector2.Max(left, right));
        var away = left - from;
        var isAhead = (away.X * border.Y - away.Y * border.X) / across >= 0;
        var along = (away.X * way.Y - away.Y * way.X) / across;
        return isAhead
            ? left + border * Math.Clamp(along, 0, 1)
            : Vector2.Clamp(from, Vector2.Min(left, right), Vector2.Max(left, right));
    }

    private Vector2 ClosestPoint(Region region, Vector2 to)
    {
        var corner = graph.Grid.Corner + new Vector2(region.Cells.MinX, region.Cells.MinZ) * graph.Grid.CellSize;
        return Vector2.Clamp(to, corner, corner + new Vector2(region.Cells.Width, region.Cells.Depth) * graph.Grid.CellSize);
    }
}
