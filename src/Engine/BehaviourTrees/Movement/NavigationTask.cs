using Ironvale.Engine.Navigation;

namespace Ironvale.Engine.BehaviourTrees.Movement;

/// <summary>
/// The base of all tasks that send their object's navigation agent somewhere. The agent gets its speeds at the start and
/// is stopped at the end.
/// </summary>
public abstract class NavigationTask : TreeTask
{
    /// <summary>Metres per second.</summary>
    public Shared<float> Speed = 10;

    /// <summary>Degrees per second.</summary>
    public Shared<float> AngularSpeed = 120;

    /// <summary>How many metres more than the agent's stopping distance count as arrived.</summary>
    public Shared<float> ArriveDistance = 0.3f;

    /// <summary>Null when the object has none.</summary>
    protected NavigationAgent? Agent { get; private set; }

    /// <summary>Whether the agent can be sent anywhere now. Tasks of this kind fail when it can't.</summary>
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

    /// <summary>Whether the way to the latest destination is done.</summary>
    protected virtual bool HasArrived() =>
        CanMove && Agent!.RemainingDistance <= Agent.StoppingDistance + ArriveDistance.Value;

    protected void GoTo(Vector3 destination)
    {
        if (CanMove)
            Agent!.Destination = destination;
    }
}
