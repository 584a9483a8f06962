namespace Ironvale.Engine.BehaviourTrees.Movement;

/// <summary>Goes to an object, which may move, or to a fixed position. Succeeds on arrival.</summary>
public class Seek : NavigationTask
{
    /// <summary>The object to go to. While it exists, <see cref="TargetPosition"/> is ignored.</summary>
    public Shared<SceneObject>? Target;

    public Shared<Vector3> TargetPosition = Vector3.Zero;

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
            return TaskResult.Success;
        GoTo(FindTarget());
        return TaskResult.Running;
    }

    /// <summary>Returns the destination. Called at the start, and in each tick before the arrival.</summary>
    protected virtual Vector3 FindTarget() => Target?.Value.Alive() is { } target ? target.Position : TargetPosition.Value;
}
