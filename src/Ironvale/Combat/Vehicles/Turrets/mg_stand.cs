using Ironvale.Combat.Control;
using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Combat.Rendering;
using Ironvale.Combat.Weapons;
using Ironvale.Infantry;
using Ironvale.Match;
using Ironvale.Net;

namespace Ironvale.Combat.Vehicles;

/// <summary>
/// A machine gun on a stand. It needs a soldier until it gets an owner; then it fires by itself, and its laser shows the owner's
/// colour and the range of view.
/// </summary>
public sealed class mg_stand : TurretLeader, IAttachedWeapon, IHandleKiller, IRangeView
{
    private float m_maxRoationBkp;
    private LaserBeam? m_LaserBeam;

    /// <summary>The place where the soldier stands, which turns with the gun.</summary>
    public SceneObject m_firePosition { get; set; } = null!;

    /// <summary>How far the soldier can turn the gun to each side, in degrees.</summary>
    public float maxRotation { get; set; } = 90;

    public float MaxRotation => maxRotation;

    /// <summary>The range of view in metres, without the owner's upgrades.</summary>
    public float RangeView
    {
        get;
        set
        {
            field = value;
            ShowRange();
        }
    }

    public float addOnRangeView
    {
        get;
        set
        {
            field = value;
            ShowRange();
        }
    }

    public Soldier? AttachedSoldier { get; private set; }

    public SceneObject firePosition => m_firePosition;

    public bool InUse => AttachedSoldier is not null || behaviorTree is { Status: not Engine.BehaviourTrees.TreeStatus.Inactive };

    public Shooting? GetShooting() => Object.Get<Shooting>();

    public void AttacheSoldier(Soldier soldier)
    {
        if (!Object.ActiveInTree)
        {
            Log.Error($"gameobject {Name} is disable, unable do Attache Soldier");
            return;
        }
        AttachedSoldier = soldier;
        var aim = soldier.autoFire;
        aim.m_BaseTransform = Object;
        m_maxRoationBkp = aim.m_maxRotation;
        aim.m_maxRotation = maxRotation;
        glueHelper.AddGlueCenter(m_firePosition, soldier.Object);
    }

    public void DeattacheSoldier()
    {
        if (AttachedSoldier is not { } soldier)
            return;
        AttachedSoldier = null;
        var aim = soldier.autoFire;
        aim.m_BaseTransform = soldier.Object;
        aim.m_maxRotation = m_maxRoationBkp;
        soldier.CancelAttachedWeapon();
        glueHelper.ClearGlue(m_firePosition);
    }

    public void HandleKiller() => AttachedSoldier?.HandleKiller();

    protected override void OnCreated()
    {
        base.OnCreated();
        GameManager.s_AttachedWeapon.Add(this);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        GameManager.s_AttachedWeapon.Remove(this);
    }

    protected override void OnInitRender(BaseRender pRenderType)
    {
        base.OnInitRender(pRenderType);
        var look = (mg_standRender)pRenderType;
        m_LeaderFlag = look.laser;
        // The model has got the stand's layer, on which the beam would stay visible beside the results of a level.
        look.laser?.Layer = GameLayers.Signs;
        m_LaserBeam = look.laser?.Get<LaserBeam>();
        m_LaserBeam?.Gun = GetShooting()?.laying;
        ShowRange();
        m_firePosition.SetParent(look.m_Turrent);
    }

    protected override void SetColorLeader(Color pColor)
    {
        base.SetColorLeader(pColor);
        m_LaserBeam?.Colour = pColor;
        m_health?.addCameraControlTargets();
    }

    protected override void DestroyMaterialColor()
    {
        base.DestroyMaterialColor();
        if (m_health is not null)
            CameraControl.removeTarget(m_health);
    }

    protected override void OnDeath(uint pNetIDByEnemy, Weapon pWeaponType)
    {
        base.OnDeath(pNetIDByEnemy, pWeaponType);
        if (HasAuthority)
        {
            Soldier.s_Soldiers.NotifiAttachedWeaponDestroyed(this);
            DeattacheSoldier();
        }
        foreach (var charge in Object.GetAllInTree<Explosion>())
            Detonate(charge);
        if (HasAuthority)
            Util.RemoveNetworkInstance(Object);
    }

    private void ShowRange()
    {
        var range = RangeView * (1 + addOnRangeView);
        m_LaserBeam?.distance = range;
        behaviorTree?.Offer(GameConsts.c_Behavior_ViewDistance, range);
    }
}
