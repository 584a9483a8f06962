using Ironvale.Engine.Graphics;
using Ironvale.Match;
using Ironvale.UI.Hud;

namespace Ironvale.Combat.Mines;

/// <summary>
/// A ring on the ground around a mine of this device's player. It is wider than a tank, so the player sees it even while the tank
/// hides the mine.
/// </summary>
public sealed class OwnMineRing : Component
{
    private float m_radius;

    public Line m_Line { get; set; } = null!;

    public MineActivation m_Mine { get; set; } = null!;

    protected override void OnFrame()
    {
        var explosion = m_Mine.m_Explosion;
        m_Line.Enabled = !explosion.exploded && explosion.owner?.Get<PlayerIdentity>() is { IsLocalPlayer: true };
        var radius = m_Mine.m_SphereCollider?.Radius ?? 0;
        if (radius == m_radius)
            return;
        m_radius = radius;
        m_Line.Bend(radius, 0, 360);
    }
}
