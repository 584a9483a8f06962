using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Net;

/// <summary>
/// Lends the unit a behaviour tree from the scene's pool while the unit is in use. The <see cref="BehaviourTree"/> on the same
/// object needs no tree of its own.
/// </summary>
public sealed class UsingExtenalBehaviorPool : Component
{
    private BehaviourTree? m_BehaviorTree;

    public TreeAsset? m_ExternalBehaviorTree { get; set; }

    public bool m_StartOnEnable { get; set; }

    protected override void OnEnabled()
    {
        m_BehaviorTree ??= Object.Require<BehaviourTree>();
        GiveBack();
        if (m_ExternalBehaviorTree is null || !ExternalPoolBehavior.InstanceExists)
            return;
        m_BehaviorTree.Instance = ExternalPoolBehavior.Instance.GetBehavior(m_ExternalBehaviorTree);
        if (m_StartOnEnable)
            m_BehaviorTree.Start();
    }

    protected override void OnDisabled() => GiveBack();

    private void GiveBack()
    {
        if (m_BehaviorTree?.Instance is not { } lent)
            return;
        m_BehaviorTree.Instance = null;
        if (ExternalPoolBehavior.InstanceExists)
            ExternalPoolBehavior.Instance.PutBehavior(lent);
    }
}
