namespace Ironvale.Engine.Navigation;

/// <summary>
/// The walkable ground of a map, for walkers of several sizes. It is baked from the map's solid shapes. Queries use the
/// baked size that is nearest to the given radius; without a radius, the smallest.
/// </summary>
public sealed partial class NavigationMesh
{
    /// <summary>A mesh without walkable ground.</summary>
    public static readonly NavigationMesh Empty = new([]);

    private readonly WalkerGraph[] graphs;
    private readonly PathFinder[] finders;
    private readonly List<Place> places = [];
    private readonly List<NavigationMesh> copies = [];
    private readonly Rect? area;

    /// <param name="shapes">All solid shapes of the map, including the ground.</param>
    /// <param name="settings">Defines what is walkable.</param>
    /// <param name="area">The part of the map to bake; by default all of it.</param>
    public NavigationMesh(IEnumerable<NavigationShape> shapes, NavigationSettings? settings = null, Rect? area = null)
    {
        this.settings = settings ?? NavigationSettings.Default;
        this.shapes = [.. shapes];
        this.area = area;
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
    /// The mesh on which agents walk. A scene's <see cref="WalkableGround"/> creates it. When it is replaced, agents use the new
    /// one.
    /// </summary>
    public static NavigationMesh Current { get; set; } = Empty;

    /// <summary>Increases with every change. Paths found before a change may lead through walls.</summary>
    public int Version { get; private set; }

    /// <summary>
    /// Finds a path over the ground between two points. For points in the air the ground below is used, for points beside
    /// walkable ground its edge.
    /// </summary>
    /// <param name="from">The start in world space.</param>
    /// <param name="to">The destination in world space.</param>
    /// <param name="path">Receives the path.</param>
    /// <param name="areas">
    /// The kinds of ground that the path may cross, as a mask. Each shape of the map has a kind, a number from 0 to 31.
    /// </param>
    /// <param name="radius">The walker's radius.</param>
    public PathStatus FindPath(Vector3 from, Vector3 to, NavigationPath path, int areas = Layers.Everything, float radius = 0)
    {
        path.Clear();
        var graph = GraphFor(radius);
        if (Ground(graph, from, out var start) && Ground(graph, to, out var end))
            path.Set(FinderFor(graph).Find(start, end, areas, places) ? PathStatus.Complete : PathStatus.Partial, places);
        return path.Status;
    }

    /// <summary>
    /// Bakes another mesh of the map, for walkers of one size, without the holes around movable things that stand still, such as
    /// tanks. Later changes of the map's solid shapes are passed on to the new mesh. They take effect when its own
    /// <see cref="Update"/> is called.
    /// </summary>
    public NavigationMesh WithoutObstacles(float radius)
    {
        var copy = new NavigationMesh(shapes, settings with { Radii = [radius] }, area);
        copies.Add(copy);
        return copy;
    }

    /// <summary>
    /// Finds the walkable point that is nearest to another point. Returns false if there is none within the distance.
    /// </summary>
    public bool FindNearest(Vector3 point, float reach, out Vector3 nearest, float radius = 0)
    {
        var isFound = GraphFor(radius).TryFind(point, reach, 1, out var place);
        nearest = place.Point;
        return isFound;
    }

    /// <summary>
    /// Whether a walker can't go straight from one point to the other. Also true if the start isn't on walkable ground.
    /// </summary>
    public bool IsBlocked(Vector3 from, Vector3 to, float radius = 0)
    {
        // The start may be in the air or, on hills, slightly below the ground. So the search starts above it and takes
        // the first floor below.
        const float fall = 0.001f;
        var graph = GraphFor(radius);
        var above = from + new Vector3(0, settings.Headroom * 0.9f, 0);
        return !graph.TryFind(above, settings.CellSize, fall, out var start)
            || !graph.Walk(start, new Vector2(to.X, to.Z), out _, out _);
    }

    /// <summary>
    /// Whether a walker can go straight from one point to the other. For points in the air or beside walkable ground, it is the same
    /// ground as for <see cref="FindPath"/>.
    /// </summary>
    public bool IsOpen(Vector3 from, Vector3 to, float radius = 0)
    {
        var graph = GraphFor(radius);
        return Ground(graph, from, out var start) && Ground(graph, to, out var end) && graph.Sees(start, end, Layers.Everything);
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

    /// <summary>Finds the position on the mesh for the start or end of a path.</summary>
    internal static bool Ground(WalkerGraph graph, Vector3 point, out Place place)
    {
        // Distances downwards count only a tenth, so a point may be 30 metres above the ground.
        const float reach = 3;
        const float fall = 0.1f;
        // First looks within the walker's radius. Otherwise, a point on a bridge's edge could be moved to the ground
        // below the bridge.
        return graph.TryFind(point, graph.Radius, 1, out place) || graph.TryFind(point, reach + graph.Radius, fall, out place);
    }
}
