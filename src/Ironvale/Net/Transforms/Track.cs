namespace Ironvale.Net;

/// <summary>The path that a vehicle has driven in the last second, as its owner's client sent it.</summary>
internal sealed class Track
{
    private const double k_Kept = 1;

    // The number of steps by which the path is extended beyond its newest pose. A client may report that its vehicle has touched
    // something before the pose at that place arrives.
    private const int k_Ahead = 3;

    private readonly (double Time, Vector3 Place, Quaternion Turn)[] m_Steps = new (double, Vector3, Quaternion)[64];
    private int m_Count;

    /// <summary>The length of the path in metres.</summary>
    public float Driven
    {
        get
        {
            var driven = 0f;
            foreach (var (place, before, _) in Steps())
                driven += Vector3.Distance(place, before);
            return driven;
        }
    }

    public void Add(Vector3 place, Quaternion turn) => m_Steps[m_Count++ % m_Steps.Length] = (Clock.GameTime, place, turn);

    public void Clear() => m_Count = 0;

    /// <summary>Returns the poses of the path, and some more ahead in the same direction.</summary>
    public IEnumerable<(Vector3 Place, Quaternion Turn)> Poses()
    {
        var isNewest = true;
        foreach (var (place, before, turn) in Steps())
        {
            for (var i = isNewest ? k_Ahead : 0; i >= 0; i--)
                yield return (place + i * (place - before), turn);
            isNewest = false;
        }
    }

    /// <summary>Returns the point on the path, or a little ahead of it, that is nearest to a place.</summary>
    public Vector3? Nearest(Vector3 to)
    {
        Vector3? best = null;
        var isNewest = true;
        foreach (var (place, before, _) in Steps())
        {
            var way = place - before;
            var farthest = isNewest ? 1 + k_Ahead : 1;
            isNewest = false;
            var share = way == Vector3.Zero ? 0 : Math.Clamp(Vector3.Dot(to - before, way) / way.LengthSquared(), 0, farthest);
            var near = before + way * share;
            if (best is null || Vector3.DistanceSquared(near, to) < Vector3.DistanceSquared(best.Value, to))
                best = near;
        }
        return best;
    }

    /// <summary>Returns each place with the one before it, the newest first.</summary>
    private IEnumerable<(Vector3 Place, Vector3 Before, Quaternion Turn)> Steps()
    {
        var oldest = Math.Max(0, m_Count - m_Steps.Length);
        for (var i = m_Count - 1; i >= oldest; i--)
        {
            var (time, place, turn) = m_Steps[i % m_Steps.Length];
            // The oldest place has none before it, so it is returned as its own predecessor.
            var isOver = i == oldest || Clock.HasPassed(time, k_Kept);
            yield return (place, isOver ? place : m_Steps[(i - 1) % m_Steps.Length].Place, turn);
            if (isOver)
                yield break;
        }
    }
}
