using Ironvale.Combat.Damage;
using Ironvale.Combat.Vehicles;
using Ironvale.Engine.Multiplayer;
using Ironvale.Infantry;

namespace Ironvale.Combat.Weapons;

/// <summary>
/// Aims a gun at a target, charges it as much as the distance needs, and fires. It is used only on the computer that controls the
/// unit: the player's own for the player's vehicle, and the server for all other units.
/// </summary>
public sealed partial class AutoFire : Component
{
    private Vector3 m_Target;
    private NetObject? m_NetworkIdentityTarget;
    private bool m_PrepareToFire;
    private double m_TimeTargetSet;
    private Routine? m_Firing;

    // The last moment at which the gun turned, moved or didn't have to turn, and its rotation and position then.
    private double m_TurnedAt;
    private Quaternion m_Turned;
    private Vector3 m_TurnedIn;

    private SceneObject? m_TurnTransform;
    private Quaternion m_AngleAdjust = Quaternion.Identity;
    private bool m_IsSoldier;
    private SceneObject? m_Base;

    /// <summary>The gun; by default the first one on the object or its children.</summary>
    public Shooting? m_Shooting { get; set; }

    public LandVehicle? m_LandVehicle { get; set; }

    /// <summary>Seconds after which a target is given up.</summary>
    public float m_maxSeekTimeTarget { get; set; } = 5;

    /// <summary>The largest angle between gun and target, in degrees, at which the gun fires.</summary>
    public float m_minDifAngleToFire { get; set; } = 0.5f;

    /// <summary>
    /// The distance in metres by which a shot may pass the target's middle. The direction of an enemy that drives past nearby
    /// changes so fast that the gun never points exactly at it.
    /// </summary>
    public float Slack { get; set; }

    /// <summary>How far the gun can turn to each side, in degrees; 180 for all directions.</summary>
    public float m_maxRotation { get; set; } = 180;

    /// <summary>
    /// The object whose up and forward directions are used to aim: this object, or the mounted gun that the unit mans.
    /// </summary>
    public SceneObject m_BaseTransform { get => m_Base.Alive() ?? Object; set => m_Base = value; }

    public Vector3 target => m_Target;

    /// <summary>Whether the gun aims or fires at a target.</summary>
    public bool seekTarget { get; private set; }

    public Shooting? shooting => m_Shooting.Alive();

    /// <summary>
    /// Whether a player has tapped on the target. A gun that still loads then turns to the target and fires when it is ready. It
    /// fires even if an obstacle is in the way, and as soon as it points at the target. Other shots wait for a physics step in
    /// which the gun doesn't have to turn. Cancelling the fire resets this.
    /// </summary>
    public bool isTapped { get; set; }

    /// <summary>Whether the gun has to turn to its target, but something has stopped it for a while.</summary>
    public bool IsStuck => seekTarget && Clock.HasPassed(m_TurnedAt, k_Stuck);

    public bool CanFire => shooting?.canFire == true;

    private bool IsTargetDead => m_NetworkIdentityTarget.Alive()?.Object.Get<IHealth>()?.IsDeath() == true;

    public Weapon Weapon => shooting?.weapon ?? Weapon.none;

    /// <summary>
    /// Aims at the place where a unit is now, and fires. The gun gives up if the unit dies. Returns false if the gun isn't ready
    /// and no player has tapped, the unit is dead or the place is out of range.
    /// </summary>
    public bool Fire(SceneObject pTarget) => Fire(pTarget, GunLaying.AimPointOf(pTarget));

    /// <summary>Aims and fires at a place where a unit will be. Guided missiles follow the unit.</summary>
    public bool Fire(SceneObject pTarget, Vector3 pPlace) => Fire(pPlace, pTarget.Get<NetObject>(), null);

    public bool Fire(SceneObject pTarget, Func<Vector3, bool> pInRange) =>
        Fire(pTarget.Position, pTarget.Get<NetObject>(), pInRange);

    public bool Fire(Vector3 pTarget) => Fire(pTarget, null, null);

    public bool Fire(Vector3 pTarget, Func<Vector3, bool> pInRange) => Fire(pTarget, null, pInRange);

    /// <summary>Corrects the place at which the gun already aims.</summary>
    public void Correct(Vector3 pPlace) => m_Target = pPlace;

    public void CancelAutoFire() => seekTarget = m_PrepareToFire = isTapped = false;

    /// <summary>Sets the gun; null gives the target up.</summary>
    public void SetShooting(Shooting? pShooting)
    {
        m_Shooting = pShooting;
        if (pShooting is null)
        {
            m_Target = Vector3.Zero;
            return;
        }
        m_TurnTransform = pShooting.turret.Alive() ?? m_BaseTransform;
        m_AngleAdjust = FindAdjustment(pShooting.GetFireTransform());
    }

    protected override void OnCreated()
    {
        m_LandVehicle ??= Object.Get<LandVehicle>();
        m_Shooting ??= Object.GetInTree<Shooting>();
        m_IsSoldier = Object.Get<Soldier>() is not null;
    }

    protected override void OnEnabled() => CancelAutoFire();

    protected override void OnDisabled()
    {
        m_NetworkIdentityTarget = null;
        m_Firing = null;
    }

    protected override void OnFirstFrame()
    {
        SetShooting(shooting);
        CancelAutoFire();
    }

    // Bots call this in every frame. If pInRange is null, the gun's own test is called directly, since passing that as a delegate
    // would create an object each time.
    private bool Fire(Vector3 pTarget, NetObject? pIdentity, Func<Vector3, bool>? pInRange)
    {
        if (shooting is not { } gun)
            return false;
        m_Target = pTarget;
        m_NetworkIdentityTarget = pIdentity;
        if (IsTargetDead || (!gun.canFire && !isTapped) || !(pInRange?.Invoke(pTarget) ?? !gun.IsBeyondReach(pTarget)))
            return false;
        if (!m_PrepareToFire)
            m_Firing?.Stop();
        m_TimeTargetSet = Clock.GameTime;
        if (!seekTarget)
            m_TurnedAt = Clock.GameTime;
        seekTarget = true;
        return true;
    }

    /// <summary>
    /// Returns the angle by which the turning part must differ from the direction of the target, because of how the model is
    /// built.
    /// </summary>
    private Quaternion FindAdjustment(SceneObject? pMuzzle)
    {
        if (pMuzzle is null || m_TurnTransform is null)
            return Quaternion.Identity;
        if (m_IsSoldier)
        {
            var angles = Rotations.ToEuler(pMuzzle.LocalRotation);
            return m_TurnTransform == m_BaseTransform.Root ? Quaternion.Identity : Rotations.FromEuler(0, angles.Y, angles.Z);
        }
        return m_TurnTransform == m_BaseTransform
            ? Quaternion.Identity
            : m_TurnTransform.Rotation * Quaternion.Inverse(m_TurnTransform.LocalRotation)
                * Quaternion.Inverse(m_BaseTransform.Rotation);
    }
}
