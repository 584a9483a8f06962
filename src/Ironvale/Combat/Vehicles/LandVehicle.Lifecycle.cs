using Ironvale.Combat.Damage;
using Ironvale.Combat.Rendering;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Navigation;
using Ironvale.Engine.Physics;
using Ironvale.Match;
using Ironvale.Net;

namespace Ironvale.Combat.Vehicles;

/// <summary>The vehicle's creation, its return to the battle after it was destroyed, and its reuse from the pool.</summary>
public partial class LandVehicle
{
    /// <summary>Seconds until the ground check begins, which brings the vehicle back after a fall through the ground.</summary>
    private const float k_GroundCheckDelay = 2;
    private const float k_GroundCheckInterval = 0.2f;

    private readonly List<Collider> m_Colliders = [];
    private readonly List<Bounds> m_Solids = [];
    private Shooting? m_Shooting;
    private Freeze m_OriginalConstrains;
    private Routine? m_ContinuousGroundCheck;
    private bool m_WaitsForGroundCheck;

    /// <summary>Lets the vehicle take part in the match.</summary>
    public virtual void Enable() => TakePart(true);

    /// <summary>Hides the vehicle, so that nothing can touch it. The object itself stays active.</summary>
    public virtual void Disable() => TakePart(false);

    /// <summary>
    /// Resets the vehicle when it returns to the battle: it stands still, its turret looks ahead, and the tracks that it has left
    /// on the ground are gone.
    /// </summary>
    public void SetDefaults()
    {
        m_Rigidbody!.Sleep();
        LetGoOfControls();
        render?.SetDefaults();
        ClearDust();
    }

    public override void resetInstance()
    {
        base.resetInstance();
        foreach (var entity in GameManager.s_EntityGame.ToArray())
        {
            // Only the server removes the owner of a networked object, so that all devices agree on whose it is.
            if (entity.Alive()?.Get<IOwner>() is { } owned && owned.owner == Object
                && (NetServer.IsActive || entity.Get<NetObject>() is null))
                owned.SetLeader(null);
        }
        m_Active.Value = true;
        LetGoOfControls();
    }

    protected override void OnCreated()
    {
        m_Rigidbody = Object.Require<Body>();
        m_Shooting = Object.Get<Shooting>();
        m_LastPosition = Position;
        base.OnCreated();
        if (Object.Get<KvoNetworkTransform>() is { } sync)
            sync.clientMoveCallback3D = new OwnersWord(this, sync).Check;
        Object.Get<KvoNetworkTransformChild>()?.clientMoveCallback3D = KeepTurretOnHull;
        GameManager.s_Vehicles.Add(Object);
        GameManager.s_EntityGame.Add(Object);
        Object.Get<HealthCustom>()?.addCameraControlTargets();
    }

    protected override void OnFirstFrame() => m_OriginalPitch = m_MovementAudio?.Pitch ?? 1;

    protected override void OnEnabled()
    {
        m_LastPosition = Position;
        m_Rigidbody!.Frozen = m_OriginalConstrains;
        StartRoutine(WatchGround());
        KeepOnGround();
    }

    protected override void OnDisabled()
    {
        m_OriginalConstrains = m_Rigidbody!.Frozen;
        m_Rigidbody.Frozen = Freeze.All;
        m_ContinuousGroundCheck = null;
        m_WaitsForGroundCheck = false;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        GameManager.s_Vehicles.Remove(Object);
        GameManager.s_EntityGame.Remove(Object);
    }

    protected override void OnStartClientOrServer()
    {
        base.OnStartClientOrServer();
        if (render is null)
            ChangeVehicleID();
    }

    protected override void OnAuthorityGained() => KeepOnGround();

    protected override void OnAuthorityLost()
    {
        m_ContinuousGroundCheck?.Stop();
        m_ContinuousGroundCheck = null;
    }

    protected override void OnInitRender(BaseRender pRenderType)
    {
        base.OnInitRender(pRenderType);
        var look = (LandVehicleRender)pRenderType;
        ConfigureMoveTurrent();
        m_Shooting?.recoilItem = look.recoilItem;
        m_Shooting?.m_FireClip = look.gunClip;
        m_Shooting?.m_FlashSize = look.gunSize;
        TakeEngineSounds(look);
        Object.Get<Health>()?.smokePos = look.smokerPos;
        CheckTireUpdatePosition();
        if (Object.Get<PerformaceRegister>() is { } register)
        {
            register.m_Shadow.Clear();
            register.m_Shadow.AddRange(look.shadow);
            register.ForceNotifyChange();
        }
        if (look.leaderFlag is { } flag && Object.Get<PlayerIdentity>() is { } identity)
        {
            identity.leaderFlag = flag;
            flag.Active = false;
        }
        m_Colliders.Clear();
        Object.GetAllInTree(m_Colliders, includeInactive: true);
        StartRoutine(MeasureBounds());
        m_health?.FitShield();
        // The model may have been changed while the tank was out of action, or the tank may have been destroyed before this
        // client joined.
        if (!active)
            TakePart(false);
    }

    protected override void OnDeath(uint pNetIDByEnemy, Weapon pWeaponType)
    {
        base.OnDeath(pNetIDByEnemy, pWeaponType);
        // The tanks of players and bots are brought back or removed by their TankManager.
        if (HasAuthority && GameManager.FindTankByInstance(Object) is null)
            Util.RemoveNetworkInstance(Object, pDestroy: false);
    }

    private void LetGoOfControls()
    {
        m_MovementInputValue = 0;
        m_TurnInputValue = 0;
        m_TurretHInputValue = 0;
        m_TurretVInputValue = 0;
        m_TurnToZero = false;
    }

    private void TakePart(bool active)
    {
        if (active)
            m_MovementAudio?.Play();
        else
            m_MovementAudio?.Stop();
        // An inactive model's colliders have no effect. They stay enabled, because another vehicle may get the model next.
        foreach (var child in Object.Children.ToArray())
            child.Active = active;
        m_Rigidbody!.IsKinematic = !active;
        if (active)
            m_Shooting?.Enable();
        else
            m_Shooting?.Disable();
        m_Active.Value = active;
    }

    private void KeepOnGround()
    {
        if (m_WaitsForGroundCheck || m_ContinuousGroundCheck is not null || !Object.ActiveInTree || !HasAuthority)
            return;
        m_WaitsForGroundCheck = true;
        ExecuteAfterTime(k_GroundCheckDelay, () =>
        {
            m_WaitsForGroundCheck = false;
            if (HasAuthority)
                m_ContinuousGroundCheck = ContinuousGroundCheck(k_GroundCheckInterval);
        });
    }

    private IEnumerator<Wait?> MeasureBounds()
    {
        bounds = default;
        m_Solids.Clear();
        while (!m_Colliders.TrueForAll(static collider =>
            collider.IsTrigger || collider is { Enabled: true, Object.ActiveInTree: true }))
            yield return null;
        MeasureSolids();
        bounds = m_Solids is [] ? default : m_Solids.Aggregate(static (all, solid) => all.Including(solid));
        if (Object.Get<NavigationObstacle>() is { } obstacle)
        {
            obstacle.Centre = bounds.Centre;
            obstacle.Size = bounds.Size;
        }
        if (Object.Get<NavigationAgent>() is { } agent)
        {
            agent.Radius = MathF.Max(bounds.Size.X, bounds.Size.Z) / 2;
            agent.Height = bounds.Size.Y;
        }
    }

    private void MeasureSolids()
    {
        // In world space a vehicle that is created at an angle would seem wider.
        Matrix4x4.Invert(Object.WorldMatrix, out var toVehicle);
        foreach (var collider in m_Colliders)
        {
            if (collider.IsTrigger)
                continue;
            m_Solids.Add(collider is BoxCollider box
                ? Bounds.Around(box.Centre, box.Size).Transformed(box.Object.WorldMatrix * toVehicle)
                : collider.Bounds.Transformed(toVehicle));
        }
    }
}
