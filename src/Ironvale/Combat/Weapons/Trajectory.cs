/*
 * Holds the launch state of a projectile and takes it through one flight. Laucher writes the start
 * position, velocity and options on the server, and the Synced fields bound in the constructor
 * carry them to clients. Stop ends the flight, while resetInstance puts the synced values and the
 * target back to their defaults. OnCreated has to run before Stop, which reads m_explosion.
 */
using Ironvale.Combat.Damage;
using Ironvale.Engine.Audio;
using Ironvale.Engine.Multiplayer;
using Ironvale.Net;

namespace Ironvale.Combat.Weapons;

/// <summary>
/// The flight of a projectile. The server launches it; the clients then calculate the same path. Only the server knows the target
/// of a homing projectile, so the template of such a projectile needs a <see cref="KvoNetworkTransform"/>, which sends its path
/// to clients.
/// </summary>
public sealed partial class Trajectory : KvoNetworkBehaviour, ITrajectory
{
    private readonly Synced<bool> m_Laucher;
    private readonly Synced<bool> m_RotationInTrajectory;
    private readonly Synced<bool> m_LookRotation;
    private readonly Synced<Vector3> m_StartPosition;
    private readonly Synced<Vector3> m_Velocity;
    private readonly Synced<float> m_SpeedFactor;
    private readonly Synced<uint> m_NetworkID;
    private readonly Synced<bool> m_Trail;
    private Explosion m_explosion = null!;

    public Trajectory()
    {
        // Each value has a mask bit of its own, from 0x1 to 0x80, so a further value needs a bit
        // that isn't used here.
        var state = NewStateAfterZero();
        var flags = state.Flags();
        m_Laucher = flags.Flag(0x1);
        m_RotationInTrajectory = flags.Flag(0x2);
        m_LookRotation = flags.Flag(0x4);
        m_Trail = flags.Flag(0x80);
        m_StartPosition = state.Field<Vector3>(0x8);
        m_Velocity = state.Field<Vector3>(0x10);
        m_SpeedFactor = state.Field(0x20, NetworkUtil.Half);
        m_NetworkID = state.Field(0x40, initial: NetObject.Invalid);
    }

    public void Laucher(
        Vector3 pVelocity, bool pTrail, float pMaxLifeTime, float pSpeedFactor, bool pRotationInTrajectory, bool pLookRotation,
        bool pTargetPos, Vector3 pTargetPosition, uint pTargetNetId, uint pNetworkID)
    {
        // Off the server the call ends here, before any state changes.
        if (!Only.OnServer())
            return;
        // The path starts where the object is now, so it must be placed before the launch.
        m_StartPosition.Value = Position;
        m_SpeedFactor.Value = pSpeedFactor;
        m_Velocity.Value = pVelocity;
        m_Trail.Value = pTrail;
        m_Laucher.Value = true;
        m_NetworkID.Value = pNetworkID;
        m_RotationInTrajectory.Value = pRotationInTrajectory;
        m_LookRotation.Value = pLookRotation;
        // The target and the time limit aren't bound to the network state in the constructor, so
        // they stay on the server. If pTargetPos is false, null replaces whatever position was
        // passed.
        m_TargetPosition = pTargetPos ? pTargetPosition : null;
        m_TargetNetId = pTargetNetId;
        m_maxLifeTime = pMaxLifeTime;
    }

    public void Stop()
    {
        m_Laucher.Value = false;
        m_ParticleSystem?.Stop();
        // The sound of the impact may already play on the same source.
        if (m_Audio?.Clip == m_explosion.weaponDefItem.m_TrajectoryClip)
            m_Audio?.Pause();
    }

    public override void resetInstance()
    {
        base.resetInstance();
        m_Laucher.Value = false;
        m_RotationInTrajectory.Value = false;
        m_LookRotation.Value = false;
        m_Trail.Value = false;
        m_StartPosition.Value = m_Velocity.Value = Vector3.Zero;
        m_SpeedFactor.Value = 0;
        m_NetworkID.Value = NetObject.Invalid;
        m_TargetNetId = NetObject.Invalid;
        m_TargetPosition = null;
        ReleaseTrail();
    }

    protected override void OnCreated()
    {
        // An Explosion is mandatory, whereas the network transform and the audio source may be
        // absent.
        m_explosion = Object.Require<Explosion>();
        m_Transform = Object.Get<KvoNetworkTransform>();
        m_Audio = Object.Get<AudioSource>();
    }

    protected override void OnEnabled()
    {
        // Enabling clears the launch, so Laucher has to be called afterwards.
        m_flown = null;
        m_Laucher.Value = false;
    }
}
