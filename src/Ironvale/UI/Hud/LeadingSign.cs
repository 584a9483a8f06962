using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.Match.Objectives;

namespace Ironvale.UI.Hud;

/// <summary>
/// Belongs to a ring on the ground that the player has to find. With the arrows at the targets of a level and those along the way
/// there, it is a sign that plates and messages must not hide.
/// </summary>
public sealed class LeadingSign : Component
{
    // The height of an arrow above its target, and the size of an arrow in each direction from its middle, in metres.
    private const float k_arrowHeight = 3.5f;
    private const float k_arrowSize = 1.5f;

    // The arrows on the ground begin k_wayStart metres ahead of the player's tank and end k_wayEnd metres ahead. They are looked
    // for every k_wayStep metres.
    private const float k_wayStart = 4;
    private const float k_wayEnd = 42;
    private const float k_wayStep = 3;

    private const double k_interval = 0.25;

    private static readonly List<LeadingSign> s_rings = [];
    private static ArrowGo? s_arrow;
    private static double s_soughtAt;

    static LeadingSign() => GameLoop.Resetting += Forget;

    /// <summary>The radius of the ring in metres.</summary>
    public float m_Radius { get; set; }

    /// <summary>Whether a sign that leads the player is in an area of the screen.</summary>
    /// <param name="area">The area in pixels from the lower left corner.</param>
    public static bool IsIn(Rect area) =>
        s_rings.Exists(ring => FadesOverTank.IsIn(area, ring.Position, ring.m_Radius))
        || MissionMark.s_List.Exists(mark =>
            FadesOverTank.IsIn(area, mark.Position + Vector3.UnitY * k_arrowHeight, k_arrowSize))
        || IsWayIn(area);

    protected override void OnEnabled() => s_rings.Add(this);

    protected override void OnDisabled() => s_rings.Remove(this);

    private static void Forget()
    {
        s_rings.Clear();
        s_arrow = null;
        s_soughtAt = double.NegativeInfinity;
    }

    /// <summary>Whether an arrow on the ground is in an area of the screen.</summary>
    private static bool IsWayIn(Rect area)
    {
        if (GameManager.OwnTank is null || MissionMark.s_List.Count == 0)
            return false;
        if (Clock.HasPassed(s_soughtAt, k_interval))
        {
            s_soughtAt = Clock.GameTime;
            s_arrow = Scenes.FindFirst<ArrowGo>();
        }
        if (!s_arrow.IsAlive() || !s_arrow.Object.ActiveInTree)
            return false;
        var way = s_arrow.FindWay();
        for (var metres = k_wayStart; metres < MathF.Min(k_wayEnd, way.Length); metres += k_wayStep)
        {
            if (FadesOverTank.IsIn(area, way.Ahead(metres), k_arrowSize))
                return true;
        }
        return false;
    }
}
