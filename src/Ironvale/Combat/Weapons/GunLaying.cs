using Ironvale.Combat.Damage;
using Ironvale.Combat.Vehicles;
using Ironvale.Engine.Physics;
using Ironvale.Match;

namespace Ironvale.Combat.Weapons;

/// <summary>
/// Finds the target in front of a gun, calculates the shots, and raises the visible barrel.
/// </summary>
/// <param name="gun">The gun whose barrel is raised.</param>
public sealed class GunLaying(Shooting gun)
{
    /// <summary>Degrees above the horizon to which every barrel can be raised. Some barrels rest higher.</summary>
    public const float k_MaxElevation = 15;

    /// <summary>Degrees above the horizon to which the barrel of a gun that <see cref="ReachesHigh"/> can be raised.</summary>
    private const float k_Steepest = 75;

    /// <summary>
    /// Barrels that rest at more than this many degrees above the horizon are howitzers: they fire over obstacles, with no more
    /// force than they need.
    /// </summary>
    private const float k_Howitzer = 25;

    /// <summary>
    /// The least distance in metres along the ground between the start of a shot and its target. The muzzle may reach beyond a
    /// target that is nearer.
    /// </summary>
    private const float k_LeastWay = 1.2f;

    /// <summary>
    /// Metres within which the gun searches for targets, and metres beside its line at which a target still counts.
    /// </summary>
    private const float k_Sight = 70;
    private const float k_Slack = 1;

    /// <summary>
    /// The usual speed of a shot in metres per second. It is used to estimate how far a target drives before the shot arrives.
    /// </summary>
    private const float k_UsualSpeed = 35;

    /// <summary>Seconds between two searches for a target in front of the barrel.</summary>
    private const float k_LookInterval = 0.1f;

    /// <summary>
    /// The same where nobody sees the barrel. It is still raised there, because shots start at its end.
    /// </summary>
    private const float k_UnseenInterval = 0.5f;

    /// <summary>
    /// The speed in degrees per second at which the visible barrel is raised and lowered, and its limits in degrees. The
    /// limits are relative to the turret, which tilts with the vehicle.
    /// </summary>
    private const float k_CradleSpeed = 90;
    private const float k_MostRaised = 45;
    private const float k_MostLowered = 14;

    private SceneObject? m_Cradle;
    private Quaternion m_CradleRest;
    private Quaternion m_CradleAim;
    private double m_LookedAt;

    /// <summary>
    /// The part that raises the barrel. Its rotation when it is set is the resting one. Null for guns that don't show their
    /// elevation.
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

    /// <summary>The part that turns to aim.</summary>
    public SceneObject Pivot => gun.turret.Alive() ?? gun.Object;

    /// <summary>
    /// Whether the barrel can be raised farther towards a high target, such as a helicopter, and aims at the top of an enemy
    /// whose middle is hidden. Only players' guns do, so that enemies below a cliff don't reach the players on it.
    /// </summary>
    public bool ReachesHigh { get; set; }

    /// <summary>The place to which the visible barrel is raised; null without an enemy in its line.</summary>
    public Vector3? Target { get; private set; }

    /// <summary>Returns the middle of a unit's collider, where shots should hit, instead of its position on the ground.</summary>
    public static Vector3 AimPointOf(SceneObject pTarget) => pTarget.GetInTree<Collider>()?.Bounds.Centre ?? pTarget.Position;

    /// <summary>
    /// Finds a living enemy that is in the barrel's line or may cross it, preferably a near one straight ahead. Also returns the
    /// point of the line beside the enemy, at the height of the enemy's middle.
    /// </summary>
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
            // Metres between the line and the target's middle. Half the width of the target's body is subtracted below.
            var aside = MathF.Abs(way.X * ahead.Z - way.Z * ahead.X);
            if (distance <= 0 || distance > k_Sight || aside > k_Sight / 2 || distance >= least)
                continue;
            var body = entity.GetInTree<Collider>()?.Bounds ?? Bounds.Around(entity.Position, Vector3.One);
            aside -= MathF.Min(body.Size.X, body.Size.Z) / 2;
            var drift = entity.Get<ISpeed>()?.currentSpeed.Length() * distance / k_UsualSpeed ?? 0;
            // A target straight ahead counts before nearer ones that are only close to the line.
            var rank = distance + MathF.Max(0, aside) * 10;
            // IsTarget is the most expensive test, so it comes last.
            if (aside > k_Slack + drift || rank >= least || !IsTarget(entity))
                continue;
            best = entity;
            least = rank;
            place = (pivot + ahead * distance) with { Y = body.Centre.Y };
        }
        return best;
    }

    /// <summary>Whether the object is a living enemy.</summary>
    public bool IsTarget(SceneObject entity) =>
        entity.Get<IHealth>() is { } health && !health.IsDeath() && GameManager.AreEnemies(gun.Object, entity);

    /// <summary>Calculates a shot to a place. Without a place the shot leaves in the barrel's resting direction.</summary>
    /// <param name="muzzle">The muzzle or the missile on its launcher.</param>
    /// <param name="force">
    /// The speed in metres per second to which the shot was charged. Howitzers use less for near targets.
    /// </param>
    /// <param name="target">The place to hit; null for none.</param>
    public Shot Lay(SceneObject muzzle, float force, Vector3? target) => target is { } place
        ? Lay(muzzle, muzzle.Position, RestForward(muzzle), force, place)
        : new Shot(muzzle.Position, RestForward(muzzle), force, gun.OwnSpeed);

    /// <summary>Calculates the shot that the gun can fire at a place once it has turned there.</summary>
    public Shot LayTurned(SceneObject muzzle, float force, Vector3 place)
    {
        var pivot = Pivot.Position;
        var rest = RestForward(muzzle);
        var turn = Rotations.FromTo(Vectors.AlongGround(rest), Vectors.AlongGround(place - pivot));
        var end = pivot + Vector3.Transform(muzzle.Position - pivot, turn);
        return Lay(muzzle, end, Vector3.Transform(rest, turn), force, place);
    }

    private Shot Lay(SceneObject muzzle, Vector3 end, Vector3 rest, float force, Vector3 place)
    {
        var ahead = Vectors.AlongGround(rest);
        var tooNear = k_LeastWay - Vector3.Dot(place - end, ahead);
        var start = end - ahead * Math.Clamp(tooNear, 0, BarrelLength(muzzle));
        var way = place - start;
        var distance = new Vector2(way.X, way.Z).Length();
        if (MostElevation(muzzle) > k_Howitzer
            && PhysicsUtil.LaunchOblique_StartForce(distance, rest, start.Y, place.Y) is var needed && needed < force)
            force = MathF.Max(needed, gun.minLaunchForce);
        var direction = Vectors.AlongGround(way);
        var speed = force + Vector3.Dot(gun.OwnSpeed, direction);
        return new Shot(start, Aim(muzzle, direction, distance, speed, place.Y - start.Y), force, gun.OwnSpeed);
    }

    /// <summary>
    /// Returns the direction in which a shot reaches its target, or comes nearest to it if the barrel can't be raised enough.
    /// </summary>
    /// <param name="muzzle">The muzzle or the missile on its launcher.</param>
    /// <param name="ahead">The direction to the target along the ground.</param>
    /// <param name="distance">Metres along the ground to the target.</param>
    /// <param name="speed">The speed of the shot in metres per second.</param>
    /// <param name="rise">Metres by which the target is higher than the start of the shot.</param>
    private Vector3 Aim(SceneObject muzzle, Vector3 ahead, float distance, float speed, float rise)
    {
        var most = MostElevation(muzzle, distance, rise);
        var elevation = PhysicsUtil.LaunchOblique_Elevation(distance, speed, 0, rise);
        elevation = MathF.Min(float.IsNaN(elevation) ? most : elevation, most) * Rotations.ToRadians;
        return ahead * MathF.Cos(elevation) + Vector3.UnitY * MathF.Sin(elevation);
    }

    /// <summary>
    /// Whether the barrel can be raised enough for a target that is near and high, such as an aircraft. The shot would pass below
    /// it otherwise.
    /// </summary>
    /// <param name="muzzle">The muzzle or the missile on its launcher.</param>
    /// <param name="distance">Metres along the ground to the target.</param>
    /// <param name="speed">The speed of the shot in metres per second.</param>
    /// <param name="rise">Metres by which the underside of the target is higher than the start of the shot.</param>
    public bool CanBeRaisedTo(SceneObject muzzle, float distance, float speed, float rise)
    {
        // This is NaN if no elevation reaches the target. Such targets are excluded by the gun's range, not here.
        var needed = PhysicsUtil.LaunchOblique_Elevation(distance, speed, 0, rise);
        return float.IsNaN(needed) || needed <= MostElevation(muzzle, distance, rise);
    }

    /// <summary>Returns the degrees above the horizon to which this barrel can be raised.</summary>
    public float MostElevation(SceneObject muzzle) => MathF.Max(ElevationOf(RestForward(muzzle)), k_MaxElevation);

    /// <summary>Returns the degrees above the horizon to which this barrel can be raised for a target.</summary>
    /// <param name="muzzle">The muzzle or the missile on its launcher.</param>
    /// <param name="distance">Metres along the ground to the target.</param>
    /// <param name="rise">Metres by which the target is higher than the muzzle.</param>
    public float MostElevation(SceneObject muzzle, float distance, float rise)
    {
        var most = MostElevation(muzzle);
        return ReachesHigh && rise > 0
            ? Math.Clamp(k_MaxElevation + MathF.Atan2(rise, distance) * Rotations.ToDegrees, most, k_Steepest)
            : most;
    }

    /// <summary>
    /// Raises or lowers the barrel to where the gun aims. Called in each physics step, on the server and on every client.
    /// </summary>
    public void RaiseBarrel()
    {
        if (m_Cradle.Alive() is not { Parent: { } mount } cradle || gun.GetFireTransform() is not { } muzzle)
            return;
        if (Clock.HasPassed(m_LookedAt, GameLoop.IsWatched ? k_LookInterval : k_UnseenInterval))
        {
            m_LookedAt = Clock.GameTime;
            m_CradleAim = m_CradleRest;
            Target = FindTarget(out var place) is null ? null : place;
            if (Target is not null)
            {
                var forward = Vector3.Transform(
                    Lay(muzzle, gun.FullForce, place).Forward, Quaternion.Conjugate(mount.Rotation));
                m_CradleAim = Rotations.FromEuler(Math.Clamp(-ElevationOf(forward), -k_MostRaised, k_MostLowered), 0, 0);
            }
        }
        if (cradle.LocalRotation != m_CradleAim)
            cradle.LocalRotation = Rotations.RotateTowards(cradle.LocalRotation, m_CradleAim, k_CradleSpeed * Clock.PhysicsStep);
    }

    /// <summary>Returns the direction of the muzzle when the barrel is in its resting position.</summary>
    public Vector3 RestForward(SceneObject muzzle) => m_Cradle.Alive() is not { Parent: { } mount } cradle
        ? muzzle.Forward
        : Vector3.Transform(
            Vector3.Transform(muzzle.Forward, Quaternion.Conjugate(cradle.Rotation)), mount.Rotation * m_CradleRest);

    /// <summary>Returns the end of the barrel at the turret.</summary>
    public Vector3 BeginOfBarrel(SceneObject muzzle) => muzzle.Position - muzzle.Forward * BarrelLength(muzzle);

    private float BarrelLength(SceneObject muzzle)
    {
        var way = muzzle.Position - Pivot.Position;
        return new Vector2(way.X, way.Z).Length();
    }

    /// <summary>Returns the angle of a direction above the horizon in degrees.</summary>
    private static float ElevationOf(Vector3 direction) =>
        MathF.Asin(Math.Clamp(Vector3.Normalize(direction).Y, -1, 1)) * Rotations.ToDegrees;

    /// <summary>The flight of a projectile that isn't guided.</summary>
    /// <param name="Start">Where it begins.</param>
    /// <param name="Forward">The direction in which the gun fires it.</param>
    /// <param name="Force">The speed in metres per second that the gun gives it.</param>
    /// <param name="GunSpeed">The velocity of the gun's vehicle.</param>
    public readonly record struct Shot(Vector3 Start, Vector3 Forward, float Force, Vector3 GunSpeed)
    {
        /// <summary>The velocity at the start. A vehicle adds the part of its own that has the direction of the shot.</summary>
        public Vector3 Velocity => Forward * (Force + Vector3.Dot(GunSpeed, Forward));

        /// <summary>Returns the height at which the shot passes above or below a place.</summary>
        public float HeightAt(Vector3 place) =>
            PhysicsUtil.LauchOblique_PositionInTime(Start, Velocity, DistanceTo(place) / AlongGround(Velocity)).Y;

        /// <summary>Returns the metres along the ground from the start to a place.</summary>
        public float DistanceTo(Vector3 place) => AlongGround(place - Start);

        private static float AlongGround(Vector3 way) => new Vector2(way.X, way.Z).Length();
    }
}
