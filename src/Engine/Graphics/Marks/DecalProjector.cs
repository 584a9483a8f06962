/*
 * Turns each mesh triangle into box space, where the box runs from -0.5 to 0.5 on each axis, clips
 * it there and collects what is left as loose triangles. Decal creates one projector per bake,
 * calls Add for each target mesh and then Build. The result stays in box space, so it fits only an
 * object that has the matrix given as the box.
 */
namespace Ironvale.Engine.Graphics;

/// <summary>
/// Builds the mesh of a decal: it cuts out the surfaces inside a box that face the projection, and maps a picture onto
/// them.
/// </summary>
internal sealed class DecalProjector
{
    // The distance between the picture and the surface, in metres. Without it the two would flicker.
    private const float Lift = 0.006f;

    private readonly List<Vector3> positions = [];
    private readonly List<Vector3> normals = [];
    private readonly List<Vector2> texCoords = [];
    private readonly Matrix4x4 toBox;
    private readonly Vector3 lift;
    private readonly Rect region;

    public DecalProjector(in Matrix4x4 box, Rect region)
    {
        this.region = region;
        Matrix4x4.Invert(box, out toBox);
        // The lift is added in box space, so each axis is divided by the box's scale: at scale 2
        // it is 0.003, which is 0.006 m in the world.
        lift = new Vector3(Lift) / new Vector3(
            new Vector3(box.M11, box.M12, box.M13).Length(),
            new Vector3(box.M21, box.M22, box.M23).Length(),
            new Vector3(box.M31, box.M32, box.M33).Length());
    }

    public void Add(Mesh mesh, in Matrix4x4 world)
    {
        var toHere = world * toBox;
        if (!mesh.Bounds.Transformed(toHere).Overlaps(Bounds.Around(default, Vector3.One)))
            return;
        // Each of the six cuts adds at most one corner to a convex polygon, so a triangle grows to
        // at most 3 + 6 = 9.
        Span<Vector3> polygon = stackalloc Vector3[9];
        Span<Vector3> cut = stackalloc Vector3[9];
        for (var i = 0; i < mesh.Positions.Length; i += 3)
        {
            for (var corner = 0; corner < 3; corner++)
                polygon[corner] = Vector3.Transform(mesh.Positions[i + corner], toHere);
            var normal = Vector3.Cross(polygon[1] - polygon[0], polygon[2] - polygon[0]);
            // A triangle without area has no direction, and normalizing zero would give NaN.
            if (normal.LengthSquared() < 1e-12f)
                continue;
            normal = Vector3.Normalize(normal);
            // Keeps surfaces that face against the box's forward, up to about 78 degrees off; on
            // steeper ones the picture would smear.
            if (normal.Z > -0.2f)
                continue;
            var count = 3;
            for (var side = 0; side < 6 && count > 0; side++)
            {
                count = Cut(polygon[..count], cut, side);
                cut[..count].CopyTo(polygon);
            }
            AddFan(polygon[..count], normal);
        }
    }

    public Mesh Build(string name)
    {
        var colours = new Rgba[positions.Count];
        // Alpha 0 doesn't make the picture invisible here, but keeps MeshRenderer.Paint from changing its colours.
        Array.Fill(colours, new Rgba(255, 255, 255, 0));
        return new Mesh(name, [.. positions], [.. normals], colours, [.. texCoords]);
    }

    /// <summary>
    /// Needs at least one corner, hence the caller's check of the count.
    /// </summary>
    private static int Cut(ReadOnlySpan<Vector3> polygon, Span<Vector3> kept, int side)
    {
        var count = 0;
        var previous = polygon[^1];
        var before = Inside(previous, side);
        foreach (var corner in polygon)
        {
            var now = Inside(corner, side);
            // With distances 0.2 and -0.6 the edge is cut at 0.2 / 0.8 = 0.25 of its length. A
            // corner exactly on the plane gives 0 here and is kept just once, below.
            if (before * now < 0)
                kept[count++] = Vector3.Lerp(previous, corner, before / (before - now));
            if (now >= 0)
                kept[count++] = corner;
            previous = corner;
            before = now;
        }
        return count;
    }

    /// <summary>
    /// Even sides test the lower limit of an axis, odd ones the upper: side 3 gives 0.5 - Y, so Y =
    /// 0.7 is outside by 0.2.
    /// </summary>
    private static float Inside(Vector3 point, int side) => 0.5f + (side % 2 == 0 ? point[side / 2] : -point[side / 2]);

    private void AddFan(ReadOnlySpan<Vector3> polygon, Vector3 normal)
    {
        for (var i = 1; i + 1 < polygon.Length; i++)
        {
            Add(polygon[0], normal);
            Add(polygon[i], normal);
            Add(polygon[i + 1], normal);
        }
    }

    private void Add(Vector3 point, Vector3 normal)
    {
        positions.Add(point + normal * lift);
        normals.Add(normal);
        // Y is flipped because the region's top row belongs to the box's upper edge, Y = 0.5.
        texCoords.Add(region.Position + region.Size * new Vector2(point.X + 0.5f, 0.5f - point.Y));
    }
}
