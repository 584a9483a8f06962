using Ironvale.Combat.Damage;
using Ironvale.Combat.Rendering;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Audio;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Navigation;
using Ironvale.Match;
using Ironvale.Net;

namespace Ironvale.Combat.Vehicles;

/// <summary>
/// The jet of an air strike. On the server a behaviour tree moves it over its target. The server and each client let it lean in
/// curves by themselves.
/// </summary>
public sealed class Jet : Component
{
    /// <summary>The greatest lean in degrees.</summary>
    private const float k_maxAng = 50;

    /// <summary>
    /// The share of the present velocity that each step adds to the two smoothed ones: k_Follows for the flying direction,
    /// k_Drifts for the one that changes more slowly, from which the lean is calculated.
    /// </summary>
    private const float k_Follows = 0.3f;
    private const float k_Drifts = 0.01f;

    private Vector3 m_Inercia;
    private Vector3 m_LastPosition;
    private float m_lastAng;

    public Template? m_PrefabRender { get; set; }

    public SceneObject? m_PrefabParent { get; set; }

    /// <summary>The flame of each turbine.</summary>
    public Template? m_PrefabJetFire { get; set; }

    public AudioSource? m_audioSource { get; set; }

    public bool m_InUpDown { get; set; }

    /// <summary>The smoothed velocity in metres per second.</summary>
    public Vector3 m_CurrentSpeed { get; set; }

    /// <summary>How far the jet leans to the side, in degrees.</summary>
    public float Bank => m_lastAng;

    protected override void OnCreated()
    {
        if (m_PrefabRender is { } template)
            Equip(template.Make(m_PrefabParent ?? Object));
        GameManager.s_Vehicles.Add(Object);
        GameManager.s_EntityGame.Add(Object);
        var health = Object.Require<Health>();
        health.onDeath += OnDeath;
        health.addCameraControlTargets();
        Object.Get<NavigationAgent>()?.Enabled = false;
    }

    protected override void OnEnabled()
    {
        m_LastPosition = Position;
        m_CurrentSpeed = m_Inercia = Vector3.Zero;
        m_lastAng = 0;
        m_audioSource?.Play();
    }

    // The jet is used again for the next strike, which must begin with the original variables of the behaviour tree.
    protected override void OnDisabled() => Object.Require<BehaviourTree>().Instance?.Restore();

    protected override void OnPhysicsStep()
    {
        var velocity = (Position - m_LastPosition) / Clock.PhysicsStep;
        m_LastPosition = Position;
        m_CurrentSpeed = Vector3.Lerp(m_CurrentSpeed, velocity, k_Follows);
        m_Inercia = m_Inercia == Vector3.Zero ? velocity : Vector3.Lerp(m_Inercia, velocity, k_Drifts);
    }

    protected override void OnFrame()
    {
        if (m_CurrentSpeed == Vector3.Zero)
            return;
        var drift = Rotations.Angle(Object.Forward, m_Inercia);
        m_lastAng = MathF.Min((drift + m_lastAng) / 2, k_maxAng);
        Rotation = Rotations.Look(m_CurrentSpeed) * Rotations.FromEuler(0, 0, m_lastAng);
    }

    protected override void OnDestroyed()
    {
        GameManager.s_Vehicles.Remove(Object);
        GameManager.s_EntityGame.Remove(Object);
    }

    private void Equip(SceneObject model)
    {
        model.SetLayer(Object.Layer, 0);
        var look = model.Require<JetRender>();
        foreach (var gun in Object.GetAll<Shooting>())
        {
            gun.turret = Object;
            gun.shellPosicion = [.. gun.weapon == Weapon.BigTrackMissile
                ? look.m_BigMisselesTransform
                : look.m_MisselesTransform];
        }
        model.GetInTree<HealthProxy>(includeInactive: true)?.m_HealthRef = Object.Require<HealthCustom>();
        foreach (var wheel in new[] { look.m_FrontWheel, look.m_LeftWheel, look.m_rightWheel })
            wheel?.Active = false;
        foreach (var turbine in new[] { look.m_turbine1, look.m_turbine2 })
        {
            if (turbine is not null)
                m_PrefabJetFire?.Make(turbine);
        }
    }

    private void OnDeath(uint pNetIDByEnemy, Weapon pWeaponType)
    {
        if (Object.Require<NetObject>().HasAuthority)
            Util.RemoveNetworkInstance(Object, pDestroy: false);
    }
}
