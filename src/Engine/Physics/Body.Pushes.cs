namespace Ironvale.Engine.Physics;

/// <summary>The methods with which code moves and pushes a body.</summary>
public sealed partial class Body
{
    // The angular impulse to apply in the next step. Only then is the body's inertia known.
    private Vector3 twist;

    /// <summary>
    /// Moves the body to a position within the next physics step, or towards it by at most <paramref name="atMost"/> metres. It
    /// pushes loose objects aside. A kinematic body goes through solid ones; any other stops at them, and its own velocity, such
    /// as that of a recoil, is added. To drive a vehicle, call this in every step.
    /// </summary>
    public void MoveTo(Vector3 goal, float atMost = float.PositiveInfinity)
    {
        Bodies.Call(this);
        moveTarget = Vectors.MoveTowards(Position, goal, atMost);
    }

    /// <summary>Rotates the body within the next physics step, by at most <paramref name="atMost"/> degrees.</summary>
    public void TurnTo(Quaternion goal, float atMost = float.PositiveInfinity)
    {
        Bodies.Call(this);
        turnTarget = Rotations.RotateTowards(Rotation, goal, atMost);
    }

    /// <summary>Applies an impulse in kg·m/s to the centre of mass. Kinematic bodies ignore it.</summary>
    public void Push(Vector3 impulse)
    {
        if (!isKinematic)
            Velocity += impulse / mass;
    }

    /// <summary>Applies an impulse at a point in the world, which also makes the body spin.</summary>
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

    /// <summary>Applies a force in newtons for one physics step.</summary>
    public void AddForce(Vector3 force) => Push(force * Clock.PhysicsStep);

    /// <summary>Applies a torque in newton metres, about the world's axes, for one physics step.</summary>
    public void AddTorque(Vector3 torque)
    {
        if (!isKinematic)
            twist += torque * Clock.PhysicsStep;
    }

    /// <summary>
    /// Pushes the body away from an explosion. The impulse, in kg·m/s, decreases linearly to 0 at the radius. The
    /// distance is measured to the nearest point of the body, where the impulse is applied.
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
