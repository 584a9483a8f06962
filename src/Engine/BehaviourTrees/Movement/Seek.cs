namespace Ironvale.Engine.BehaviourTrees.Movement;

/// <summary>Goes to an object, wherever it moves, or to a place. Succeeds on arrival.</summary>
public class Seek : NavigationTask
{
    /// <summary>When given and alive, it takes precedence over <see cref="TargetPosition"/>.</summary>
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

    /// <summary>Asked once per tick.</summary>
    protected virtual Vector3 FindTarget() => Target?.Value.Alive() is { } target ? target.Position : TargetPosition.Value;
}
