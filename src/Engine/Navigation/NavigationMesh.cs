namespace Ironvale.Engine.Navigation;

/// <summary>
/// Where one can walk, baked from the shapes of a map, for walkers of several sizes. Queries take a walker's radius
/// and answer for the nearest baked size; without one, for the smallest.
/// </summary>
public sealed partial class NavigationMesh
{
    /// <summary>Answers every query with "nowhere".</summary>
    public static readonly NavigationMesh Empty = new([]);

    private readonly WalkerGraph[] graphs;
    private readonly PathFinder[] finders;
    private readonly List<Place> places = [];

    /// <param name="shapes">All that is solid on the map, the ground included.</param>
    /// <param name="settings">What counts as walkable.</param>
    /// <param name="area">The part of the ground plane to look at; by default all of it.</param>
    public NavigationMesh(IEnumerable<NavigationShape> shapes, NavigationSettings? settings = null, Rect? area = null)
    {
        this.settings = settings ?? NavigationSettings.Default;
        this.shapes = [.. shapes];
        grid = new FloorGrid(area ?? Around(this.shapes), this.settings.CellSize);
        builder = new FloorBuilder(grid, this.settings);
        islands = new IslandFilter(grid);
        clearance = new Clearance(grid);
        graphs = [.. this.settings.Radii.Select(radius => new WalkerGraph(grid, radius))];
        finders = [.. graphs.Select(graph => new PathFinder(graph))];
        changedFloors.Add(grid.All);
        ChangeTiles(grid.All);
        Update();
    }

    /// <summary>
    /// The mesh that agents walk on: the scene's, made by its <see cref="WalkableGround"/>, and empty without one.
    /// They take to a new one with the next frame.
    /// </summary>
    public static NavigationMesh Current { get; set; } = Empty;

    /// <summary>Grows with every change, after which paths may lead through walls.</summary>
    public int Version { get; private set; }

    /// <summary>
    /// Finds the way over the ground from one point to another. Points in the air stand for the ground below them,
    /// points beside walkable ground for its edge.
    /// </summary>
    /// <param name="from">In world space.</param>
    /// <param name="to">In world space.</param>
    /// <param name="path">Is filled.</param>
    /// <param name="areas">One bit for each area that may be used.</param>
    /// <param name="radius">The walker's.</param>
    public PathStatus FindPath(Vector3 from, Vector3 to, NavigationPath path, int areas = Layers.Everything, float radius = 0)
    {
        path.Clear();
        var graph = GraphFor(radius);
        if (Ground(graph, from, out var start) && Ground(graph, to, out var end))
            path.Set(FinderFor(graph).Find(start, end, areas, places) ? PathStatus.Complete : PathStatus.Partial, places);
        return path.Status;
    }

    /// <summary>The walkable point nearest to another one, if there is one within the reach.</summary>
    public bool FindNearest(Vector3 point, float reach, out Vector3 nearest, float radius = 0)
    {
        var isFound = GraphFor(radius).TryFind(point, reach, 1, out var place);
        nearest = place.Point;
        return isFound;
    }

    /// <summary>
    /// Whether one can't walk straight from one point to the other, for example because the first lies beside the mesh.
    /// </summary>
    public bool IsBlocked(Vector3 from, Vector3 to, float radius = 0)
    {
        // The start may hang in the air or, on hills, lie a little below the ground. From above, the first floor counts.
        const float fall = 0.001f;
        var graph = GraphFor(radius);
        var above = from + new Vector3(0, settings.Headroom * 0.9f, 0);
        return !graph.TryFind(above, settings.CellSize, fall, out var start)
            || !graph.Walk(start, new Vector2(to.X, to.Z), out _, out _);
    }

    internal WalkerGraph GraphFor(float radius)
    {
        var nearest = graphs[0];
        foreach (var graph in graphs)
        {
            if (MathF.Abs(graph.Radius - radius) < MathF.Abs(nearest.Radius - radius))
                nearest = graph;
        }
        return nearest;
    }

    internal PathFinder FinderFor(WalkerGraph graph) => finders[Array.IndexOf(graphs, graph)];

    /// <summary>The place that a point of a path stands for.</summary>
    internal static bool Ground(WalkerGraph graph, Vector3 point, out Place place)
    {
        // Thirty metres up count like three to the side.
        const float reach = 3;
        const float fall = 0.1f;
        // Whoever touches something stands beside the mesh, and not on what lies below a bridge.
        return graph.TryFind(point, graph.Radius, 1, out place) || graph.TryFind(point, reach + graph.Radius, fall, out place);
    }
}
