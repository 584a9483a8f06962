namespace Ironvale.Engine.Physics;

/// <summary>
/// A contact of two solid colliders, as <paramref name="Own"/> sees it: a point on the surface, the outward normal of
/// <paramref name="Other"/> there, and the impulse in kg·m/s that <paramref name="Own"/> received in the step.
/// </summary>
public readonly record struct Collision(Collider Own, Collider Other, Vector3 Point, Vector3 Normal, Vector3 Impulse);

/// <summary>
/// Implemented by components that are notified when a collision begins. They are on the collider's object, or on that of
/// its body.
/// </summary>
public interface ICollisionBegan
{
    void OnCollisionBegan(in Collision collision);
}

/// <summary>
/// Like <see cref="ICollisionBegan"/>, but called in each later physics step in which the colliders still touch, also for
/// sleeping bodies.
/// </summary>
public interface ICollisionGoesOn
{
    void OnCollisionGoesOn(in Collision collision);
}

/// <summary>
/// Like <see cref="ICollisionBegan"/>, but called when the colliders separate, or when one of them is disabled, deactivated or
/// destroyed. Point, normal and impulse are the last known ones.
/// </summary>
public interface ICollisionEnded
{
    void OnCollisionEnded(in Collision collision);
}
