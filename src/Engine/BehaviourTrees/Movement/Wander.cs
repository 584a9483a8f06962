namespace Ironvale.Engine.BehaviourTrees.Movement;

/// <summary>Walks around without end, more or less straight ahead.</summary>
public class Wander : NavigationTask
{
    /// <summary>The distance from the object to each new destination, in metres.</summary>
    public Shared<float> WanderDistance = 10;

    /// <summary>How much the direction changes: 0 is straight on, large values are any direction.</summary>
    public Shared<float> WanderRate = 1;

    protected internal override void OnStart()
    {
        base.OnStart();
        GoTo(FindTarget());
    }

    protected internal override TaskResult OnTick()
    {
        if (!CanMove)
            return TaskResult.Failure;
        if (HasArrived())
            GoTo(FindTarget());
        return TaskResult.Running;
    }

    /// <summary>Called at the start and on each arrival. Returns the next destination.</summary>
    protected virtual Vector3 FindTarget()
    {
        var direction = Object.Forward + RandomSource.Shared.InSphere() * WanderRate.Value;
        var isClear = direction.LengthSquared() > 0.0001f;
        return Object.Position + (isClear ? Vector3.Normalize(direction) : Object.Forward) * WanderDistance.Value;
    }
}
