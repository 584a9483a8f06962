using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.Multiplayer;
using Ironvale.Net;

namespace Ironvale.Infantry;

/// <summary>The soldier's behaviour tree, which runs on the server only, and the variables that it gets.</summary>
public sealed partial class Soldier
{
    /// <summary>
    /// Seconds after which the soldier gives up a walk for which its behaviour tree is paused. The tree then continues.
    /// </summary>
    private const float k_Patience = 15;

    private int m_InicialAnimation;
    private SoldierState m_soldierState;
    private SceneObject? m_patrolPoints;
    private Rect m_maxBound;
    private Action? onArriver;
    private bool m_PauseBehaviorForGoPosition;
    private double m_ErrandSince;

    /// <summary>The idle animation with which the soldier begins: a value of the animator's "Animation_int".</summary>
    public int InicialAnimation
    {
        get => m_InicialAnimation;
        set
        {
            m_InicialAnimation = value;
            m_BehaviorTree.Offer(GameConsts.c_Behavior_InitialAnimation, value);
        }
    }

    public SoldierState soldierState
    {
        get => m_soldierState;
        set
        {
            m_soldierState = value;
            m_BehaviorTree.Offer(GameConsts.c_Behavior_State, (int)value);
        }
    }

    /// <summary>
    /// The parent of the points between which the soldier patrols. Set it before the soldier is put on the network, when its
    /// behaviour tree receives the points.
    /// </summary>
    public SceneObject? patrolPoints { get => m_patrolPoints; set => m_patrolPoints = value; }

    public Rect maxBound
    {
        get => m_maxBound;
        set
        {
            m_maxBound = value;
            m_BehaviorTree.Offer(GameConsts.c_Behavior_MaxBound, value);
        }
    }

    public BehaviourTree behaviorTree => m_BehaviorTree;

    private static bool HasMind => NetServer.IsActive || !NetClient.IsActive;

    /// <summary>On the server: sends the soldier to a place.</summary>
    /// <param name="pPosition">The place.</param>
    /// <param name="pUsingTree">
    /// Whether the soldier's behaviour tree leads it there. Otherwise the tree is paused during the walk.
    /// </param>
    /// <param name="pOnArriver">
    /// Called at most once: when the soldier has arrived, or has given up a walk for which the tree was paused.
    /// </param>
    public void Go(Vector3 pPosition, bool pUsingTree, Action? pOnArriver = null)
    {
        onArriver = pOnArriver;
        if (pUsingTree)
        {
            m_BehaviorTree.Start();
            m_BehaviorTree.Offer(GameConsts.c_Behavior_GoPoint, pPosition);
            return;
        }
        if (m_BehaviorTree.Status == TreeStatus.Running)
        {
            m_BehaviorTree.Pause();
            m_PauseBehaviorForGoPosition = true;
        }
        m_ErrandSince = Clock.GameTime;
        m_NavMeshAgent.Speed = speed;
        m_NavMeshAgent.IsStopped = false;
        m_NavMeshAgent.Destination = pPosition;
    }

    private void Arrive()
    {
        var callback = onArriver;
        onArriver = null;
        callback?.Invoke();
    }

    /// <summary>Resumes the tree that was paused for a walk, when the soldier has arrived or the time is up.</summary>
    private void EndErrand()
    {
        if (!m_PauseBehaviorForGoPosition
            || (m_NavMeshAgent.RemainingDistance > m_NavMeshAgent.Radius && !Clock.HasPassed(m_ErrandSince, k_Patience)))
            return;
        m_PauseBehaviorForGoPosition = false;
        m_BehaviorTree.Resume();
        Arrive();
    }

    private void SetBehaviorParam()
    {
        var isHolding = m_soldierState == SoldierState.Hold;
        m_BehaviorTree.Offer(GameConsts.c_Behavior_InitialAnimation, m_InicialAnimation);
        m_BehaviorTree.Offer(GameConsts.c_Behavior_State, (int)m_soldierState);
        m_BehaviorTree.Offer(GameConsts.c_Behavior_ViewDistance, isHolding ? m_ViewDistanceIfIdle : m_ViewDistance);
        m_BehaviorTree.Offer(GameConsts.c_Behavior_RestoreViewDistance, m_ViewDistance);
        m_BehaviorTree.Offer(GameConsts.c_Behavior_Zombie, soldierDefinition.zombie);
        m_BehaviorTree.Offer(GameConsts.c_Behavior_BodyAttack, soldierDefinition.bodyAttack);
        m_BehaviorTree.Offer(GameConsts.c_Behavior_MinHealtToEvade, soldierDefinition.MinHealtToEvade);
        m_BehaviorTree.Offer(
            GameConsts.c_Behavior_ExternalLayerMask, soldierDefinition.zombie ? Layers.Mask(GameConsts.DeadLayer) : 0);
        m_BehaviorTree.Offer(GameConsts.c_Behavior_MaxBound, m_maxBound);
        if (m_patrolPoints is { } way)
            m_BehaviorTree.Offer<List<SceneObject>>(GameConsts.c_Behavior_WayPoints, [.. way.Children]);
    }

    private void ChangeMind(TreeAsset? pTree)
    {
        GiveMindBack();
        if (pTree is not null)
            m_BehaviorTree.Instance = ExternalPoolBehavior.Instance?.GetBehavior(pTree) ?? pTree.Instantiate();
    }

    private void GiveMindBack()
    {
        m_BehaviorTree.Stop();
        if (m_BehaviorTree.Instance is not { } mind)
            return;
        m_BehaviorTree.Instance = null;
        ExternalPoolBehavior.Instance?.PutBehavior(mind);
    }
}
