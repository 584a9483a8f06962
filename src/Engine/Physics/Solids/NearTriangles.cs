using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.DataStructures;
using Jitter2.LinearMath;

namespace Ironvale.Engine.Physics;

/// <summary>
/// Finds the triangles of meshes around vehicles and other boxes. The world is divided into square columns. The triangles of a
/// column are searched once and kept, because the ground hardly ever changes.
/// </summary>
internal static class NearTriangles
{
    // The width of a column in metres.
    private const float Width = 8;

    private static readonly Comparison<MeshTriangle> ById = static (a, b) => a.ShapeId.CompareTo(b.ShapeId);
    private static readonly Dictionary<(int X, int Z), List<MeshTriangle>> Columns = [];
    private static int knownMeshes = -1;

    /// <summary>Fills the list with all triangles whose boxes overlap a box. Their order is the same in every process.</summary>
    public static void Find(in JBoundingBox box, List<MeshTriangle> found)
    {
        found.Clear();
        if (knownMeshes != MeshCollider.Changes)
        {
            knownMeshes = MeshCollider.Changes;
            Columns.Clear();
        }
        var (firstX, firstZ) = (ColumnAt(box.Min.X), ColumnAt(box.Min.Z));
        var (lastX, lastZ) = (ColumnAt(box.Max.X), ColumnAt(box.Max.Z));
        for (var x = firstX; x <= lastX; x++)
        {
            for (var z = firstZ; z <= lastZ; z++)
            {
                foreach (var triangle in TrianglesOf(x, z))
                {
                    // A triangle that lies in several of these columns is taken only from the first one.
                    var extent = triangle.WorldBoundingBox;
                    if (!JBoundingBox.Disjoint(extent, box) && x == Math.Max(firstX, ColumnAt(extent.Min.X))
                        && z == Math.Max(firstZ, ColumnAt(extent.Min.Z)))
                        found.Add(triangle);
                }
            }
        }
        found.Sort(ById);
    }

    public static void Reset()
    {
        Columns.Clear();
        knownMeshes = -1;
    }

    private static int ColumnAt(float coordinate) => (int)MathF.Floor(coordinate / Width);

    private static List<MeshTriangle> TrianglesOf(int x, int z)
    {
        if (Columns.TryGetValue((x, z), out var known))
            return known;
        var sink = new Sink([]);
        var column = new JBoundingBox(
            new JVector(x * Width, float.NegativeInfinity, z * Width),
            new JVector((x + 1) * Width, float.PositiveInfinity, (z + 1) * Width));
        SolidTree.Find(Solids.World.DynamicTree, column, ref sink);
        return Columns[(x, z)] = sink.Triangles;
    }

    private readonly record struct Sink(List<MeshTriangle> Triangles) : ISink<IDynamicTreeProxy>
    {
        public void Add(in IDynamicTreeProxy proxy)
        {
            if (proxy is MeshTriangle triangle)
                Triangles.Add(triangle);
        }
    }
}
