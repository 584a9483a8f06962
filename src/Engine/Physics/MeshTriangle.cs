using Jitter2.Collision.Shapes;

namespace Ironvale.Engine.Physics;

internal sealed class MeshTriangle(Collider owner, TriangleMesh mesh, int index) : TriangleShape(mesh, index)
{
    public Collider Owner { get; } = owner;
}
