namespace Ironvale.Engine.Navigation;

/// <summary>How far a path leads.</summary>
public enum PathStatus
{
    /// <summary>There is no path: one end lies too far from all walkable ground.</summary>
    Invalid,

    /// <summary>The goal can't be reached; the path ends as near to it as one can get.</summary>
    Partial,

    Complete,
}

/// <summary>A way over the navigation mesh. Keep one and use it again, it allocates nothing then.</summary>
public sealed class NavigationPath
{
    private readonly List<Vector3> corners = [];

    public PathStatus Status { get; private set; }

    /// <summary>The start, where one has to turn, and the end.</summary>
    public IReadOnlyList<Vector3> Corners => corners;

    /// <summary>Metres along the straight lines between the corners.</summary>
    public float Length
    {
        get
        {
            var length = 0f;
            for (var i = 1; i < corners.Count; i++)
                length += Vector3.Distance(corners[i - 1], corners[i]);
            return length;
        }
    }

    public void Clear()
    {
        Status = PathStatus.Invalid;
        corners.Clear();
    }

    internal void Set(PathStatus status, List<Place> places)
    {
        Status = status;
        foreach (var place in places)
            corners.Add(place.Point);
    }
}
