namespace Ironvale.Engine.Physics;

/// <summary>What code can do to a body.</summary>
public sealed partial class Body
{
    // The angular impulse that the next step gives, since only then its inertia is known.
    private Vector3 twist;

    /// <summary>
    /// Brings the body to a place within the next physics step, or by so many metres towards it, pushing aside what is
    /// loose and stopping at what is firm. To drive, call it in every step: its own velocity, such as a recoil, goes on besides.
    /// </summary>
    public void MoveTo(Vector3 goal, float atMost = float.PositiveInfinity)
    {
        Bodies.Call(this);
        moveTarget = Vectors.MoveTowards(Position, goal, atMost);
    }

    /// <summary>Turns the body to a rotation within the next physics step, or by so many degrees towards it.</summary>
    public void TurnTo(Quaternion goal, float atMost = float.PositiveInfinity)
    {
        Bodies.Call(this);
        turnTarget = Rotations.RotateTowards(Rotation, goal, atMost);
    }

    /// <summary>Gives it an impulse in kg·m/s at once. Kinematic bodies take none.</summary>
    public void Push(Vector3 impulse)
    {
        if (!isKinematic)
            Velocity += impulse / mass;
    }

    /// <summary>An impulse that hits it at a point in the world and so makes it spin as well.</summary>
    public void Push(Vector3 impulse, Vector3 at)
    {
        Push(impulse);
        if (isKinematic)
            return;
        if (rigid is not null && !isWeighed)
            Weigh();
        var arm = at - Position - Vector3.Transform(centre, Rotation);
        twist += Vector3.Cross(arm, impulse);
    }

    /// <summary>A force in newtons that acts for one physics step.</summary>
    public void AddForce(Vector3 force) => Push(force * Clock.PhysicsStep);

    /// <summary>A torque in newton metres about the world's axes that acts for one physics step.</summary>
    public void AddTorque(Vector3 torque)
    {
        if (!isKinematic)
            twist += torque * Clock.PhysicsStep;
    }

    /// <summary>
    /// Pushes it away from an explosion, by an impulse in kg·m/s that falls evenly to nothing at the radius.
    /// The point of the body nearest to the explosion counts, and takes the push.
    /// </summary>
    public void Blast(float impulse, Vector3 from, float radius)
    {
        var nearest = Position;
        var distance = float.PositiveInfinity;
        var isSolid = parts.Exists(static part => !part.IsTrigger);
        foreach (var part in parts)
        {
            if (isSolid && part.IsTrigger)
                continue;
            var point = part.NearestPoint(from);
            if (Vector3.Distance(point, from) < distance)
            {
                nearest = point;
                distance = Vector3.Distance(point, from);
            }
        }
        distance = Vector3.Distance(nearest, from);
        if (distance >= radius)
            return;
        var middle = Position + Vector3.Transform(centre, Rotation);
        var away = distance > 0.01f ? nearest - from : middle - from;
        away = away.LengthSquared() > 1e-6f ? Vector3.Normalize(away) : -Vector3.Normalize(Simulation.Gravity);
        Push(away * (impulse * (1 - distance / radius)), nearest);
    }
}
