namespace Ironvale.Engine.Physics;

/// <summary>
/// The result of a cast: the collider, the point on its surface with the outward normal, and the distance that the ray or
/// the centre of the sphere had moved.
/// </summary>
public readonly record struct Hit(Collider Collider, Vector3 Point, Vector3 Normal, float Distance);
