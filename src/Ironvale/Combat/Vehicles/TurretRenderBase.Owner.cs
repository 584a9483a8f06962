using Ironvale.Combat.Ai;
using Ironvale.Combat.Items;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Multiplayer;
using Ironvale.Match;

namespace Ironvale.Combat.Vehicles;

/// <summary>Whose it is.</summary>
public abstract partial class TurretRenderBase
{
    private bool m_ChangedMaterialColor;
    private CanSeeEnemy? m_refcanSeeEnemy;
    private int m_objectLayerMaskBkp;

    public BehaviourTree? behaviorTree { get; private set; }

    /// <summary>The owner's vehicle on this peer, or null.</summary>
    [NotAuthored]
    public SceneObject? owner
    {
        get;
        protected set
        {
            field = value;
            if (m_AutoFire?.shooting is { } gun)
                gun.computerKills = value;
        }
    }

    /// <summary>Net id of the owner's vehicle, 0 for none.</summary>
    public uint leaderId => m_LeaderId;

    /// <summary>Shown in the owner's colour.</summary>
    [NotAuthored] protected SceneObject? m_LeaderFlag { get; set; }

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
        if (m_refcanSeeEnemy is not null)
            m_refcanSeeEnemy.objectLayerMask = m_objectLayerMaskBkp;
        m_refcanSeeEnemy = null;
        if (owner is null)
            return;
        owner = null;
        m_LeaderFlag?.Active = false;
        m_LeaderId.Value = NetObject.None;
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
        tree.Set("Leader", leader);
        tree.Set("State", 0);
        if (m_refcanSeeEnemy is null && tree.FindTask<CanSeeEnemy>() is { } sight)
        {
            m_refcanSeeEnemy = sight;
            m_objectLayerMaskBkp = sight.objectLayerMask;
            sight.objectLayerMask |= 1 << GameLayers.Military;
        }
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

    private void SetLeaderId(uint pId)
    {
        m_LeaderId.Value = pId;
        FindOwner(pId);
    }

    private void FindOwner(uint pId)
    {
        owner = pId == NetObject.None ? null : NetObject.Find(pId)?.Object;
        if (owner is null)
        {
            m_LeaderFlag?.Active = false;
            return;
        }
        if (owner.Get<PlayerIdentity>() is { } identity)
            SetColorLeader(identity.m_Color);
        Object.Get<artefactUnit>()?.autoInsertOnwerRef();
    }
}
