using Ironvale.Combat.Items;
using Ironvale.Combat.Rendering;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Multiplayer;
using Ironvale.Match;

namespace Ironvale.Combat.Vehicles;

/// <summary>
/// Base of networked vehicles and guns that can belong to a player. The server sets the owner; all clients find the owner's
/// vehicle and show the owner's colour.
/// </summary>
public abstract class OwnedRenderBase : RenderBase, IOwner
{
    private bool m_ChangedMaterialColor;

    public BehaviourTree? behaviorTree { get; private set; }

    /// <summary>The owner's vehicle, or null. Kills of the object's guns are credited to it.</summary>
    public SceneObject? owner
    {
        get;
        protected set
        {
            if (field != value)
                OnOwnerChanged(field, value);
            field = value;
            foreach (var gun in Object.GetAll<Shooting>())
                gun.computerKills = value;
        }
    }

    /// <summary>The network id of the owner's vehicle; 0 for none.</summary>
    public uint leaderId => m_LeaderId;

    /// <summary>
    /// The value of <see cref="leaderId"/> as a synchronised field. Each derived class creates it itself, because its position
    /// among the sent fields differs between the classes. Its change handler is <see cref="SetLeaderId"/>.
    /// </summary>
    protected abstract Synced<uint> m_LeaderId { get; }

    /// <summary>
    /// The part that shows the owner's colour, such as a flag or a laser beam. It can be set before or after the owner.
    /// </summary>
    protected SceneObject? m_LeaderFlag
    {
        get;
        set
        {
            field = value;
            ShowLeader();
        }
    }

    /// <summary>Sets the owner on the server. Clients are only told about owners with a <see cref="PlayerIdentity"/>.</summary>
    public virtual void SetLeader(SceneObject? leader)
    {
        m_LeaderId.Change(leader?.Get<PlayerIdentity>()?.NetId ?? NetObject.None);
        owner = leader;
        StartBehaviorTreeLeader(leader);
    }

    public override void resetInstance()
    {
        base.resetInstance();
        if (owner is not null)
        {
            owner = null;
            ShowLeader();
            m_LeaderId.Value = NetObject.None;
        }
        // The object is used again. In its next use it must begin with the original variables of its behaviour tree.
        behaviorTree?.Instance?.Restore();
    }

    protected override void OnCreated()
    {
        behaviorTree = Object.Get<BehaviourTree>();
        base.OnCreated();
    }

    protected override void OnInitRender(BaseRender pRenderType)
    {
        base.OnInitRender(pRenderType);
        ShowLeader();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (m_ChangedMaterialColor)
            DestroyMaterialColor();
    }

    protected override void OnStartClientOrServer()
    {
        base.OnStartClientOrServer();
        // The owner can be set before the object joins the network; clients then receive the owner with the object's initial
        // state.
        if (owner is null && leaderId != NetObject.None)
            FindOwner(leaderId);
    }

    /// <summary>Tells the behaviour tree the owner, and starts it.</summary>
    protected virtual void StartBehaviorTreeLeader(SceneObject? leader)
    {
        if (behaviorTree is not { } tree)
            return;
        tree.Set(GameConsts.c_Behavior_Leader, leader);
        tree.Set(GameConsts.c_Behavior_State, 0);
        tree.Start();
    }

    protected virtual void OnOwnerChanged(SceneObject? former, SceneObject? present) { }

    /// <summary>Shows <see cref="m_LeaderFlag"/>. Derived classes also give it the owner's colour.</summary>
    protected virtual void SetColorLeader(Color pColor)
    {
        m_ChangedMaterialColor = true;
        m_LeaderFlag?.Active = true;
    }

    protected void PaintFlag(Color pColor)
    {
        foreach (var part in m_LeaderFlag?.GetAllInTree<MeshRenderer>(includeInactive: true) ?? [])
            part.Paint = pColor;
    }

    /// <summary>Undoes <see cref="SetColorLeader"/> when the object is destroyed.</summary>
    protected virtual void DestroyMaterialColor() { }

    protected void SetLeaderId(uint pId)
    {
        m_LeaderId.Value = pId;
        FindOwner(pId);
    }

    private void FindOwner(uint pId)
    {
        owner = pId == NetObject.None ? null : NetObject.Find(pId)?.Object;
        ShowLeader();
        if (owner is not null)
            Object.Get<artefactUnit>()?.autoInsertOnwerRef();
    }

    private void ShowLeader()
    {
        var identity = owner?.Get<PlayerIdentity>();
        render.Alive()?.Object.Get<OwnerPaint>()?.Show(identity?.Paint);
        if (identity is not null)
            SetColorLeader(identity.Paint);
        else if (owner is null)
            m_LeaderFlag?.Active = false;
    }
}
