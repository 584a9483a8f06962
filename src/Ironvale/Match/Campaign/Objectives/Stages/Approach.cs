using Ironvale.Engine.Navigation;

namespace Ironvale.Match.Objectives;

/// <summary>
/// The way on which this device's player can drive to the nearest goal. It is found once and then kept, so that arrows don't turn
/// to and fro. It is only found again when the goal is gone or has moved away from its end, when the player is well beside it or
/// sees another goal, or when something blocks it.
/// </summary>
public sealed class Approach
{
    // The least seconds from one search for the way to the next.
    private const double k_Interval = 0.3;

    // The player is well beside the way at this distance in metres.
    private const float k_Aside = 6;

    /// <summary>The direction of a way is that from its start to the point this many metres ahead.</summary>
    public const float Start = 9;

    private List<Vector3> m_Corners = [];
    private double m_FoundAt;
    private int m_Version;

    /// <summary>The goal to which the way leads; null if there is none.</summary>
    public MissionMark? Goal { get; private set; }

    /// <summary>The points at which the way turns, from the place beside the player's tank to its end.</summary>
    public IReadOnlyList<Vector3> Corners => m_Corners;

    /// <summary>The metres to drive.</summary>
    public float Length { get; private set; }

    /// <summary>Brings the way to the nearest of these goals up to date. Without a goal or a living tank, it is empty.</summary>
    public void To(IReadOnlyList<MissionMark> goals)
    {
        if (GameManager.OwnTank is not { IsAlive: true, m_Instance.Position: var player } || goals.Count == 0)
            Forget();
        else if (Goal is null || !goals.Contains(Goal) || (!Keep(player, goals) && Clock.HasPassed(m_FoundAt, k_Interval)))
            Find(player, goals);
    }

    /// <summary>Returns the point of the way that is a number of metres ahead, or its end if the way is shorter.</summary>
    public Vector3 Ahead(float metres)
    {
        metres = MathF.Max(metres, 0);
        for (var i = 1; i < m_Corners.Count; i++)
        {
            var part = Vector3.Distance(m_Corners[i - 1], m_Corners[i]);
            if (part > metres)
                return Vector3.Lerp(m_Corners[i - 1], m_Corners[i], metres / part);
            metres -= part;
        }
        return m_Corners.Count > 0 ? m_Corners[^1] : default;
    }

    /// <summary>Returns the distance in metres from a point to a way, which is infinity if the way is empty.</summary>
    internal static float DistanceTo(IReadOnlyList<Vector3> way, Vector3 point)
    {
        var least = float.PositiveInfinity;
        for (var i = 1; i < way.Count; i++)
            least = MathF.Min(least, Vector3.Distance(NearestOn(way, i, point), point));
        return least;
    }

    /// <summary>Returns the point between a corner of a way and the one before it that is nearest to another point.</summary>
    internal static Vector3 NearestOn(IReadOnlyList<Vector3> way, int corner, Vector3 point)
    {
        var (from, part) = (way[corner - 1], way[corner] - way[corner - 1]);
        return from + part * Math.Clamp(Vector3.Dot(point - from, part) / MathF.Max(part.LengthSquared(), 1e-4f), 0, 1);
    }

    internal static float LengthOf(IReadOnlyList<Vector3> way)
    {
        var length = 0f;
        for (var i = 1; i < way.Count; i++)
            length += Vector3.Distance(way[i - 1], way[i]);
        return length;
    }

    internal void Forget()
    {
        Goal = null;
        m_Corners = [];
        Length = 0;
    }

    /// <summary>Cuts off what the player has passed. Returns whether the rest is still a good way.</summary>
    private bool Keep(Vector3 player, IReadOnlyList<MissionMark> goals)
    {
        while (m_Corners.Count > 2 && DistanceTo([m_Corners[1], m_Corners[2]], player) <= DistanceTo([m_Corners[0], m_Corners[1]], player))
            m_Corners.RemoveAt(0);
        if (m_Corners.Count > 1)
            m_Corners[0] = NearestOn(m_Corners, 1, player);
        Length = LengthOf(m_Corners);
        return Vector3.Distance(m_Corners[0], player) < k_Aside && Goal!.IsServedBy(this) && !IsBlocked()
            && (Goal.IsBefore(player) || !goals.Any(goal => goal.IsBefore(player)));
    }

    private bool IsBlocked()
    {
        if (m_Version == WayGround.Mesh.Version)
            return false;
        m_Version = WayGround.Mesh.Version;
        for (var i = 1; i < m_Corners.Count; i++)
        {
            if (!WayGround.IsOpen(m_Corners[i - 1], m_Corners[i]))
                return true;
        }
        return false;
    }

    private void Find(Vector3 player, IReadOnlyList<MissionMark> goals)
    {
        Length = float.PositiveInfinity;
        foreach (var goal in goals)
        {
            var way = goal.FindWay(player);
            var length = LengthOf(way);
            if (length >= Length)
                continue;
            Goal = goal;
            Length = length;
            m_Corners = way;
        }
        m_FoundAt = Clock.GameTime;
        m_Version = WayGround.Mesh.Version;
    }
}
