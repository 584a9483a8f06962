using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.Multiplayer;

namespace Ironvale.Net;

/// <summary>
/// Starts the object's behaviour tree on the server when the object starts there, unless a client has authority over the object.
/// </summary>
public sealed class ActiveBehaviorTreeOnServer : KvoNetworkBehaviour
{
    private BehaviourTree? m_BehaviorTree;
    private bool m_enabledBehaviorLate;

    /// <summary>Seconds between the start of the object and that of its tree.</summary>
    public float m_delay { get; set; }

    protected override void OnCreated() => m_BehaviorTree = Object.Get<BehaviourTree>();

    protected override void OnServerStart()
    {
        base.OnServerStart();
        if (m_BehaviorTree is not { } tree)
            return;
        if (!HasAuthority)
        {
            tree.Stop();
            tree.Enabled = false;
        }
        else if (!Object.ActiveInTree)
            m_enabledBehaviorLate = true;
        else if (m_delay > 0)
            ExecuteAfterTime(m_delay, tree.Start);
        else
            tree.Start();
    }

    protected override void OnEnabled()
    {
        if (!m_enabledBehaviorLate || !NetServer.IsActive)
            return;
        m_enabledBehaviorLate = false;
        m_BehaviorTree?.Start();
    }
}
