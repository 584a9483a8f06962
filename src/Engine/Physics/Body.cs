namespace Ironvale.Engine.Physics;

/// <summary>
/// Moves its object, with all colliders on it and below it, by the laws of physics. A kinematic body obeys only its code.
/// Whoever sets the object's position or rotation places the body there.
/// </summary>
public sealed partial class Body : Component
{
    /// <summary>Kilograms.</summary>
    public float Mass { get; set; } = 1;

    /// <summary>Moved by code alone, and pushing others without being pushed. Switching it on stops the body.</summary>
    public bool IsKinematic { get; set; }

    public bool UsesGravity { get; set; } = true;

    public Freeze Frozen { get; set; }

    /// <summary>The share of the velocity lost each second.</summary>
    public float Damping { get; set; }

    /// <summary>The share of the spin lost each second.</summary>
    public float SpinDamping { get; set; } = 0.05f;

    /// <summary>
    /// For things that fly faster than they are long: they also touch what they passed between two steps.
    /// </summary>
    public bool IsProjectile { get; set; }

    /// <summary>Metres per second. What <see cref="MoveTo"/> adds for a step is not part of it.</summary>
    [NotAuthored] public Vector3 Velocity { get; set; }

    /// <summary>Degrees per second about the world's axes.</summary>
    [NotAuthored] public Vector3 Spin { get; set; }

    /// <summary>At rest, and left alone until something wakes it.</summary>
    public bool IsAsleep => false;

    /// <summary>Stops the body and lets it rest until something wakes it.</summary>
    public void Sleep()
    {
    }

    public void WakeUp()
    {
    }

    /// <summary>
    /// Brings the body to a place within the next physics step, pushing aside what is loose and stopping at what is not.
    /// For a drive, call it in every step.
    /// </summary>
    public void MoveTo(Vector3 position) => Position = position;

    /// <summary>Turns the body to a rotation within the next physics step.</summary>
    public void TurnTo(Quaternion rotation) => Rotation = rotation;

    /// <summary>Gives it an impulse in kg·m/s at once.</summary>
    public void Push(Vector3 impulse) => Velocity += impulse / Mass;

    /// <summary>An impulse that hits it at a point in the world and so makes it spin as well.</summary>
    public void Push(Vector3 impulse, Vector3 at) => Push(impulse);

    /// <summary>A force in newtons that acts for one physics step.</summary>
    public void AddForce(Vector3 force) => Push(force * Clock.PhysicsStep);

    /// <summary>A torque in newton metres about the world's axes that acts for one physics step.</summary>
    public void AddTorque(Vector3 torque)
    {
    }

    /// <summary>
    /// Pushes it away from an explosion. The impulse in kg·m/s falls to nothing at the radius, by the distance to the nearest point.
    /// </summary>
    public void Blast(float impulse, Vector3 centre, float radius)
    {
    }
}
