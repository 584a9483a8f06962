using Ironvale.Engine.Navigation;

namespace Ironvale.Engine.BehaviourTrees.Movement;

/// <summary>Runs away from a target. Succeeds when the distance is large enough.</summary>
public class Flee : NavigationTask
{
    // The directions that are tried, in degrees off the line away from the target. The first one without a wall is taken.
    private static readonly float[] Turns = [0, 45, -45, 90, -90, 135, -135];

    public Shared<SceneObject>? Target;

    /// <summary>The distance from the target, in metres, at which the task succeeds.</summary>
    public Shared<float> FledDistance = 20;

    /// <summary>The metres of each stretch that the fleeing object runs before it chooses a new direction.</summary>
    public Shared<float> LookAhead = 5;

    protected internal override void OnStart()
    {
        base.OnStart();
        if ((Target?.Value).IsAlive())
            GoTo(FindTarget());
    }

    protected internal override TaskResult OnTick()
    {
        if (!CanMove || Target?.Value.Alive() is not { } target)
            return TaskResult.Failure;
        if (Vector3.Distance(Object.Position, target.Position) >= FledDistance.Value)
            return TaskResult.Success;
        if (HasArrived())
            GoTo(FindTarget());
        return TaskResult.Running;
    }

    /// <summary>Called at the start and whenever a stretch is done. Returns the next destination.</summary>
    protected virtual Vector3 FindTarget()
    {
        var away = Object.Position - Target!.Value.Position;
        away.Y = 0;
        away = away.LengthSquared() > 0.01f ? Vector3.Normalize(away) : Object.Forward;
        foreach (var degrees in Turns)
        {
            var place = Object.Position + Vector3.Transform(away, Rotations.FromEuler(0, degrees, 0)) * LookAhead.Value;
            if (!NavigationMesh.Current.IsBlocked(Object.Position, place, Agent!.Radius))
                return place;
        }
        return Object.Position + away * LookAhead.Value;
    }
}
