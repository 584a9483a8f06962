using Ironvale.Engine.Audio;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;
using Ironvale.Engine.Pooling;
using Ironvale.Net;

namespace Ironvale.Combat.Weapons;

/// <summary>
/// Moves the projectile in each physics step. The server and each client count the time from their own first step of the flight.
/// </summary>
public sealed partial class Trajectory
{
    // Seconds that a client moves the projectile ahead at most to make up for the time that the news of its launch took to
    // arrive.
    private const float k_FarthestAhead = 0.2f;

    private double? m_flown;
    private float m_maxLifeTime;
    private Vector3 m_LastPosition;
    private Vector3? m_TargetPosition;
    private uint m_TargetNetId = NetObject.Invalid;
    private SceneObject? m_TrailRenderer;
    private KvoNetworkTransform? m_Transform;
    private AudioSource? m_Audio;

    public trajectoryType m_trajectoryType { get; set; }

    /// <summary>The greatest turn towards the target in degrees per second.</summary>
    public float m_maxTurn { get; set; } = 40;

    /// <summary>The template of the smoke behind the projectile.</summary>
    public Template? m_TrailRendererPrefab { get; set; }

    /// <summary>Particles that are shown during the flight.</summary>
    public ParticleSystem? m_ParticleSystem { get; set; }

    public Vector3 Velocity => m_Laucher ? (Position - m_LastPosition) / Clock.PhysicsStep : Vector3.Zero;

    /// <summary>Seconds since the launch, as counted on this machine.</summary>
    public float laucherDeltaTime => (float)(m_flown ?? 0);

    /// <summary>Moves the projectile back to the point at which it has entered a collider in this step.</summary>
    public void ReturnTo(Collider pHit)
    {
        var way = Position - m_LastPosition;
        if (way != Vector3.Zero && Probe.Ray(m_LastPosition, way, way.Length(), 1 << pHit.Object.Layer, out var hit)
            && hit.Collider == pHit)
            Position = hit.Point;
    }

    protected override void OnPhysicsStep()
    {
        if (!m_Laucher)
            return;
        var isFirst = m_flown is null;
        m_flown = isFirst ? 0 : m_flown + Clock.PhysicsStep;
        if (isFirst)
        {
            Begin();
            ShowPresent();
        }
        else if (!isServer && m_Transform is not null)
            return;
        m_LastPosition = Position;
        if (m_trajectoryType == trajectoryType.TreekTarget)
            Home();
        else if (!isFirst)
            Position = Ballistic();
        if (m_RotationInTrajectory && m_LastPosition != m_StartPosition && Position != m_LastPosition)
            Rotation = Rotations.Look(Position - m_LastPosition);
        // The projectile has hit nothing in its lifetime.
        if (m_maxLifeTime > 0 && m_flown > m_maxLifeTime)
            Util.RemoveNetworkInstance(Object, pDestroy: false);
    }

    private void Begin()
    {
        Position = m_StartPosition;
        if (m_LookRotation || m_RotationInTrajectory)
            Rotation = Rotations.Look(m_Velocity);
        m_ParticleSystem?.Play();
        if (m_Trail && m_TrailRenderer is null && GameLoop.IsWatched)
            AddTrail();
        if (m_explosion.weaponDefItem.m_TrajectoryClip is { } clip && m_Audio is not null)
        {
            m_Audio.Clip = clip;
            m_Audio.Loop = true;
            m_Audio.Play();
        }
        if (m_NetworkID != NetObject.Invalid)
            TellShooter(m_NetworkID);
    }

    /// <summary>On a client: moves the projectile ahead by the time that the news of its launch took to arrive.</summary>
    private void ShowPresent()
    {
        var flies = m_Transform is null && m_trajectoryType != trajectoryType.TreekTarget;
        if (isServer || !flies || NetClient.Connection is not { } server)
            return;
        m_flown = MathF.Min(server.SecondsAway, k_FarthestAhead);
        Position = Ballistic();
    }

    private Vector3 Ballistic() =>
        PhysicsUtil.LauchOblique_PositionInTime(m_StartPosition, m_Velocity, laucherDeltaTime * m_SpeedFactor);

    private void Home()
    {
        // A target that has left the game may come back from the pool as another unit. So the projectile flies on to the place
        // where the target was last.
        if (NetServer.Find(m_TargetNetId) is { } target)
            m_TargetPosition = GunLaying.AimPointOf(target.Object);
        var aim = m_TargetPosition ?? Position;
        var way = aim - Position;
        if (way == Vector3.Zero)
        {
            Position = Ballistic();
            return;
        }
        (Position, Rotation) = FlyTowards(aim, Position, Rotation, m_Velocity.Value.Length() * m_SpeedFactor);
    }

    /// <summary>Returns the pose of a homing projectile one physics step later.</summary>
    /// <param name="aim">The place to hit.</param>
    /// <param name="position">The present position.</param>
    /// <param name="rotation">The present rotation.</param>
    /// <param name="speed">The speed in metres per second.</param>
    public (Vector3 Position, Quaternion Rotation) FlyTowards(Vector3 aim, Vector3 position, Quaternion rotation, float speed)
    {
        var turned = Rotations.RotateTowards(rotation, Rotations.Look(aim - position), m_maxTurn * Clock.PhysicsStep);
        var velocity = Vector3.Transform(Vector3.UnitZ, turned) * speed;
        return (PhysicsUtil.constanteVelocite(position, velocity, Clock.PhysicsStep), turned);
    }

    /// <summary>When the projectile appears on this machine, lets the gun that fired it show and play the shot.</summary>
    private void TellShooter(uint pNetId)
    {
        if (NetObject.Find(pNetId) is not { } shooter)
        {
            // The shooter may have been removed at the moment of its shot.
            Log.Info($"not found NetworkID {pNetId}");
            return;
        }
        foreach (var component in shooter.NetComponents)
        {
            if (component is Shooting gun && gun.weapon == m_explosion.weaponType)
                gun.PlayFire();
        }
    }

    private void AddTrail()
    {
        if (m_TrailRendererPrefab is null || Pool.Find(Util.k_Pool) is not { } pool)
            return;
        m_TrailRenderer = pool.Take(m_TrailRendererPrefab, Position, Rotation);
        m_TrailRenderer.SetParent(Object);
    }

    private void ReleaseTrail()
    {
        if (m_TrailRenderer is null)
            return;
        m_TrailRenderer.GetInTree<Trail>(includeInactive: true)?.Clear();
        m_TrailRenderer.SetParent(null);
        Pool.Find(Util.k_Pool)?.GiveBack(m_TrailRenderer);
        m_TrailRenderer = null;
    }
}
