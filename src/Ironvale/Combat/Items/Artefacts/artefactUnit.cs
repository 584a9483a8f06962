using Ironvale.Combat.Damage;
using Ironvale.Combat.Rendering;
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Pooling;
using Ironvale.Net;

namespace Ironvale.Combat.Items;

/// <summary>
/// Makes its object a piece of equipment. It copies the values of the kind's definition to the object's other components.
/// </summary>
public sealed class artefactUnit : KvoNetworkBehaviour
{
    private readonly Synced<ArtefactType> m_artefactType;
    private readonly Synced<bool> m_AutoBySlot;
    private ArtefactType m_artefactTypeApplied;
    private IOwner? m_onwer;
    private List<ArtefactOnwer>? m_ListedIn;

    public artefactUnit()
    {
        var state = NewState();
        m_artefactType = state.Field(1, changed: (Action<ArtefactType>)SetArtefactType);
        m_AutoBySlot = state.Field<bool>(2);
    }

    /// <summary>The components of this class in this process, including those in the pool.</summary>
    public static List<artefactUnit> s_List { get; } = [];

    public ArtefactType artefactType { get => m_artefactType; set => m_artefactType.Change(value); }

    /// <summary>The kind if no other one is set, such as for equipment that a map places.</summary>
    public ArtefactType usualType { get; set; }

    /// <summary>Whether the equipment is removed when the owner's vehicle no longer has the item that provides it.</summary>
    public bool autoBySlot { get => m_AutoBySlot; set => m_AutoBySlot.Value = value; }

    public override void resetInstance()
    {
        base.resetInstance();
        // The owner may no longer be known, so m_ListedIn still refers to the owner's list.
        m_ListedIn?.RemoveAll(entry => entry.instance == Object);
        m_ListedIn = null;
    }

    /// <summary>Adds the equipment to its owner's list if <see cref="autoBySlot"/> is true and the owner is known.</summary>
    public void autoInsertOnwerRef()
    {
        if (FindOwnersList() is not { } list || list.Exists(entry => entry.instance == Object))
            return;
        list.Add(new ArtefactOnwer(m_artefactType, Object));
        m_ListedIn = list;
    }

    protected override void OnCreated()
    {
        s_List.Add(this);
        if (m_artefactType == ArtefactType.none)
            m_artefactType.SetQuietly(usualType);
    }

    protected override void OnDestroyed() => s_List.Remove(this);

    protected override void OnStartClientOrServer()
    {
        base.OnStartClientOrServer();
        if (m_artefactTypeApplied != m_artefactType)
            SetArtefactType(m_artefactType);
        autoInsertOnwerRef();
    }

    private List<ArtefactOnwer>? FindOwnersList()
    {
        if (!m_AutoBySlot)
            return null;
        m_onwer ??= Object.Get<IOwner>();
        if (m_onwer?.owner is not { } owner)
            return null;
        if (owner.Get<NetObject>() is { } identity)
            return ArtefactLibrary.GetAutoCreateInstancesSlot(identity.NetId, pAutoCreate: true);
        Log.Error($"{owner.Name} not contains NetworkIdentity");
        return null;
    }

    private void SetArtefactType(ArtefactType pType)
    {
        m_artefactType.Value = pType;
        if (pType == ArtefactType.none)
            return;
        var definition = ArtefactLibrary.DefinitionOf(pType);
        if (definition.artefactType == ArtefactType.none)
            Log.Error($"{Name} - Artefact type {pType} not found in ArtefactLibrary");
        else
            applyArtefactConfig(definition);
    }

    private void applyArtefactConfig(ArtefactDefinition definition)
    {
        m_artefactTypeApplied = definition.artefactType;
        if (definition.displayPrefab is not null && Object.Get<RenderBase>() is { } look && CanChange(look))
            look.prefabRender = definition.displayPrefab;
        if (Object.Get<Shooting>() is { } gun)
        {
            gun.weapon = definition.weapon;
            gun.minLaunchForce = definition.minLaunchForce;
            gun.maxLaunchForce = definition.maxLaunchForce;
            gun.maxChargeTime = definition.chargeTime;
            gun.firesPerSecond = definition.firesPerSecond;
            gun.maxCountAmmo = definition.countAmmo;
        }
        Object.Get<IHealth>()?.armor = definition.armor;
        Object.Get<ISpeed>()?.speed = definition.speed;
        foreach (var sight in Object.GetAll<IRangeView>())
            sight.RangeView = definition.rangeView;
    }

    /// <summary>Whether the model can be replaced. A model that belongs to the object's own template stays.</summary>
    private static bool CanChange(RenderBase look) =>
        look.prefabRender is null || Pool.Find(Util.k_Pool)?.IsTaken(look.render.Alive()?.Object) == true;
}
