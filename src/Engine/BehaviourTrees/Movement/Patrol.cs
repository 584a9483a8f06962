namespace Ironvale.Engine.BehaviourTrees.Movement;

/// <summary>
/// Walks from waypoint to waypoint without end, starting with the nearest. Fails without waypoints, and off the navigation mesh.
/// </summary>
public class Patrol : NavigationTask
{
    public Shared<List<SceneObject>>? Waypoints;

    /// <summary>Whether the next waypoint is chosen at random instead of in the order of the list.</summary>
    public Shared<bool> InRandomOrder = false;

    /// <summary>Seconds to wait at each waypoint.</summary>
    public Shared<float> Rest = 0;

    /// <summary>
    /// The object goes on to the next waypoint when it is this many metres away, because somebody may stand there. It has to reach
    /// only the last one.
    /// </summary>
    public Shared<float> PassDistance = 0;

    private int current;
    private float rested;

    protected internal override void OnStart()
    {
        base.OnStart();
        rested = 0;
        if (Waypoints?.Value is not { Count: > 0 } points)
            return;
        var nearest = float.PositiveInfinity;
        for (var i = 0; i < points.Count; i++)
        {
            var distance = Vector3.Distance(points[i].Position, Object.Position);
            if (distance < nearest)
            {
                current = i;
                nearest = distance;
            }
        }
        GoTo(points[current].Position);
    }

    protected internal override TaskResult OnTick()
    {
        if (!CanMove || Waypoints?.Value is not { Count: > 0 } points)
            return TaskResult.Failure;
        if (!HasArrived() && !(current < points.Count - 1 && Agent!.RemainingDistance < PassDistance.Value))
            return TaskResult.Running;
        rested += Clock.FrameTime;
        if (rested < Rest.Value)
            return TaskResult.Running;
        rested = 0;
        current = InRandomOrder.Value && points.Count > 1
            ? (current + RandomSource.Shared.Whole(1, points.Count)) % points.Count
            : (current + 1) % points.Count;
        GoTo(points[current].Position);
        return TaskResult.Running;
    }
}
