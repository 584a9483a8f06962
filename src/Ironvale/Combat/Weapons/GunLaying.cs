using Ironvale.Combat.Damage;
using Ironvale.Combat.Vehicles;
using Ironvale.Engine.Physics;
using Ironvale.Match;

namespace Ironvale.Combat.Weapons;

/// <summary>
/// How a gun finds up and down by itself: whoever fires says where to, and a charge how far at most. Without anybody to hit, a
/// shot leaves as the barrel rests.
/// </summary>
/// <param name="gun">Whose barrel it raises.</param>
public sealed class GunLaying(Shooting gun)
{
    /// <summary>Degrees above the horizon to which every barrel can be raised. Some rest higher.</summary>
    public const float k_MaxElevation = 15;

    /// <summary>
    /// Barrels that rest higher than this throw their shots over what stands between: they fire no harder than they must.
    /// </summary>
    private const float k_Howitzer = 25;

    /// <summary>
    /// Metres along the ground between the start of a shot and whom it is for. A barrel may reach beyond who is nearer.
    /// </summary>
    private const float k_LeastWay = 1.2f;

    /// <summary>Metres within which the gun looks for somebody, and metres beside its line at which it still cares.</summary>
    private const float k_Sight = 70;
    private const float k_Slack = 1;

    /// <summary>Metres per second: how far somebody drives while a usual shot is on its way.</summary>
    private const float k_UsualSpeed = 35;

    /// <summary>Seconds between two looks for somebody before the barrel.</summary>
    private const float k_LookInterval = 0.1f;

    /// <summary>Degrees per second with which the barrel is raised and lowered, and how far one sees it go.</summary>
    private const float k_CradleSpeed = 90;
    private const float k_MostRaised = 45;
    private const float k_MostLowered = 14;

    private SceneObject? m_Cradle;
    private Quaternion m_CradleRest;
    private Quaternion m_CradleAim;
    private double m_LookedAt;

    /// <summary>
    /// The part that raises the barrel, as it rests now; null for guns that don't show how they aim up and down.
    /// </summary>
    public SceneObject? Cradle
    {
        get => m_Cradle;
        set
        {
            m_Cradle = value;
            m_CradleRest = value?.LocalRotation ?? Quaternion.Identity;
            m_CradleAim = m_CradleRest;
        }
    }

    private SceneObject Pivot => gun.turret.Alive() ?? gun.Object;

    /// <summary>The middle of what one sees and hits of somebody, rather than the ground below.</summary>
    public static Vector3 AimPointOf(SceneObject pTarget) => pTarget.GetInTree<Collider>()?.Bounds.Centre ?? pTarget.Position;

    /// <summary>The nearest living enemy in the line of the barrel or about to cross it, and where the line meets him.</summary>
    public SceneObject? FindTarget(out Vector3 place)
    {
        place = Vector3.Zero;
        if (gun.GetFireTransform() is not { } muzzle)
            return null;
        var pivot = Pivot.Position;
        var ahead = Vectors.AlongGround(RestForward(muzzle));
        SceneObject? best = null;
        var least = float.PositiveInfinity;
        foreach (var entity in GameManager.s_EntityInPlay)
        {
            if (entity == gun.Object)
                continue;
            var way = entity.Position - pivot;
            var distance = Vector3.Dot(way, ahead);
            // Metres beside the line, beyond the body itself.
            var aside = MathF.Abs(way.X * ahead.Z - way.Z * ahead.X);
            if (distance <= 0 || distance > k_Sight || aside > k_Sight / 2 || distance >= least)
                continue;
            var body = entity.GetInTree<Collider>()?.Bounds ?? Bounds.Around(entity.Position, Vector3.One);
            aside -= MathF.Min(body.Size.X, body.Size.Z) / 2;
            var drift = entity.Get<ISpeed>()?.currentSpeed.Length() * distance / k_UsualSpeed ?? 0;
            // Somebody straight ahead counts before others who are only near the line.
            var rank = distance + MathF.Max(0, aside) * 10;
            // Most are far from the line, so the dearest question comes last.
            if (aside > k_Slack + drift || rank >= least || !IsTarget(entity))
                continue;
            best = entity;
            least = rank;
            place = (pivot + ahead * distance) with { Y = body.Centre.Y };
        }
        return best;
    }

    /// <summary>Whether it is a living enemy.</summary>
    public bool IsTarget(SceneObject entity) =>
        entity.Get<IHealth>() is { } health && !health.IsDeath() && GameManager.AreEnemies(gun.Object, entity);

    /// <summary>Finds the way of a shot to a place, or leaves the barrel as it rests.</summary>
    /// <param name="muzzle">The muzzle or the missile.</param>
    /// <param name="force">Metres per second that are charged.</param>
    /// <param name="target">What to hit.</param>
    public Shot Lay(SceneObject muzzle, float force, Vector3? target)
    {
        var rest = RestForward(muzzle);
        if (target is not { } place)
            return new Shot(muzzle.Position, rest, force);
        var ahead = Vectors.AlongGround(rest);
        var tooNear = k_LeastWay - Vector3.Dot(place - muzzle.Position, ahead);
        var start = muzzle.Position - ahead * Math.Clamp(tooNear, 0, BarrelLength(muzzle));
        var way = place - start;
        var distance = new Vector2(way.X, way.Z).Length();
        var most = MostElevation(muzzle);
        if (most > k_Howitzer && PhysicsUtil.LaunchOblique_StartForce(distance, rest, start.Y, place.Y) is var needed
            && needed < force)
            force = MathF.Max(needed, gun.minLaunchForce);
        var direction = Vectors.AlongGround(way);
        var speed = force + Vector3.Dot(gun.OwnSpeed, direction);
        var elevation = PhysicsUtil.LaunchOblique_Elevation(distance, speed, start.Y, place.Y);
        elevation = MathF.Min(float.IsNaN(elevation) ? most : elevation, most) * Rotations.ToRadians;
        return new Shot(start, direction * MathF.Cos(elevation) + Vector3.UnitY * MathF.Sin(elevation), force);
    }

    /// <summary>Degrees above the horizon to which this barrel can be raised.</summary>
    public float MostElevation(SceneObject muzzle) => MathF.Max(ElevationOf(RestForward(muzzle)), k_MaxElevation);

    /// <summary>For each step: shows where the gun aims, on every peer.</summary>
    public void RaiseBarrel()
    {
        if (m_Cradle.Alive() is not { Parent: { } mount } cradle || gun.GetFireTransform() is not { } muzzle)
            return;
        if (Clock.HasPassed(m_LookedAt, k_LookInterval))
        {
            m_LookedAt = Clock.GameTime;
            m_CradleAim = m_CradleRest;
            if (FindTarget(out var place) is not null)
            {
                var forward = Vector3.Transform(
                    Lay(muzzle, gun.FullForce, place).Forward, Quaternion.Conjugate(mount.Rotation));
                m_CradleAim = Rotations.FromEuler(Math.Clamp(-ElevationOf(forward), -k_MostRaised, k_MostLowered), 0, 0);
            }
        }
        cradle.LocalRotation = Rotations.RotateTowards(cradle.LocalRotation, m_CradleAim, k_CradleSpeed * Clock.PhysicsStep);
    }

    /// <summary>Where the muzzle would look if the barrel weren't raised or lowered.</summary>
    public Vector3 RestForward(SceneObject muzzle) => m_Cradle.Alive() is not { Parent: { } mount } cradle
        ? muzzle.Forward
        : Vector3.Transform(
            Vector3.Transform(muzzle.Forward, Quaternion.Conjugate(cradle.Rotation)), mount.Rotation * m_CradleRest);

    private float BarrelLength(SceneObject muzzle)
    {
        var way = muzzle.Position - Pivot.Position;
        return new Vector2(way.X, way.Z).Length();
    }

    /// <summary>Degrees above the horizon.</summary>
    private static float ElevationOf(Vector3 direction) =>
        MathF.Asin(Math.Clamp(Vector3.Normalize(direction).Y, -1, 1)) * Rotations.ToDegrees;

    /// <summary>Where a projectile starts, its direction, and its metres per second along it.</summary>
    public readonly record struct Shot(Vector3 Start, Vector3 Forward, float Force);
}
