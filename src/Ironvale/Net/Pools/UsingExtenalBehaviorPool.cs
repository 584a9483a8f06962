using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Net;

/// <summary>
/// Gives the <see cref="BehaviourTree"/> of the same object a tree from the scene's pool while the object is enabled.
/// A fixed name that nothing uses.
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
