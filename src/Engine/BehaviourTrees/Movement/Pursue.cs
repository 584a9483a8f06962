namespace Ironvale.Engine.BehaviourTrees.Movement;

/// <summary>
/// Goes where an object will be, judging by how it moves. Succeeds on arrival and fails without a target. A step is how far the
/// target goes in a sixtieth of a second.
/// </summary>
public class Pursue : NavigationTask
{
    private const float StepsPerSecond = 60;

    public Shared<SceneObject>? Target;

    /// <summary>How many of the target's steps one looks ahead at most, when still far away for one's speed.</summary>
    public Shared<float> TargetDistPrediction = 20;

    /// <summary>How many of its steps one looks ahead per second that the way to it takes.</summary>
    public Shared<float> TargetDistPredictionMult = 20;

    private Vector3 lastPosition;

    protected internal override void OnStart()
    {
        base.OnStart();
        if (Target?.Value.Alive() is not { } target)
            return;
        lastPosition = target.Position;
        GoTo(FindTarget());
    }

    protected internal override TaskResult OnTick()
    {
        if (!CanMove || !(Target?.Value).IsAlive())
            return TaskResult.Failure;
        if (HasArrived())
            return TaskResult.Success;
        GoTo(FindTarget());
        return TaskResult.Running;
    }

    /// <summary>Asked once per tick, with a target.</summary>
    protected virtual Vector3 FindTarget()
    {
        var position = Target!.Value.Position;
        var distance = Vector3.Distance(Object.Position, position);
        var speed = Agent!.Velocity.Length();
        var steps = speed <= distance / TargetDistPrediction.Value
            ? TargetDistPrediction.Value
            : distance / speed * TargetDistPredictionMult.Value;
        var step = (position - lastPosition) / (Clock.FrameTime * StepsPerSecond);
        lastPosition = position;
        return position + step * steps;
    }
}
