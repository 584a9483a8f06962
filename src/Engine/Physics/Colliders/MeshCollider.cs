using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Ironvale.Engine.Physics;

/// <summary>
/// A mesh of triangles for the ground or large buildings. It is solid from the side on which the corners are clockwise. It never
/// belongs to a moving <see cref="Body"/>. As a trigger it has the shape of the box around it.
/// </summary>
public sealed class MeshCollider : Collider
{
    private Vector3[] vertices = [];
    private int[] indices = [];
    private readonly List<MeshTriangle> triangles = [];
    private Vector3[]? enclosed;
    private Bounds extent;

    /// <summary>Increases whenever triangles of any mesh are added, moved or removed.</summary>
    internal static int Changes { get; private set; }

    /// <summary>The id of the first triangle, which stands for the whole mesh in contacts.</summary>
    internal ulong FirstId => triangles[0].ShapeId;

    public Vector3[] Vertices { get => vertices; set => Set(ref vertices, value); }

    /// <summary>Three corner numbers for each triangle.</summary>
    public int[] Indices { get => indices; set => Set(ref indices, value); }

    public override Bounds Bounds => Extent.Transformed(Object.WorldMatrix);

    private Bounds Extent
    {
        get
        {
            if (enclosed == vertices)
                return extent;
            enclosed = vertices;
            extent = Bounds.Empty;
            foreach (var vertex in vertices)
                extent = extent.Including(vertex);
            return extent;
        }
    }

    public override Vector3 NearestPoint(Vector3 to) =>
        IsRunning && !IsTrigger ? Solids.NearestPoint(this, to) : Bounds.ClosestPoint(to);

    internal override Form Measure(Vector3 scale) => Form.Box(Extent.Centre * scale, Extent.Size * scale);

    internal override Body? FindBody() => null;

    internal static void ReportMove() => Changes++;

    internal override void AddShapes(RigidBody rigid)
    {
        ReportMove();
        var scale = Object.Scale;
        var corners = Array.ConvertAll(vertices, vertex => (JVector)(vertex * scale));
        var mesh = new TriangleMesh(corners, indices, ignoreDegenerated: true);
        for (var i = 0; i < mesh.Indices.Length; i++)
            triangles.Add(new MeshTriangle(this, mesh, i));
        rigid.AddShapes(triangles, MassInertiaUpdateMode.Preserve);
    }

    internal override void RemoveShapes(RigidBody rigid)
    {
        ReportMove();
        rigid.RemoveShapes(triangles, MassInertiaUpdateMode.Preserve);
        triangles.Clear();
    }

    internal override void Resize(RigidBody rigid)
    {
        RemoveShapes(rigid);
        AddShapes(rigid);
    }
}
