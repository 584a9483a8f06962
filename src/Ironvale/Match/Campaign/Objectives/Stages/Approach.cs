using Ironvale.Engine.Navigation;

namespace Ironvale.Match.Objectives;

/// <summary>
/// The way on which this device's player can drive to a place. The arrows and all other signs that lead the player use it, so
/// that they agree.
/// </summary>
public sealed class Approach
{
    // Seconds from one search for the way to the next.
    private const double k_Interval = 0.3;

    // The former way turns on another side of something, such as a house, than a new way does, if one of its corners is more than
    // this many metres away from the new way.
    private const float k_Aside = 5;

    // The new way on another side is used only if the former one is longer by more than this share and this many metres.
    // Otherwise the signs would turn to and fro between two ways of about the same length.
    private const float k_Longer = 0.15f;
    private const float k_Saving = 6;

    // The former way is given up, such as because of a new wall or mine, if there is no free ground within this many metres of
    // one of its corners.
    private const float k_Free = 0.5f;

    // A tank that is this many metres from where it was at the last search has returned after its destruction.
    private const float k_Leap = 8;

    // A way counts as complete if it ends within this many metres of the place, such as at the shore before a soldier who wades.
    private const float k_Short = 12;

    // The metres before and after a corner between which the way is led past it, if the ground between is free.
    private static readonly float[] k_Cuts = [8, 4, 2, 1];

    /// <summary>The direction of a way is that from its start to the point this many metres ahead.</summary>
    public const float Start = 9;

    private readonly NavigationPath m_Path = new();
    private List<Vector3> m_Corners = [];
    private double m_FoundAt = double.NegativeInfinity;

    /// <summary>The points at which the way turned when it was last found, from the player's tank to the place.</summary>
    public IReadOnlyList<Vector3> Corners => m_Corners;

    /// <summary>The metres to drive.</summary>
    public float Length { get; private set; }

    /// <summary>
    /// Finds the way to a place again if some time has passed. Where no way leads to the place, such as to a helicopter, it is a
    /// straight line. Without a living tank it is empty.
    /// </summary>
    public void To(Vector3 place)
    {
        if (!Clock.HasPassed(m_FoundAt, k_Interval))
            return;
        var former = m_Corners;
        m_Corners = [];
        Length = 0;
        if (GameManager.OwnTank is not { IsAlive: true, m_Instance.Position: var start })
            return;
        m_FoundAt = Clock.GameTime;
        m_Corners = Find(start, place);
        Length = LengthOf(m_Corners);
        if (former.Count == 0 || Vector3.Distance(former[0], start) > k_Leap || FindOtherSide(former, place) is not { } other
            || LengthOf(other) > Length * (1 + k_Longer) + k_Saving)
            return;
        m_Corners = other;
        Length = LengthOf(other);
    }

    /// <summary>
    /// Returns the former way from the tank's present place on; null if the present way is on the same side of everything, or if
    /// a tank can't drive on the former one any more. Corners that the tank has passed are left out, and so are those near the
    /// former end if the place has moved.
    /// </summary>
    private List<Vector3>? FindOtherSide(List<Vector3> former, Vector3 place)
    {
        var moved = Vector3.Distance(former[^1], place);
        var corners = former.Skip(FindNearestPart(former, m_Corners[0]).End)
            .Where(corner => Vector3.Distance(corner, former[^1]) > moved).ToList();
        if (corners.TrueForAll(corner => FindNearestPart(m_Corners, corner).Distance <= k_Aside)
            || corners.Exists(static corner => !WayGround.Mesh.FindNearest(corner, k_Free, out _, WayGround.Girth)))
            return null;
        List<Vector3> way = [m_Corners[0]];
        foreach (var corner in corners.Append(place))
            way.AddRange(WayGround.Mesh.IsBlocked(way[^1], corner, WayGround.Girth) ? Find(way[^1], corner).Skip(1) : [corner]);
        Tighten(way);
        return way;
    }

    /// <summary>
    /// Pulls a way taut, like a string, so that it doesn't lead the player back to a corner of the former way at which there is
    /// nothing to drive around.
    /// </summary>
    private static void Tighten(List<Vector3> way)
    {
        LeaveOutCorners(way);
        foreach (var cut in k_Cuts)
        {
            for (var i = way.Count - 2; i > 0; i--)
            {
                var (before, after) = (PointOn([way[i], way[i - 1]], cut), PointOn([way[i], way[i + 1]], cut));
                if (WayGround.Mesh.IsBlocked(before, after, WayGround.Girth))
                    continue;
                way[i] = after;
                way.Insert(i, before);
            }
            LeaveOutCorners(way);
        }
    }

    /// <summary>Leaves out the corners at which a tank doesn't have to turn any more.</summary>
    private static void LeaveOutCorners(List<Vector3> way)
    {
        for (var i = 1; i < way.Count - 1;)
        {
            if (WayGround.Mesh.IsBlocked(way[i - 1], way[i + 1], WayGround.Girth))
            {
                i++;
                continue;
            }
            way.RemoveAt(i);
            i = Math.Max(1, i - 1);
        }
    }

    /// <summary>
    /// Returns the part of a way that is nearest to a point, as the index of its end, and its distance in metres, which is
    /// infinity if the way is empty.
    /// </summary>
    internal static (int End, float Distance) FindNearestPart(IReadOnlyList<Vector3> way, Vector3 point)
    {
        var nearest = (End: 0, Distance: float.PositiveInfinity);
        for (var i = 1; i < way.Count; i++)
        {
            var (from, part) = (way[i - 1], way[i] - way[i - 1]);
            var share = Math.Clamp(Vector3.Dot(point - from, part) / MathF.Max(part.LengthSquared(), 1e-4f), 0, 1);
            var distance = Vector3.Distance(from + part * share, point);
            if (distance < nearest.Distance)
                nearest = (i, distance);
        }
        return nearest;
    }

    /// <summary>Returns the point of the way that is a number of metres ahead, or its end if the way is shorter.</summary>
    public Vector3 Ahead(float metres) => PointOn(m_Corners, metres);

    private static Vector3 PointOn(List<Vector3> way, float metres)
    {
        metres = MathF.Max(metres, 0);
        for (var i = 1; i < way.Count; i++)
        {
            var part = Vector3.Distance(way[i - 1], way[i]);
            if (part > metres)
                return Vector3.Lerp(way[i - 1], way[i], metres / part);
            metres -= part;
        }
        return way.Count > 0 ? way[^1] : default;
    }

    // If mines or items close the only way, the way leads past them.
    private List<Vector3> Find(Vector3 from, Vector3 to) =>
        Find(WayGround.Mesh, from, to) ?? Find(NavigationMesh.Current, from, to) ?? [from, to];

    private List<Vector3>? Find(NavigationMesh mesh, Vector3 from, Vector3 to)
    {
        mesh.FindPath(from, to, m_Path, radius: WayGround.Girth);
        return m_Path.Corners is [.., var end] && Vector3.Distance(end, to) < k_Short ? [from, .. m_Path.Corners, to] : null;
    }

    private static float LengthOf(List<Vector3> corners)
    {
        var length = 0f;
        for (var i = 1; i < corners.Count; i++)
            length += Vector3.Distance(corners[i - 1], corners[i]);
        return length;
    }
}
