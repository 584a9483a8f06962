using Ironvale.Combat.Rendering;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.Multiplayer;

namespace Ironvale.Combat.Vehicles;

/// <summary>
/// Base of the networked things that carry a turning gun and may belong to a player: ties the gun, the health and the
/// tree to the model that is shown, and to the owner.
/// </summary>
public abstract partial class TurretRenderBase : RenderBase, IOwner
{
    private readonly Synced<uint> m_LeaderId;

    protected TurretRenderBase()
    {
        var state = NewState();
        m_LeaderId = state.Field<uint>(2);
    }

    public new TurretBaseRender? render => base.render as TurretBaseRender;

    public BehaviourTree? behaviorTree { get; private set; }

    /// <summary>The owner's vehicle on this peer, or null.</summary>
    public SceneObject? owner { get; private set; }

    /// <summary>Net id of the owner's vehicle, 0 for none.</summary>
    public uint leaderId => m_LeaderId;

    public virtual void SetLeader(SceneObject? leader) => throw new NotImplementedException();
}
