using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Ironvale.Engine.Physics;

/// <summary>
/// A triangle of a mesh. It does the same as the physics library's own class, but faster, and rays also hit its edges.
/// </summary>
internal sealed class MeshTriangle(Collider owner, TriangleMesh mesh, int index) : TriangleShape(mesh, index)
{
    // Rays also hit slightly outside the triangle, by this share of it, so that none can pass through the ground at an
    // edge or corner.
    private const float Overhang = 1e-4f;

    private readonly JVector a = mesh.Vertices[mesh.Indices[index].IndexA];
    private readonly JVector b = mesh.Vertices[mesh.Indices[index].IndexB];
    private readonly JVector c = mesh.Vertices[mesh.Indices[index].IndexC];

    public Collider Owner { get; } = owner;

    public Vector3 A { get; } = mesh.Vertices[mesh.Indices[index].IndexA];

    public Vector3 B { get; } = mesh.Vertices[mesh.Indices[index].IndexB];

    public Vector3 C { get; } = mesh.Vertices[mesh.Indices[index].IndexC];

    public Vector3 Normal { get; } = mesh.Indices[index].Normal;

    public override void SupportMap(in JVector direction, out JVector result)
    {
        var toA = a * direction;
        var toB = b * direction;
        var toC = c * direction;
        result = toA >= toB ? toA >= toC ? a : c : toB >= toC ? b : c;
    }

    public override void GetCenter(out JVector point) => point = (a + b + c) * (1f / 3);

    public override bool LocalRayCast(in JVector origin, in JVector direction, out JVector normal, out float lambda)
    {
        normal = Normal;
        lambda = float.MaxValue;
        var slope = direction * normal;
        if (slope > -1e-9f)
            return false;
        var distance = (a - origin) * normal / slope;
        if (distance < 0)
            return false;
        var toB = b - a;
        var toC = c - a;
        var at = origin + direction * distance - a;
        var area = toB % toC * normal;
        var shareOfB = at % toC * normal / area;
        var shareOfC = toB % at * normal / area;
        if (shareOfB < -Overhang || shareOfC < -Overhang || shareOfB + shareOfC > 1 + Overhang)
            return false;
        lambda = distance;
        return true;
    }
}
