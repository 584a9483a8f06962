using Ironvale.Combat.Vehicles;
using Ironvale.Engine.Multiplayer;
using Ironvale.Infantry;

namespace Ironvale.Combat.Weapons;

/// <summary>Aims a gun at a target, charges it as far as the shot must carry, and fires. Runs where the unit is driven.</summary>
public sealed partial class AutoFire : Component
{
    private Vector3 m_Target;
    private NetObject? m_NetworkIdentityTarget;
    private bool m_PrepareToFire;
    private double m_TimeTargetSet;
    private Routine? m_Firing;
    private SceneObject? m_TurnTransform;
    private SceneObject? m_FireTransform;
    private Quaternion m_AngleAdjust = Quaternion.Identity;
    private bool m_IsSoldier;
    private SceneObject? m_Base;

    /// <summary>By default the one on or below the object.</summary>
    public Shooting? m_Shooting { get; set; }

    public LandVehicle? m_LandVehicle { get; set; }

    /// <summary>Seconds after which it gives a target up.</summary>
    public float m_maxSeekTimeTarget { get; set; } = 5;

    /// <summary>Degrees off the target at which it fires.</summary>
    public float m_minDifAngleToFire { get; set; } = 0.5f;

    /// <summary>How many degrees it can turn to either side; 180 for all around.</summary>
    public float m_maxRotation { get; set; } = 180;

    /// <summary>
    /// Its upright axis and its forward are those of aiming; the object itself, unless it mans another one's gun.
    /// </summary>
    [NotAuthored] public SceneObject m_BaseTransform { get => m_Base.Alive() ?? Object; set => m_Base = value; }

    public Vector3 target => m_Target;

    /// <summary>Whether it is busy with a target.</summary>
    public bool seekTarget { get; private set; }

    public Shooting? shooting => m_Shooting.Alive();

    public bool CanFire => shooting?.canFire == true;

    public Weapon Weapon => shooting?.weapon ?? Weapon.none;

    /// <summary>Shoots at where somebody is now. False when it isn't ready or can't reach that far.</summary>
    public bool Fire(SceneObject pTarget) => Fire(pTarget, GunLaying.AimPointOf(pTarget));

    /// <summary>Shoots at a place where somebody will be. Guided missiles follow him.</summary>
    public bool Fire(SceneObject pTarget, Vector3 pPlace) => Fire(pPlace, pTarget.Get<NetObject>(), null);

    public bool Fire(SceneObject pTarget, Func<Vector3, bool> pInRange) =>
        Fire(pTarget.Position, pTarget.Get<NetObject>(), pInRange);

    public bool Fire(Vector3 pTarget) => Fire(pTarget, null, null);

    public bool Fire(Vector3 pTarget, Func<Vector3, bool> pInRange) => Fire(pTarget, null, pInRange);

    public void CancelAutoFire() => seekTarget = m_PrepareToFire = false;

    /// <summary>The gun to aim; null gives the target up.</summary>
    public void SetShooting(Shooting? pShooting)
    {
        m_Shooting = pShooting;
        if (pShooting is null)
        {
            m_Target = Vector3.Zero;
            return;
        }
        m_TurnTransform = pShooting.turret.Alive() ?? m_BaseTransform;
        m_FireTransform = pShooting.GetFireTransform();
        m_AngleAdjust = FindAdjustment();
    }

    protected override void OnCreated()
    {
        m_LandVehicle ??= Object.Get<LandVehicle>();
        m_Shooting ??= Object.GetInTree<Shooting>();
        m_IsSoldier = Object.Get<Soldier>() is not null;
    }

    protected override void OnEnabled() => CancelAutoFire();

    protected override void OnFirstFrame()
    {
        SetShooting(shooting);
        CancelAutoFire();
    }

    // Bots ask in every frame: without a rule of one's own the gun's counts, and no delegate is made.
    private bool Fire(Vector3 pTarget, NetObject? pIdentity, Func<Vector3, bool>? pInRange)
    {
        if (shooting is not { } gun)
            return false;
        m_Target = pTarget;
        m_NetworkIdentityTarget = pIdentity;
        if (!gun.canFire || !(pInRange?.Invoke(pTarget) ?? gun.TargetInRange(pTarget)))
            return false;
        if (!m_PrepareToFire)
            m_Firing?.Stop();
        m_TimeTargetSet = Clock.GameTime;
        seekTarget = true;
        return true;
    }

    /// <summary>What lies between the way the gun points and the way that the part points which turns it.</summary>
    private Quaternion FindAdjustment()
    {
        if (m_FireTransform is null || m_TurnTransform is null)
            return Quaternion.Identity;
        if (m_IsSoldier)
        {
            var angles = Rotations.ToEuler(m_FireTransform.LocalRotation);
            return m_TurnTransform == m_BaseTransform.Root ? Quaternion.Identity : Rotations.FromEuler(0, angles.Y, angles.Z);
        }
        return m_TurnTransform == m_BaseTransform
            ? Quaternion.Identity
            : m_TurnTransform.Rotation * Quaternion.Inverse(m_TurnTransform.LocalRotation)
                * Quaternion.Inverse(m_BaseTransform.Rotation);
    }
}
