/*
 * Ties the helicopter's state to what is seen and heard. OnInitRender links guns, flag and hits to
 * the model when it arrives. After that RotorPower drives the rotors in each physics step and the
 * volume in each frame, while the loop in Fly calls UpdateDust. The dust is borrowed from a pool,
 * and m_DustLanding holds it until StopDust gives it back.
 */
using Ironvale.Combat.Damage;
using Ironvale.Combat.Rendering;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Audio;
using Ironvale.Engine.Pooling;
using Ironvale.Net;

namespace Ironvale.Combat.Vehicles;

/// <summary>The helicopter's look and sounds: rotors, dust and the owner's flag.</summary>
public sealed partial class Heli
{
    /// <summary>The rotors raise dust while the helicopter is lower than about this share of its flying height.</summary>
    private const float k_DustBelow = 0.8f;

    private const float k_DustFadeTime = 5;

    private float m_InitialVolume;
    private DustLanding? m_DustLanding;

    public Template? m_PrefabDustLanding { get; set; }

    /// <summary>The speed of the rotors at full power, in degrees per second.</summary>
    public float m_MaxSpeedRotor { get; set; } = 1440;

    /// <summary>The sound of the rotors.</summary>
    public AudioSource? m_audioSource { get; set; }

    public new HeliRender? render => base.render as HeliRender;

    protected override void OnInitRender(BaseRender pRenderType)
    {
        base.OnInitRender(pRenderType);
        var look = (HeliRender)pRenderType;
        m_LeaderFlag = look.leaderFlag;
        foreach (var gun in Object.GetAll<Shooting>())
            Mount(gun, look);
        look.Object.GetInTree<HealthProxy>(includeInactive: true)?.m_HealthRef = Object.Require<HealthCustom>();
    }

    protected override void SetColorLeader(Color pColor)
    {
        base.SetColorLeader(pColor);
        PaintFlag(pColor);
    }

    protected override void OnFrame() => m_audioSource?.Volume = m_InitialVolume * RotorPower;

    /// <summary>
    /// A gun fires either from one transform or from a list of missile positions, so the other one
    /// is cleared. Other weapons keep what they have.
    /// </summary>
    private void Mount(Shooting gun, HeliRender look)
    {
        gun.turret = Object;
        if (gun.weapon == Weapon.Dot30MachineGun)
        {
            gun.shellPosicion = [];
            gun.fireTransform = look.fireTransform;
        }
        else if (weaponsConst.Missiles.Contains(gun.weapon))
        {
            gun.fireTransform = null;
            gun.shellPosicion = [.. look.misselesTransform];
        }
    }

    private void TurnRotors()
    {
        if (!GameLoop.IsWatched || render is not { } look)
            return;
        // At full power, 1440 degrees per second and a step of 0.02 s, this is 28.8 degrees.
        var turn = RotorPower * m_MaxSpeedRotor * Clock.PhysicsStep;
        foreach (var rotor in look.upperPropellers)
            rotor.LocalRotation *= Rotations.FromEuler(0, turn, 0);
        look.rotor_tail?.LocalRotation *= Rotations.FromEuler(-turn, 0, 0);
    }

    private void UpdateDust()
    {
        if (!GameLoop.IsWatched)
            return;
        // With the ground at 0 and a flying height of 10, a helicopter at 7 gives 0.7 and raises
        // dust; at 8 it stops. Without a flying height it counts as on the ground, which also
        // avoids a division by zero.
        var height = flayHeight <= 0 ? 0 : Position.Y / (GetGroundPosition(true).Y + flayHeight);
        if (height < k_DustBelow && RotorPower > 0)
        {
            if (m_DustLanding is null)
                StartDust();
        }
        else
        {
            StopDust();
        }
        if (m_DustLanding is { } dust && (dust.Position - Position) with { Y = 0 } != Vector3.Zero)
            dust.Position = GetGroundPosition(false);
    }

    private void StartDust()
    {
        // m_DustLanding stays null here, so the next UpdateDust tries again.
        if (PerformaceManager.Instance is { disabledDustTerrain: true } || m_PrefabDustLanding is null
            || Pool.Find(Util.k_Pool) is not { } pool)
            return;
        m_DustLanding = pool.Take(m_PrefabDustLanding, GetGroundPosition(true)).Require<DustLanding>();
    }

    /// <summary>
    /// Does nothing without dust, so UpdateDust can call it on every pass high in the air.
    /// </summary>
    private void StopDust()
    {
        if (m_DustLanding.Alive() is { } dust)
        {
            dust.LandingParticle.Stop();
            Pool.Find(Util.k_Pool)?.GiveBack(dust.Object, k_DustFadeTime);
        }
        m_DustLanding = null;
    }
}
