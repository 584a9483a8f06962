using Ironvale.Engine.Navigation;

namespace Ironvale.Match.Objectives;

/// <summary>
/// The way on which this device's player can drive to a place. Everything that leads the player uses it, so that all signs agree.
/// </summary>
public sealed class Approach
{
    // Seconds from one search for the way to the next.
    private const double k_Interval = 0.3;

    /// <summary>Half the width of a tank in metres.</summary>
    public const float Girth = 1.8f;

    private static NavigationMesh? s_ground;
    private static NavigationMesh? s_groundOf;

    private readonly NavigationPath m_Path = new();
    private readonly List<Vector3> m_Corners = [];
    private double m_FoundAt = double.NegativeInfinity;

    static Approach() => GameLoop.Resetting += static () => s_ground = s_groundOf = null;

    /// <summary>
    /// The ground on which a tank can drive. The mesh that other units use has holes at the player's tank, enemies and mines, and
    /// a way on it would lead in circles around them. The first call for a map takes about a tenth of a second.
    /// </summary>
    internal static NavigationMesh Ground
    {
        get
        {
            if (s_ground is null || s_groundOf != NavigationMesh.Current)
            {
                s_groundOf = NavigationMesh.Current;
                s_ground = s_groundOf.WithoutObstacles(Girth);
            }
            return s_ground;
        }
    }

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
        m_FoundAt = Clock.GameTime;
        m_Corners.Clear();
        Length = 0;
        if (GameManager.OwnTank is not { IsAlive: true, m_Instance.Position: var start })
            return;
        m_Corners.Add(start);
        if (Ground.FindPath(start, place, m_Path, radius: Girth) == PathStatus.Complete)
            m_Corners.AddRange(m_Path.Corners);
        m_Corners.Add(place);
        for (var i = 1; i < m_Corners.Count; i++)
            Length += Vector3.Distance(m_Corners[i - 1], m_Corners[i]);
    }

    /// <summary>Returns the point of the way that is a number of metres ahead, or its end if the way is shorter.</summary>
    public Vector3 Ahead(float metres)
    {
        for (var i = 1; i < m_Corners.Count; i++)
        {
            var part = Vector3.Distance(m_Corners[i - 1], m_Corners[i]);
            if (part >= metres)
                return Vector3.Lerp(m_Corners[i - 1], m_Corners[i], metres / part);
            metres -= part;
        }
        return m_Corners.Count > 0 ? m_Corners[^1] : default;
    }
}
