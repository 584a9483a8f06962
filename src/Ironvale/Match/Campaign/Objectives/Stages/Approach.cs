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

    // A new way that starts at least k_Turn degrees away from the former one is used only if it is more than k_Saving metres
    // shorter. Otherwise the signs would turn to and fro between two ways of about the same length.
    private const float k_Turn = 60;
    private const float k_Saving = 6;

    // The former way is given up, such as because of a new wall or mine, if there is no free ground within this many metres of
    // the point on it that was Start metres ahead.
    private const float k_Aside = 0.5f;

    // A way counts as complete if it ends within this many metres of the place, such as at the shore before a soldier who wades.
    private const float k_Short = 12;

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
        var former = m_Corners.Count > 0 ? Ahead(Start) : place;
        m_Corners = [];
        Length = 0;
        if (GameManager.OwnTank is not { IsAlive: true, m_Instance.Position: var start })
            return;
        m_FoundAt = Clock.GameTime;
        m_Corners = Find(start, place);
        Length = LengthOf(m_Corners);
        // A wall or mine may have appeared on the former way.
        if (Rotations.Angle(Ahead(Start) - start, former - start) < k_Turn
            || !WayGround.Mesh.FindNearest(former, k_Aside, out _, WayGround.Girth))
            return;
        List<Vector3> onwards = [.. Find(start, former), .. Find(former, place)];
        if (LengthOf(onwards) > Length + k_Saving)
            return;
        m_Corners = onwards;
        Length = LengthOf(onwards);
    }

    /// <summary>Returns the point of the way that is a number of metres ahead, or its end if the way is shorter.</summary>
    public Vector3 Ahead(float metres)
    {
        for (var i = 1; i < m_Corners.Count; i++)
        {
            var part = Vector3.Distance(m_Corners[i - 1], m_Corners[i]);
            if (part > metres)
                return Vector3.Lerp(m_Corners[i - 1], m_Corners[i], metres / part);
            metres -= part;
        }
        return m_Corners.Count > 0 ? m_Corners[^1] : default;
    }

    private List<Vector3> Find(Vector3 from, Vector3 to)
    {
        WayGround.Mesh.FindPath(from, to, m_Path, radius: WayGround.Girth);
        return m_Path.Corners is [.., var end] && Vector3.Distance(end, to) < k_Short
            ? [from, .. m_Path.Corners, to]
            : [from, to];
    }

    private static float LengthOf(List<Vector3> corners)
    {
        var length = 0f;
        for (var i = 1; i < corners.Count; i++)
            length += Vector3.Distance(corners[i - 1], corners[i]);
        return length;
    }
}
