using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.BehaviourTrees.Movement;
using Ironvale.Engine.Navigation;

namespace Ironvale.Combat.Ai;

/// <summary>
/// Moves the unit between random places, if possible ones that it can reach, and chooses another place when it gets stuck.
/// </summary>
public sealed class KvoWander : Wander
{
    private const int k_Attempts = 19;

    /// <summary>Seconds without progress after which the unit is stuck if there is a wall in front of it.</summary>
    public Shared<float> TimeCheckArrestede = 1.5f;

    /// <summary>Seconds without progress after which the unit is stuck wherever it is.</summary>
    public Shared<float> MaxStopedTime = 7;

    /// <summary>The distance in metres that counts as progress.</summary>
    public Shared<float> DistanceForArrestede = 0.5f;

    private readonly KvoNavMesh m_KvoNavMesh = new();
    private readonly NavigationPath m_NavMeshPath = new();

    protected override void OnWake()
    {
        base.OnWake();
        m_KvoNavMesh.OnAwake(Object);
    }

    protected override void OnStart()
    {
        base.OnStart();
        m_KvoNavMesh.TimeCheckArrestede = TimeCheckArrestede.Value;
        m_KvoNavMesh.MaxStopedTime = MaxStopedTime.Value;
        m_KvoNavMesh.DistanceForArrestede = DistanceForArrestede.Value;
        m_KvoNavMesh.OnStart();
    }

    protected override bool HasArrived() => base.HasArrived() || m_KvoNavMesh.IsArrested();

    protected override Vector3 FindTarget()
    {
        var target = base.FindTarget();
        if (!CanMove)
            return target;
        Vector3? last = null;
        for (var i = 0; i < k_Attempts; i++)
        {
            last = null;
            if (NavigationMesh.Current.FindNearest(target, 1, out var place, Agent!.Radius))
            {
                last = place;
                if (NavigationMesh.Current.FindPath(
                    Object.Position, place, m_NavMeshPath, radius: Agent.Radius) == PathStatus.Complete)
                    return place;
            }
            target = base.FindTarget();
        }
        return last ?? target;
    }
}
