namespace Ironvale.Engine.Navigation;

public sealed partial class NavigationAgent
{
    // The shortest time in seconds between two searches, for agents whose destination changes all the time.
    private const float SearchPause = 0.25f;

    // The largest distance in metres between a destination and the mesh.
    private const float FarthestEdge = 30;

    private readonly List<Place> corners = new(32);
    private WalkerGraph? graph;
    private Place place;
    private Vector3 destination;
    private bool hasDestination;
    private bool needsPath;
    private bool isPathSpoilt;
    private double lastSearch = double.NegativeInfinity;
    private int nextCorner;

    /// <summary>
    /// Where the agent goes. The path is found in this frame or soon after. For points beside the mesh its nearest edge
    /// is used, for points in the air the ground below. Setting it does nothing while the agent isn't on the mesh.
    /// </summary>
    public Vector3 Destination
    {
        get => hasDestination ? destination : NextPosition;
        set
        {
            if (!IsOnMesh || (hasDestination && destination == value && (needsPath || HasPath)))
                return;
            destination = value;
            hasDestination = needsPath = true;
        }
    }

    /// <summary>Whether the path to the latest destination hasn't been found yet.</summary>
    public bool IsPathPending => needsPath;

    /// <summary>
    /// Whether the agent has a way to go, even if it is stopped. False when it has arrived or when there is no path.
    /// </summary>
    public bool HasPath => nextCorner < corners.Count;

    /// <summary>The next corner of the path; the agent's own position if there is no path.</summary>
    public Vector3 SteeringTarget => HasPath ? corners[nextCorner].Point : NextPosition;

    /// <summary>
    /// The length of the remaining path in metres: 0 without a destination, and infinite while the path is pending or if none was
    /// found.
    /// </summary>
    public float RemainingDistance
    {
        get
        {
            if (!hasDestination)
                return 0;
            if (needsPath || corners.Count == 0)
                return float.PositiveInfinity;
            var next = Math.Min(nextCorner, corners.Count - 1);
            var distance = Vector3.Distance(place.Point, corners[next].Point);
            for (; next + 1 < corners.Count; next++)
                distance += Vector3.Distance(corners[next].Point, corners[next + 1].Point);
            return distance;
        }
    }

    /// <summary>Removes the destination; the agent stops.</summary>
    public void ClearPath()
    {
        corners.Clear();
        nextCorner = 0;
        hasDestination = needsPath = false;
    }

    /// <summary>Finds the agent's position and path again after the mesh has changed.</summary>
    internal void FollowMesh()
    {
        if (IsOnMesh)
            ChangeGraph();
        else
            Stand(Position);
    }

    /// <summary>
    /// Finds the agent's place on the present mesh. The mesh has separate walkable areas for small and large agents.
    /// </summary>
    private void ChangeGraph()
    {
        var found = OwnGraph;
        graph = NavigationMesh.Ground(found, place.Point, out place) ? found : null;
        needsPath = isPathSpoilt = hasDestination;
        if (!IsOnMesh)
            Halt();
    }

    /// <summary>
    /// Whether a path must be searched now. Not if there is nothing to search, if the last search was too recent, or if
    /// the old path could be adjusted to the new destination.
    /// </summary>
    internal bool WantsSearch()
    {
        if (!needsPath || !IsOnMesh)
            return false;
        if (HasPath && !isPathSpoilt && BendPath())
        {
            needsPath = false;
            return false;
        }
        // After one failed adjustment, no other is tried until the next search. Otherwise an agent that follows something
        // around a corner would try it in each frame.
        isPathSpoilt = true;
        return Clock.HasPassed(lastSearch, SearchPause);
    }

    private bool BendPath()
    {
        var beforeLast = nextCorner == corners.Count - 1 ? place : corners[^2];
        if (!NavigationMesh.Ground(graph!, destination, out var end) || !graph!.Sees(beforeLast, end, Layers.Everything))
            return false;
        corners[^1] = end;
        return true;
    }

    internal void Search()
    {
        lastSearch = Clock.GameTime;
        needsPath = isPathSpoilt = false;
        corners.Clear();
        if (NavigationMesh.Ground(graph!, destination, out var end) || graph!.TryFind(destination, FarthestEdge, 1, out end))
            NavigationMesh.Current.FinderFor(graph!).Find(place, end, Layers.Everything, corners);
        nextCorner = 1;
    }

    /// <summary>Puts the agent on the nearest point of the mesh, or takes it off the mesh if none is near the position.</summary>
    private bool Stand(Vector3 position)
    {
        // The mesh is searched up to this many metres away, or up to the agent's radius if that is greater. This is enough for an
        // object on a step or slope, but not for one that is still falling high above the ground.
        const float closeBy = 1;
        var found = OwnGraph;
        graph = found.TryFind(position - new Vector3(0, BaseOffset, 0), MathF.Max(closeBy, Radius), 1, out place) ? found : null;
        if (!IsOnMesh)
            Halt();
        return IsOnMesh;
    }
}
