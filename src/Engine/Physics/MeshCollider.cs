using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Ironvale.Engine.Physics;

/// <summary>
/// Triangles for a whole ground or a large building, solid from the side on which their corners run clockwise.
/// It is always solid scenery: never a trigger and never part of a body.
/// </summary>
public sealed class MeshCollider : Collider
{
    [Authored] private Vector3[] vertices = [];
    [Authored] private int[] indices = [];
    private readonly List<MeshTriangle> triangles = [];
    private Bounds extent;

    public Vector3[] Vertices { get => vertices; set => Set(ref vertices, value); }

    /// <summary>Three corners for each triangle.</summary>
    public int[] Indices { get => indices; set => Set(ref indices, value); }

    public override Bounds Bounds => extent.Transformed(Object.WorldMatrix);

    public override Vector3 NearestPoint(Vector3 to) => IsRunning ? Solids.NearestPoint(this, to) : Bounds.ClosestPoint(to);

    internal override Form Measure(Vector3 scale) => Form.Box(extent.Centre * scale, extent.Size * scale);

    internal override Body? FindBody() => null;

    internal override void AddShapes(RigidBody rigid)
    {
        extent = Bounds.Empty;
        foreach (var vertex in vertices)
            extent = extent.Including(vertex);
        var scale = Object.Scale;
        var corners = Array.ConvertAll(vertices, vertex => (JVector)(vertex * scale));
        var mesh = new TriangleMesh(corners, indices, ignoreDegenerated: true);
        for (var i = 0; i < mesh.Indices.Length; i++)
            triangles.Add(new MeshTriangle(this, mesh, i));
        rigid.AddShapes(triangles, MassInertiaUpdateMode.Preserve);
    }

    internal override void RemoveShapes(RigidBody rigid)
    {
        rigid.RemoveShapes(triangles, MassInertiaUpdateMode.Preserve);
        triangles.Clear();
    }

    internal override void Resize(RigidBody rigid)
    {
        RemoveShapes(rigid);
        AddShapes(rigid);
    }
}
