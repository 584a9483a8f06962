using Ironvale.Engine.Navigation;

namespace Ironvale.Engine.BehaviourTrees.Movement;

/// <summary>
/// The base class of tasks that move their object with its navigation agent. The task sets the agent's speeds when it
/// starts, and stops the agent when it ends.
/// </summary>
public abstract class NavigationTask : TreeTask
{
    // A new destination counts once it is farther from the present one than this share of the way to it.
    private const float Slack = 0.03f;

    /// <summary>Metres per second.</summary>
    public Shared<float> Speed = 10;

    /// <summary>Degrees per second.</summary>
    public Shared<float> AngularSpeed = 120;

    /// <summary>
    /// The object has arrived when its way to the destination is at most this many metres longer than the agent's own stopping
    /// distance.
    /// </summary>
    public Shared<float> ArriveDistance = 0.3f;

    /// <summary>The object's navigation agent, or null.</summary>
    protected NavigationAgent? Agent { get; private set; }

    /// <summary>
    /// Whether the agent exists and stands on the navigation mesh. Tasks of this kind fail when it doesn't.
    /// </summary>
    protected bool CanMove => Agent.IsAlive() && Agent.IsOnMesh;

    protected internal override void OnWake() => Agent = Object.Get<NavigationAgent>();

    protected internal override void OnStart()
    {
        if (!Agent.IsAlive())
            return;
        Agent.Speed = Speed.Value;
        Agent.AngularSpeed = AngularSpeed.Value;
        Agent.IsStopped = false;
    }

    protected internal override void OnEnd()
    {
        if (!CanMove)
            return;
        Agent!.ClearPath();
        Agent.IsStopped = true;
    }

    /// <summary>Whether the agent has reached its latest destination.</summary>
    protected virtual bool HasArrived() =>
        CanMove && Agent!.RemainingDistance <= Agent.StoppingDistance + ArriveDistance.Value;

    /// <summary>
    /// Sets the destination. While a target moves by little compared with its distance, the agent keeps its path.
    /// </summary>
    protected void GoTo(Vector3 destination)
    {
        if (!CanMove)
            return;
        var slack = Vector3.Distance(Object.Position, destination) * Slack;
        if (!Agent!.HasPath || Vector3.Distance(Agent.Destination, destination) > slack)
            Agent.Destination = destination;
    }
}
