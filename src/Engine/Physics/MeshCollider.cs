namespace Ironvale.Engine.Physics;

/// <summary>
/// Triangles for a whole ground or a large building, solid from the side on which their corners run clockwise.
/// It is always scenery, never a trigger or part of a body.
/// </summary>
public sealed class MeshCollider : Collider
{
    public Vector3[] Vertices { get; set; } = [];

    /// <summary>Three corners for each triangle.</summary>
    public int[] Indices { get; set; } = [];

    public override Bounds Bounds => Vertices.Aggregate(Bounds.Empty, static (box, vertex) => box.Including(vertex)).Transformed(Object.WorldMatrix);
}
