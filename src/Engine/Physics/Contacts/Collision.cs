namespace Ironvale.Engine.Physics;

/// <summary>
/// Two solid colliders that touch, as one side sees it: a point on the surface, the other side's outward normal there,
/// and the impulse in kg·m/s that this side received in the step.
/// </summary>
public readonly record struct Collision(Collider Own, Collider Other, Vector3 Point, Vector3 Normal, Vector3 Impulse);

/// <summary>For components on a collider's own object, or on the object of the body it is attached to.</summary>
public interface ICollisionBegan
{
    void OnCollisionBegan(in Collision collision);
}

/// <summary>Called in every physics step between the first and the last one of a collision, for sleeping bodies too.</summary>
public interface ICollisionGoesOn
{
    void OnCollisionGoesOn(in Collision collision);
}

/// <summary>
/// Called when the two part, and when either is switched off, deactivated or destroyed. Tells no point, normal or impulse.
/// </summary>
public interface ICollisionEnded
{
    void OnCollisionEnded(in Collision collision);
}
