using Ironvale.Combat.Damage;
using Ironvale.Combat.Rendering;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Multiplayer;
using Ironvale.Net;

namespace Ironvale.Combat.Vehicles;

/// <summary>
/// Base of networked objects that can have a turning gun and can belong to a player. It connects the gun, the health and the
/// behaviour tree with the model and the owner.
/// </summary>
public abstract partial class TurretRenderBase : OwnedRenderBase
{
    protected TurretRenderBase() => m_LeaderId = NewState().Field<uint>(2, changed: SetLeaderId);

    public new TurretBaseRender? render => base.render as TurretBaseRender;

    /// <summary>Whether the object's own explosive and those that stick to it, such as mines, go off when it dies.</summary>
    public bool m_DetonateAttachedExplosionOnDeath { get; set; } = true;

    public HealthCustom? m_health { get; private set; }

    protected AutoFire? m_AutoFire { get; private set; }

    protected sealed override Synced<uint> m_LeaderId { get; }

    protected override void OnCreated()
    {
        // The base method may already create the model, and m_AutoFire is needed to prepare the model.
        m_AutoFire = Object.Get<AutoFire>();
        base.OnCreated();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (m_health is not null)
            m_health.onDeath -= OnDeath;
    }

    protected override void OnInitRender(BaseRender pRenderType)
    {
        base.OnInitRender(pRenderType);
        var look = (TurretBaseRender)pRenderType;
        if (Object.Get<Shooting>() is { } gun)
            MountGun(gun, look);
        // For a model without a turret the target is null, and no rotation of a turret is sent.
        Object.Get<KvoNetworkTransformChild>()?.target = look.m_Turrent;
        m_health = Object.Get<HealthCustom>();
        if (m_health is null)
            return;
        // The health stays when the model changes, so the handler must not be added twice.
        m_health.onDeath -= OnDeath;
        m_health.onDeath += OnDeath;
        foreach (var proxy in look.Object.GetAllInTree<HealthProxy>(includeInactive: true))
            proxy.m_HealthRef = m_health;
    }

    /// <summary>Called on the server and on every client, once per death.</summary>
    protected virtual void OnDeath(uint pNetIDByEnemy, Weapon pWeaponType)
    {
        if (m_DetonateAttachedExplosionOnDeath)
            checkDetonaterSelf(pWeaponType, pNetIDByEnemy);
        if (HasAuthority)
            m_AutoFire?.CancelAutoFire();
    }

    private void MountGun(Shooting gun, TurretBaseRender look)
    {
        if (gun.shellPosicion.Length > 0)
        {
            gun.DespawLocalPoolShell();
            gun.shellPosicion = [];
        }
        gun.fireTransform = look.m_FiresTransform.Count switch
        {
            0 => look.fireTransform,
            1 => look.m_FiresTransform[0],
            _ => null,
        };
        if (look.m_FiresTransform.Count > 1)
            gun.shellPosicion = [.. look.m_FiresTransform];
        gun.turret = look.m_Turrent ?? Object;
        gun.laying.Cradle = look.m_Cradle;
        gun.SpawLocalPoolShell();
    }
}
