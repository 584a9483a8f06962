using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.Match.Objectives;

namespace Ironvale.UI.Hud;

/// <summary>
/// Belongs to a ring on the ground that the player has to find. Like the arrows at the targets of a level, it is a sign that
/// plates and messages must not hide.
/// </summary>
public sealed class LeadingSign : Component
{
    // The height of an arrow above its target, and the size of an arrow in each direction from its middle, in metres.
    private const float k_arrowHeight = 3.5f;
    private const float k_arrowSize = 1.5f;

    private static readonly List<LeadingSign> s_rings = [];

    static LeadingSign() => GameLoop.Resetting += s_rings.Clear;

    /// <summary>The radius of the ring in metres.</summary>
    public float m_Radius { get; set; }

    /// <summary>Whether a sign that leads the player is in an area of the screen.</summary>
    /// <param name="area">The area in pixels from the lower left corner.</param>
    public static bool IsIn(Rect area) =>
        s_rings.Exists(ring => FadesOverTank.IsIn(area, ring.Position, ring.m_Radius))
        || MissionMark.s_List.Exists(mark =>
            FadesOverTank.IsIn(area, mark.Position + Vector3.UnitY * k_arrowHeight, k_arrowSize));

    protected override void OnEnabled() => s_rings.Add(this);

    protected override void OnDisabled() => s_rings.Remove(this);
}
