namespace Ironvale.Engine.Navigation;

public sealed partial class NavigationAgent
{
    // An agent whose destination moves all the time looks for a new path this often.
    private const float SearchPause = 0.25f;

    // How far from the mesh a destination may lie.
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
    /// Where to go. The path follows within the frame or soon after. Points beside the mesh stand for its nearest edge,
    /// points in the air for the ground below. Ignored while the agent is not on the mesh.
    /// </summary>
    [NotAuthored]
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

    /// <summary>Whether the path to the latest destination is still being looked for.</summary>
    public bool IsPathPending => needsPath;

    /// <summary>Whether the agent has somewhere to go: not when it has arrived, or when no path leads on.</summary>
    public bool HasPath => nextCorner < corners.Count;

    /// <summary>The next corner of the path.</summary>
    public Vector3 SteeringTarget => HasPath ? corners[nextCorner].Point : NextPosition;

    /// <summary>Metres along the path; infinite while it is pending and when there is none.</summary>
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

    /// <summary>Forgets the destination; the agent comes to a halt.</summary>
    public void ClearPath()
    {
        corners.Clear();
        nextCorner = 0;
        hasDestination = needsPath = false;
    }

    /// <summary>Finds the ground and the way again after the mesh has changed.</summary>
    internal void FollowMesh()
    {
        if (IsOnMesh)
            ChangeGraph();
        else
            Stand(Position);
    }

    /// <summary>Takes to the ground for the agent's size, as near as possible to where it stands.</summary>
    private void ChangeGraph()
    {
        var found = NavigationMesh.Current.GraphFor(Radius);
        graph = NavigationMesh.Ground(found, place.Point, out place) ? found : null;
        needsPath = isPathSpoilt = hasDestination;
        if (!IsOnMesh)
            Halt();
    }

    /// <summary>
    /// False when there is nothing to look for, when it is too early, or when the old path could be bent to the new destination.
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
        // Whoever follows somebody around a corner doesn't try that again in each frame until the search.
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

    /// <summary>Anchors the agent to the mesh close below a position of its object, or leaves it without ground.</summary>
    private bool Stand(Vector3 position)
    {
        // High enough for steps and slopes, too low for someone who falls.
        const float closeBy = 1;
        var found = NavigationMesh.Current.GraphFor(Radius);
        graph = found.TryFind(position - new Vector3(0, BaseOffset, 0), MathF.Max(closeBy, Radius), 1, out place) ? found : null;
        if (!IsOnMesh)
            Halt();
        return IsOnMesh;
    }
}
