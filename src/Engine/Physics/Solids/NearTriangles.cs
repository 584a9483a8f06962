using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.DataStructures;
using Jitter2.LinearMath;

namespace Ironvale.Engine.Physics;

/// <summary>
/// Caches the triangles around the last search. The limbs of a falling soldier are near each other, so the next search
/// can often use the same ones.
/// </summary>
internal static class NearTriangles
{
    private const float Around = 1.5f;

    private static readonly Comparison<MeshTriangle> ById = static (a, b) => a.ShapeId.CompareTo(b.ShapeId);
    private static readonly List<MeshTriangle> All = [];
    private static JBoundingBox searched;
    private static int searchedMeshes = -1;

    /// <summary>Adds all triangles whose boxes overlap a box. Their order is the same in every process.</summary>
    public static void Find(in JBoundingBox box, List<MeshTriangle> found)
    {
        if (searchedMeshes != MeshCollider.Changes || searched.Contains(box) != JBoundingBox.ContainmentType.Contains)
            Search(box);
        foreach (var triangle in All)
        {
            if (!JBoundingBox.Disjoint(triangle.WorldBoundingBox, box))
                found.Add(triangle);
        }
    }

    public static void Reset()
    {
        All.Clear();
        searchedMeshes = -1;
    }

    private static void Search(in JBoundingBox box)
    {
        searchedMeshes = MeshCollider.Changes;
        searched = new JBoundingBox(box.Min - new JVector(Around), box.Max + new JVector(Around));
        All.Clear();
        var sink = new Sink();
        SolidTree.Find(Solids.World.DynamicTree, searched, ref sink);
        All.Sort(ById);
    }

    private readonly struct Sink : ISink<IDynamicTreeProxy>
    {
        public void Add(in IDynamicTreeProxy proxy)
        {
            if (proxy is MeshTriangle triangle)
                All.Add(triangle);
        }
    }
}
