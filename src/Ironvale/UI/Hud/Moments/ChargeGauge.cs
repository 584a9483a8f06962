using Ironvale.Combat.Items;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Physics;
using Ironvale.Match;

namespace Ironvale.UI.Hud;

/// <summary>
/// Shows the force of a shot while the player holds the trigger. Two arcs close around the tank from behind; when they meet, the
/// gun fires. A mark on the ground moves outwards to the place where the shot would land.
/// </summary>
public sealed class ChargeGauge : Component
{
    private const float k_radius = 3.3f;
    private const float k_lift = 0.12f;
    private const float k_clear = 0.85f;

    /// <summary>A shot that would land this number of metres before the middle of an enemy still hits it.</summary>
    private const float k_hull = 1.5f;

    private static readonly Color s_weak = Color.FromRgb(0xFFF6DC);
    private static readonly Color s_strong = Color.FromRgb(0xFF8A2C);

    private Shooting m_gun = null!;
    private AutoFire? m_aimer;
    private PlayerIdentity m_player = null!;
    private SceneObject? m_landing;
    private MeshRenderer? m_bars;
    private Mesh? m_cross;

    // Whether a shot that is fired now by a key or button would land before an enemy whom a longer press would reach.
    private bool m_isShort;

    // Whether the player has clicked on the target of this shot, even if the gun has given up aiming at it.
    private bool m_isClicked;

    /// <summary>The dark circle on which the arcs close.</summary>
    public Line m_Track { get; set; } = null!;

    public Line m_Left { get; set; } = null!;

    public Line m_Right { get; set; } = null!;

    /// <summary>The mark below the tank, which is hidden while the arcs are shown.</summary>
    public GroundMark m_Ring { get; set; } = null!;

    /// <summary>The template of the mark where the shot would land.</summary>
    public Template m_Landing { get; set; } = null!;

    /// <summary>The shape of that mark when the shot will hit an enemy, so that the mark frames the enemy.</summary>
    public Mesh m_Frame { get; set; } = null!;

    protected override void OnCreated()
    {
        m_gun = Object.Parent!.Require<Shooting>();
        m_aimer = Object.Parent.Get<AutoFire>();
        m_player = Object.Parent.Require<PlayerIdentity>();
    }

    protected override void OnLateFrame()
    {
        var share = m_player.IsLocalPlayer && !m_gun.fired && m_gun.GetFireTransform() is not null ? m_gun.ChargeShare : 0;
        // Lines that are enabled later are drawn over the others.
        m_Track.Enabled = share > 0;
        m_Left.Enabled = m_Right.Enabled = share > 0;
        m_Ring.Colour = m_Ring.Colour.WithAlpha(share > 0 ? 0 : k_clear);
        if (share <= 0)
        {
            if (m_gun.fired && m_landing.Alive() is { Active: true })
                TellWhetherShort();
            m_landing.Alive()?.Active = false;
            m_isShort = m_isClicked = false;
            return;
        }
        // The arcs meet in the direction of the gun, regardless of the hull's direction.
        var forward = m_gun.GetFireTransform()!.Forward;
        Object.SetPose(
            Object.Parent!.Position, Rotations.FromEuler(0, MathF.Atan2(forward.X, forward.Z) / Rotations.ToRadians, 0));
        m_Track.Bend(k_radius, 0, 360);
        m_Left.Bend(k_radius, 180, 180 + 180 * share);
        m_Right.Bend(k_radius, 180, 180 - 180 * share);
        m_Left.Colour = m_Right.Colour = Color.Lerp(s_weak, s_strong, MathF.Min(1, 2 * share));
        // After a click, the gun itself measures how long to charge, and a cross marks the target.
        m_isClicked |= m_aimer is { seekTarget: true };
        if (m_isClicked)
            m_landing.Alive()?.Active = m_isShort = false;
        else
            ShowLanding(m_gun.GetFireTransform()!);
    }

    protected override void OnDisabled() => m_landing.Alive()?.Active = false;

    protected override void OnDestroyed() => m_landing.Alive()?.Destroy();

    private void TellWhetherShort()
    {
        const string advice = "Geral.ShotFellShort";
        if (m_isShort)
            OwnMoments.Advise(advice, Object.Parent!);
        else
            TankAdvice.Follow(advice);
    }

    private void ShowLanding(SceneObject muzzle)
    {
        if (!m_landing.IsAlive())
        {
            m_landing = m_Landing.Place();
            m_bars = m_landing.GetInTree<MeshRenderer>(includeInactive: true)!;
            m_cross = m_bars.Mesh;
        }
        var ground = Object.Position.Y;
        var enemy = m_gun.laying.FindTarget(out var place);
        var shot = m_gun.laying.Lay(muzzle, m_gun.currentLaunchForce, enemy is null ? null : place);
        var distance = PhysicsUtil.LaunchOblique_DistanceX(shot.Velocity.Length(), shot.Forward, shot.Start.Y, ground);
        var toEnemy = enemy is null ? float.PositiveInfinity : shot.DistanceTo(place);
        var hits = distance > toEnemy - k_hull;
        distance = MathF.Min(distance, toEnemy);
        m_isShort = !hits && enemy is not null && m_gun.TargetInRange(place) && EnemyFinder.IsInPicture(enemy);
        var at = (shot.Start + Vector3.Normalize(shot.Forward with { Y = 0 }) * distance) with { Y = ground };
        var above = at + Vector3.UnitY * 12;
        if (Probe.Ray(above, -Vector3.UnitY, 30, 1 << GameLayers.Ground, out var hit, triggers: false))
            at = hit.Point;
        // The bars stand diagonally, so that a tank on the mark doesn't hide them.
        m_landing.SetPose(at + Vector3.UnitY * k_lift, Object.Rotation * Rotations.FromEuler(0, 45, 0));
        m_bars!.Mesh = hits ? m_Frame : m_cross;
        m_landing.Active = true;
    }
}
