namespace Ironvale.Engine.BehaviourTrees.Movement;

/// <summary>
/// Goes to where a moving target is expected to be. Succeeds on arrival and fails without a target. Predictions are counted in
/// steps; a step is how far the target moves in a sixtieth of a second.
/// </summary>
public class Pursue : NavigationTask
{
    private const float StepsPerSecond = 60;

    public Shared<SceneObject>? Target;

    /// <summary>
    /// The number of steps to predict while the object, at its present speed, needs at least this many seconds to reach the
    /// target.
    /// </summary>
    public Shared<float> TargetDistPrediction = 20;

    /// <summary>
    /// While the object needs fewer than <see cref="TargetDistPrediction"/> seconds: the number of steps to predict for each of
    /// them.
    /// </summary>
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

    /// <summary>Called at the start, and in each tick until the object has arrived. Returns the destination.</summary>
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
