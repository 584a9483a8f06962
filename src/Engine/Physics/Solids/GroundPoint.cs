namespace Ironvale.Engine.Physics;

/// <summary>A point of a box that is below the ground.</summary>
/// <param name="Place">The point in the ground's space.</param>
/// <param name="Below">The triangle of the ground above the point.</param>
/// <param name="Depth">The metres from the point to the triangle.</param>
/// <param name="Rank">How much the point matters compared with others.</param>
internal readonly record struct GroundPoint(Vector3 Place, MeshTriangle Below, float Depth, float Rank);
