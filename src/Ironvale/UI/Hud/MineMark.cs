using Ironvale.Combat.Damage;
using Ironvale.Combat.Mines;
using Ironvale.Engine.Graphics;
using Ironvale.Match;

namespace Ironvale.UI.Hud;

/// <summary>
/// Shows a white ring on the ground around the player's own mine, which hurts the player too. The tank sets the mine off when it
/// touches the ring. Until the mine is armed, the ring is wider than the tank, which hides the mine, and shows the place that the
/// tank must leave.
/// </summary>
public sealed class MineMark : Component
{
    private const string MineHurts = "Geral.OwnMineHurts";

    private float m_radius;

    public Line m_Line { get; set; } = null!;

    /// <summary>The wider line below the ring.</summary>
    public Line m_Edge { get; set; } = null!;

    public MineActivation m_Mine { get; set; } = null!;

    protected override void OnFrame()
    {
        var explosion = m_Mine.m_Explosion;
        var owner = explosion.owner.Alive();
        var isOwn = owner?.Get<PlayerIdentity>() is { IsLocalPlayer: true };
        if (isOwn && !explosion.exploded && !m_Line.Enabled)
            OwnMoments.Advise(MineHurts, owner!, m_Mine.Object);
        else if (explosion.exploded && m_Line.Enabled)
            TankAdvice.Follow(MineHurts);
        // Lines that are enabled later are drawn over the others.
        m_Edge.Enabled = !explosion.exploded && isOwn;
        m_Line.Enabled = m_Edge.Enabled;
        var radius = m_Mine.mineActivation
            ? Explosion.k_OwnMineRadius - m_Line.Width / 2
            : m_Mine.m_SphereCollider?.Radius ?? 0;
        if (radius == m_radius)
            return;
        m_radius = radius;
        m_Line.Bend(radius, 0, 360);
        m_Edge.Bend(radius, 0, 360);
    }
}
