using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Ironvale.Engine.Physics;

internal sealed class MeshTriangle(Collider owner, TriangleMesh mesh, int index) : TriangleShape(mesh, index)
{
    // As a share of the triangle: rays that run along an edge or through a corner must not slip through the ground.
    private const float Overhang = 1e-4f;

    public Collider Owner { get; } = owner;

    /// <summary>Like the library's own, which misses the edges.</summary>
    public override bool LocalRayCast(in JVector origin, in JVector direction, out JVector normal, out float lambda)
    {
        ref readonly var triangle = ref Mesh.Indices[Index];
        normal = triangle.Normal;
        lambda = float.MaxValue;
        var corner = Mesh.Vertices[triangle.IndexA];
        var (toB, toC) = (Mesh.Vertices[triangle.IndexB] - corner, Mesh.Vertices[triangle.IndexC] - corner);
        var slope = direction * normal;
        if (slope > -1e-9f)
            return false;
        var distance = (corner - origin) * normal / slope;
        if (distance < 0)
            return false;
        var at = origin + direction * distance - corner;
        var area = toB % toC * normal;
        var (b, c) = (at % toC * normal / area, toB % at * normal / area);
        if (b < -Overhang || c < -Overhang || b + c > 1 + Overhang)
            return false;
        lambda = distance;
        return true;
    }
}
