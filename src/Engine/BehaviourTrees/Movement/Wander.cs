namespace Ironvale.Engine.BehaviourTrees.Movement;

/// <summary>Strolls about for ever, more or less straight on.</summary>
public class Wander : NavigationTask
{
    /// <summary>Metres to each next place.</summary>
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

    /// <summary>Asked whenever one has arrived.</summary>
    protected virtual Vector3 FindTarget()
    {
        var direction = Object.Forward + RandomSource.Shared.InSphere() * WanderRate.Value;
        var isClear = direction.LengthSquared() > 0.0001f;
        return Object.Position + (isClear ? Vector3.Normalize(direction) : Object.Forward) * WanderDistance.Value;
    }
}
