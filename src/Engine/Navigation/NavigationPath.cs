namespace Ironvale.Engine.Navigation;

/// <summary>How far a path leads.</summary>
public enum PathStatus
{
    /// <summary>There is no path, because one end is too far from walkable ground.</summary>
    Invalid,

    /// <summary>The destination can't be reached. The path ends as near to it as possible.</summary>
    Partial,

    Complete,
}

/// <summary>A path over the navigation mesh. It can be reused, which avoids allocations.</summary>
public sealed class NavigationPath
{
    private readonly List<Vector3> corners = [];

    public PathStatus Status { get; private set; }

    /// <summary>The start, the points at which the path turns, and the end.</summary>
    public IReadOnlyList<Vector3> Corners => corners;

    /// <summary>The length of the path in metres.</summary>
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
