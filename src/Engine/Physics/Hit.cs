namespace Ironvale.Engine.Physics;

/// <summary>
/// What a cast met: the surface's point and outward normal, and how far the ray or the sphere's centre had come.
/// </summary>
public readonly record struct Hit(Collider Collider, Vector3 Point, Vector3 Normal, float Distance);
