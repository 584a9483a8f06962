using Ironvale.Engine.Navigation;

namespace Ironvale.Combat.Ai;

/// <summary>Notices when a unit that should be on its way gets nowhere.</summary>
public sealed class KvoNavMesh
{
    private SceneObject? m_gameObject;
    private Vector3 m_PreviusPos;
    private double m_lastcheckTime;

    /// <summary>Seconds between two looks, at least.</summary>
    public float TimeCheckArrestede { get; set; } = 1.5f;

    /// <summary>Seconds without progress after which a unit is stuck for certain.</summary>
    public float MaxStopedTime { get; set; } = 7;

    /// <summary>Metres that count as progress.</summary>
    public float DistanceForArrestede { get; set; } = 0.5f;

    public NavigationAgent? navMeshAgent { get; private set; }

    public SceneObject? gameObject => m_gameObject;

    public void OnAwake(SceneObject unit)
    {
        m_gameObject = unit;
        navMeshAgent = unit.Get<NavigationAgent>();
    }

    /// <summary>Begins to watch from here and now on.</summary>
    public void OnStart()
    {
        m_lastcheckTime = Clock.GameTime;
        m_PreviusPos = m_gameObject!.Position;
    }

    /// <summary>Whether the unit is stuck. It stays so until it has got away.</summary>
    public bool IsArrested()
    {
        if (!Clock.HasPassed(m_lastcheckTime, TimeCheckArrestede))
            return false;
        if (Vector3.Distance(m_PreviusPos, m_gameObject!.Position) >= DistanceForArrestede)
        {
            OnStart();
            return false;
        }
        return Clock.HasPassed(m_lastcheckTime, MaxStopedTime) || FacesWall();
    }

    private bool FacesWall() =>
        navMeshAgent is { IsOnMesh: true } agent
        && NavigationMesh.Current.IsBlocked(agent.NextPosition, m_gameObject!.Position + m_gameObject.Forward, agent.Radius);
}
