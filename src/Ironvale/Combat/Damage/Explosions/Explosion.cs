using Ironvale.Combat.Rendering;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;
using Ironvale.Net;

namespace Ironvale.Combat.Damage;

/// <summary>
/// Makes a shell, mine or barrel explode after a contact, a countdown or another explosion. All clients show it; only the server
/// deals damage.
/// </summary>
public sealed partial class Explosion : RenderBase
{
    private readonly Synced<uint> m_OwnerNetId;
    private readonly Synced<bool> m_CanHit;
    private readonly Synced<Weapon> m_weaponType;
    private readonly Synced<float> m_AddOnRange;
    private readonly Synced<float> m_AddOnExplosion;
    private readonly Action CallRpcOnEventOnExplosion;
    private readonly Action CallRpcOnStartDelayExplosion;

    private bool m_CanHitInitial;
    private Weapon m_weaponTypeInitial;
    private UnitLink m_Owner;
    private UnitLink m_computerKills;
    private Collider? m_Collider;

    public Explosion()
    {
        m_forecast = new Forecast(this);
        var state = NewStateAfterZero();
        m_OwnerNetId = state.Field(0x2, changed: (Action<uint>)SetOwnerNetId, initial: NetObject.Invalid);
        m_CanHit = state.Field(0x4, changed: (Action<bool>)SetCanHit);
        m_weaponType = state.Field(0x8, Wire.EnumByte<Weapon>(), SetWeaponType);
        m_AddOnRange = state.Field(0x10, NetworkUtil.Half);
        m_AddOnExplosion = state.Field(0x20, NetworkUtil.Half);
        CallRpcOnEventOnExplosion = ToEveryone(0x6991F366, RpcOnEventOnExplosion);
        CallRpcOnStartDelayExplosion = ToEveryone(0x0B24B72A, RpcOnStartDelayExplosion);
    }

    /// <summary>Raised once on the server and on each client when the explosive goes off.</summary>
    public event Action? onExplosion;

    /// <summary>Raised on the server and on each client when a countdown begins.</summary>
    public event Action? onStartDelayExplosion;

    /// <summary>The properties of the explosive's kind.</summary>
    public WeaponDefItem weaponDefItem { get; private set; } = WeaponDefItem.Empty;

    /// <summary>The renderer that is hidden by the explosion; by default the first one on the object or its children.</summary>
    public MeshRenderer? m_Renderer { get; set; }

    /// <summary>Another object that is hidden by the explosion.</summary>
    public SceneObject? m_RendererGameObjec { get; set; }

    /// <summary>
    /// The unit that fired or laid the explosive. That unit can't set the explosive off in the first half second after it was
    /// armed.
    /// </summary>
    public SceneObject? owner
    {
        get => m_Owner.Unit;
        set => ownerNetId = value.Alive()?.Get<NetObject>()?.NetId ?? NetObject.Invalid;
    }

    /// <summary>The network id of the owner, which is the same on the server and all clients; the invalid id for none.</summary>
    public uint ownerNetId { get => m_OwnerNetId; set => m_OwnerNetId.Change(value); }

    /// <summary>
    /// The unit to which kills are credited. For the shots of a drone, that is the vehicle which launched it, while
    /// <see cref="owner"/> is the drone.
    /// </summary>
    public SceneObject? computerKills { get => m_computerKills.Unit; set => m_computerKills = new UnitLink(value); }

    public Weapon weaponType
    {
        get => m_weaponType;
        set
        {
            if (value != m_weaponType)
                m_weaponType.Change(value);
        }
    }

    /// <summary>Whether the explosive is armed.</summary>
    public bool canHit { get => m_CanHit; set => m_CanHit.Change(value); }

    /// <summary>An addition to the explosion's radius as a share; 0.2 adds a fifth.</summary>
    public float addOnRange { get => m_AddOnRange; set => m_AddOnRange.Value = value; }

    /// <summary>An addition to the force as a share; 0.2 adds a fifth. The damage stays the same.</summary>
    public float addOnExplosion { get => m_AddOnExplosion; set => m_AddOnExplosion.Value = value; }

    /// <summary>
    /// On the server: whether the explosive sits on its launcher. Then its collider is off, since the physics would otherwise
    /// have to move it with every step of a soldier that carries it.
    /// </summary>
    public bool isMounted
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            m_Collider?.Enabled = !value && !exploded;
        }
    }

    public void ActivateWeapon()
    {
        if (!m_CanHit)
            canHit = true;
    }

    public void DeactivateWeapon()
    {
        if (m_CanHit)
            canHit = false;
        m_timaActivation = 0;
    }

    public override void resetInstance()
    {
        base.resetInstance();
        ownerNetId = NetObject.Invalid;
        computerKills = null;
        canHit = m_CanHitInitial;
        weaponType = m_weaponTypeInitial;
        addOnRange = addOnExplosion = 0;
        isMounted = isHarmless = false;
        glueLinkHelper.RemoveGlueLink(Object);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        m_CanHitInitial = m_CanHit;
        m_weaponTypeInitial = m_weaponType;
        m_Renderer ??= Object.GetInTree<MeshRenderer>();
        m_Collider = Object.Get<Collider>();
        UpdateInventory();
    }

    protected override void OnEnabled() => BeginAnew();

    protected override void OnStartClientOrServer()
    {
        base.OnStartClientOrServer();
        if (weaponDefItem.m_WeaponType == Weapon.none || weaponDefItem.m_WeaponType != m_weaponType)
            UpdateInventory();
        if (m_CanHit)
            StartTimeActivation();
        SetOwnerNetId(m_OwnerNetId);
    }

    private void BeginAnew()
    {
        m_Victims.Clear();
        SetVisible(true);
        exploded = inDelayExplosion = false;
        m_forecast.Forget();
    }

    /// <summary>Shows the explosive and enables its colliders, or hides it and disables them.</summary>
    private void SetVisible(bool pVisible)
    {
        m_RendererGameObjec?.Active = pVisible;
        m_Renderer?.Enabled = pVisible;
        render.Alive()?.Object.Active = pVisible;
        m_Collider?.Enabled = pVisible && !isMounted;
        foreach (var area in detectAreas)
            area.m_Collider.Enabled = pVisible;
    }

    private void UpdateInventory()
    {
        if (InventoryManager.InstanceExists)
            weaponDefItem = InventoryManager.Instance.GetItem(m_weaponType);
    }

    private void SetOwnerNetId(uint pNetId)
    {
        m_OwnerNetId.Value = pNetId;
        m_Owner = new UnitLink(NetObject.Find(pNetId)?.Object);
    }

    private void SetWeaponType(Weapon pWeaponType)
    {
        m_weaponType.Value = pWeaponType;
        UpdateInventory();
    }

    private void SetCanHit(bool pCanHit)
    {
        if (pCanHit && !m_CanHit)
            StartTimeActivation();
        m_CanHit.Value = pCanHit;
    }
}
