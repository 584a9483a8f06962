namespace Ironvale.Engine.Navigation;

public sealed partial class NavigationAgent
{
    // The distance in metres at which a corner or destination counts as reached. It is also the speed in metres per second below
    // which the object doesn't turn.
    private const float Reached = 0.1f;

    // How many frames pass between two checks whether the next corner can be reached in a straight line.
    private const int FramesBetweenLooks = 16;

    private Vector2 velocity;
    private Vector2 wish;
    private Vector2 aside;

    internal CrowdMember AsMember() => IsOnMesh
        ? new CrowdMember(place.Flat, velocity, Radius, place.Point.Y, place.Point.Y + Height)
        : CrowdMember.Absent;

    /// <summary>Chooses the velocity. All agents do this before any of them moves.</summary>
    internal void Steer(List<CrowdMember> members, int self)
    {
        if (!IsOnMesh)
            return;
        if ((Clock.Frame + self) % FramesBetweenLooks == 0)
            LookForCorner();
        wish = Avoidance.Steer(WishedVelocity(), members, self, out aside);
        DesiredVelocity = new Vector3(wish.X, 0, wish.Y);
    }

    internal void Move()
    {
        if (!IsOnMesh)
            return;
        var change = wish - velocity;
        var most = Acceleration * Clock.FrameTime;
        velocity = change.Length() <= most ? wish : velocity + Vector2.Normalize(change) * most;
        // Agents that are too close to each other are separated over several frames.
        var step = velocity * Clock.FrameTime + aside * MathF.Min(1, Clock.FrameTime * 5);
        var before = place.Point;
        if (step != Vector2.Zero)
            Slide(step);
        Velocity = (place.Point - before) / Clock.FrameTime;
        if (MovesObject)
            Position = NextPosition;
        if (!TurnsObject || velocity.Length() < Reached)
            return;
        var ahead = Rotations.Look(new Vector3(velocity.X, 0, velocity.Y));
        Rotation = Rotations.RotateTowards(Rotation, ahead, AngularSpeed * Clock.FrameTime);
    }

    private Vector2 WishedVelocity()
    {
        if (!HasPath || IsStopped)
            return Vector2.Zero;
        PassCorners();
        var left = RemainingDistance - StoppingDistance;
        var way = corners[nextCorner].Flat - place.Flat;
        if (left <= Reached || way == Vector2.Zero)
        {
            nextCorner = corners.Count;
            return Vector2.Zero;
        }
        return Vector2.Normalize(way) * MathF.Min(Speed, MathF.Sqrt(2 * Acceleration * left));
    }

    /// <summary>
    /// Goes on to the following corner when the present one is reached, or when it is near and the following one can be reached
    /// in a straight line.
    /// </summary>
    private void PassCorners()
    {
        var step = MathF.Max(Reached, Speed * Clock.FrameTime);
        while (nextCorner + 1 < corners.Count)
        {
            var distance = Vector2.Distance(place.Flat, corners[nextCorner].Flat);
            // The way to the following corner is certain to be free only from the corner itself, so the agent is put
            // exactly there.
            if (distance <= step)
                graph!.Walk(place, corners[nextCorner].Flat, out place, out _);
            else if (distance > 1 + Speed / 2 || !graph!.Sees(place, corners[nextCorner + 1], Layers.Everything))
                return;
            nextCorner++;
        }
    }

    /// <summary>Requests a new path if the agent has been pushed behind a wall.</summary>
    private void LookForCorner()
    {
        if (HasPath && !needsPath && !graph!.Sees(place, corners[nextCorner], Layers.Everything))
            needsPath = isPathSpoilt = true;
    }

    /// <summary>Moves the agent over the mesh. Where the mesh ends, the agent slides along its edge.</summary>
    private void Slide(Vector2 step)
    {
        var target = place.Flat + step;
        if (graph!.Walk(place, target, out place, out var wall))
            return;
        var rest = target - place.Flat;
        if (wall is 0 or 2)
            rest.X = velocity.X = 0;
        else
            rest.Y = velocity.Y = 0;
        graph.Walk(place, place.Flat + rest, out place, out _);
    }
}
