using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Ironvale.Engine.Physics;

/// <summary>
/// A triangle of a mesh. It does the same as the physics library's own class, but faster, and rays also hit its edges.
/// </summary>
internal sealed class MeshTriangle(Collider owner, TriangleMesh mesh, int index) : TriangleShape(mesh, index)
{
    // Rays also hit slightly outside the triangle, by this fraction of its size, so that no ray can pass through the ground at
    // an edge or corner.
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

    /// <summary>
    /// Whether a moving sphere touches the triangle's face before its edges. The physics library also finds that, but it searches
    /// step by step, which takes many times as long.
    /// </summary>
    /// <param name="origin">The centre of the sphere at the start, in the world.</param>
    /// <param name="radius">The radius of the sphere.</param>
    /// <param name="direction">The direction of the motion, with a length of 1.</param>
    /// <param name="distance">
    /// Receives the distance at which the sphere touches the triangle's plane. It can't touch the triangle earlier.
    /// </param>
    /// <param name="point">Receives the point of the plane that is touched.</param>
    /// <param name="normal">Receives the normal on the sphere's side.</param>
    public bool MeetsFace(
        Vector3 origin, float radius, Vector3 direction, out float distance, out Vector3 point, out Vector3 normal)
    {
        ref var pose = ref RigidBody.Data;
        Quaternion turn = pose.Orientation;
        Vector3 place = pose.Position;
        normal = Vector3.Transform(Normal, turn);
        var corner = place + Vector3.Transform(A, turn);
        var height = Vector3.Dot(origin - corner, normal);
        if (height < 0)
            (height, normal) = (-height, -normal);
        var approach = -Vector3.Dot(direction, normal);
        distance = height <= radius ? 0 : approach > 0 ? (height - radius) / approach : float.PositiveInfinity;
        point = origin + direction * distance - normal * radius;
        return distance > 0 && distance < float.PositiveInfinity && Covers(point - corner, turn);
    }

    /// <summary>Whether a point of the triangle's plane, seen from the corner A, is within the triangle.</summary>
    private bool Covers(Vector3 at, Quaternion turn)
    {
        at = Vector3.Transform(at, Quaternion.Conjugate(turn));
        var (toB, toC) = (B - A, C - A);
        var area = Vector3.Dot(Vector3.Cross(toB, toC), Normal);
        var shareOfB = Vector3.Dot(Vector3.Cross(at, toC), Normal) / area;
        var shareOfC = Vector3.Dot(Vector3.Cross(toB, at), Normal) / area;
        return shareOfB >= 0 && shareOfC >= 0 && shareOfB + shareOfC <= 1;
    }
}
