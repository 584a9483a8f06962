using Ironvale.Engine.Navigation;

namespace Ironvale.Combat.Ai;

/// <summary>Detects when a moving unit is stuck.</summary>
public sealed class KvoNavMesh
{
    private SceneObject? m_gameObject;
    private Vector3 m_PreviusPos;
    private double m_lastcheckTime;

    /// <summary>Seconds without progress after which a unit counts as stuck if there is a wall in front of it.</summary>
    public float TimeCheckArrestede { get; set; } = 1.5f;

    /// <summary>Seconds without progress after which a unit counts as stuck wherever it is.</summary>
    public float MaxStopedTime { get; set; } = 7;

    /// <summary>The distance in metres that counts as progress.</summary>
    public float DistanceForArrestede { get; set; } = 0.5f;

    public NavigationAgent? navMeshAgent { get; private set; }

    public SceneObject? gameObject => m_gameObject;

    public void OnAwake(SceneObject unit)
    {
        m_gameObject = unit;
        navMeshAgent = unit.Get<NavigationAgent>();
    }

    /// <summary>Begins to measure the progress from the present place and time.</summary>
    public void OnStart()
    {
        m_lastcheckTime = Clock.GameTime;
        m_PreviusPos = m_gameObject!.Position;
    }

    /// <summary>Whether the unit is stuck.</summary>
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
