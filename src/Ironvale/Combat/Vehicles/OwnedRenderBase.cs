using Ironvale.Combat.Items;
using Ironvale.Combat.Rendering;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Multiplayer;
using Ironvale.Match;

namespace Ironvale.Combat.Vehicles;

/// <summary>
/// Base of the networked things that may belong to a player, on the ground and in the air. The server says whose it is; every
/// peer finds the owner's vehicle and shows the owner's colour.
/// </summary>
public abstract class OwnedRenderBase : RenderBase, IOwner
{
    private bool m_ChangedMaterialColor;

    public BehaviourTree? behaviorTree { get; private set; }

    /// <summary>The owner's vehicle on this peer, or null. It gets the credit for what the guns do.</summary>
    [NotAuthored]
    public SceneObject? owner
    {
        get;
        protected set
        {
            field = value;
            foreach (var gun in Object.GetAll<Shooting>())
                gun.computerKills = value;
        }
    }

    /// <summary>Net id of the owner's vehicle, 0 for none.</summary>
    public uint leaderId => m_LeaderId;

    /// <summary>
    /// Where it stands among the synchronised fields is each kind's own affair. Its change hook is <see cref="SetLeaderId"/>.
    /// </summary>
    protected abstract Synced<uint> m_LeaderId { get; }

    /// <summary>Shown in the owner's colour, however late it comes.</summary>
    [NotAuthored]
    protected SceneObject? m_LeaderFlag
    {
        get;
        set
        {
            field = value;
            ShowLeader();
        }
    }

    /// <summary>On the server. The other peers hear of an owner who has a <see cref="PlayerIdentity"/>.</summary>
    public virtual void SetLeader(SceneObject? leader)
    {
        m_LeaderId.Change(leader?.Get<PlayerIdentity>()?.NetId ?? NetObject.None);
        owner = leader;
        StartBehaviorTreeLeader(leader);
    }

    public override void resetInstance()
    {
        base.resetInstance();
        if (owner is null)
            return;
        owner = null;
        ShowLeader();
        m_LeaderId.Value = NetObject.None;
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
        // What had its owner before it joined the network, as all that players place, tells him with its first state.
        if (owner is null && leaderId != NetObject.None)
            FindOwner(leaderId);
    }

    /// <summary>Has its tree fight for the owner.</summary>
    protected virtual void StartBehaviorTreeLeader(SceneObject? leader)
    {
        if (behaviorTree is not { } tree)
            return;
        tree.Set(GameConsts.c_Behavior_Leader, leader);
        tree.Set(GameConsts.c_Behavior_State, 0);
        tree.Start();
    }

    /// <summary>Shows whose it is.</summary>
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

    /// <summary>Undoes <see cref="SetColorLeader"/> for good.</summary>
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
