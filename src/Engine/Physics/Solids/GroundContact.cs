using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Ironvale.Engine.Physics;

/// <summary>
/// Finds the contacts between boxes and meshes, before the physics library looks for all others. The hull of a tank touches a
/// dozen triangles at the same time. The library would solve some thirty contact points for them, with normals that may differ
/// from the triangle's own, which makes a vehicle bump over edges.
/// </summary>
internal static class GroundContact
{
    // Up to this depth in metres, a box always counts as resting on a triangle. Deeper down, it counts as hitting the triangle's
    // edge if it overlaps the triangle sideways by less than its depth.
    private const float Shallow = 0.15f;

    private static readonly Footing Footing = new();

    /// <summary>Whether this class handles the contacts of these two shapes, so that the library must ignore them.</summary>
    public static bool Finds(RigidBodyShape a, RigidBodyShape b) =>
        a is MeshTriangle
            ? b is SolidShape box && IsRestingBox(box)
            : b is MeshTriangle && a is SolidShape other && IsRestingBox(other);

    /// <summary>Finds the contacts of all simulated bodies. Called before the library looks for contacts.</summary>
    public static void FindAll()
    {
        foreach (var body in Bodies.All)
        {
            if (!body.IsSimulated || !body.Rigid!.IsActive)
                continue;
            foreach (var part in body.Parts)
            {
                if (!part.IsTrigger && IsRestingBox(part.Shape) && !(body.IsDriven && Footing.Repeat(part.Shape)))
                    Find(part.Shape, mayRepeat: body.IsDriven);
            }
        }
    }

    /// <summary>
    /// Whether this class handles the contacts of a shape with the ground. Round shapes touch the ground at few points, and
    /// projectiles must be tested on their whole way, so the library handles them.
    /// </summary>
    private static bool IsRestingBox(SolidShape shape) => shape.Form.Radius == 0 && !shape.RigidBody.EnableCcd;

    /// <param name="box">The box to test.</param>
    /// <param name="mayRepeat">
    /// Whether the next steps may use the same points. Only driven bodies can do that: they also keep away from walls by their
    /// distance, so a wall that comes near in the meantime needn't be found here.
    /// </param>
    private static void Find(SolidShape box, bool mayRepeat)
    {
        Collider? ground = null;
        var meets = false;
        box.Foothold?.Forget();
        var bounds = box.WorldBoundingBox;
        foreach (var triangle in box.FindTriangles())
        {
            if (JBoundingBox.Disjoint(triangle.WorldBoundingBox, bounds))
                continue;
            if (triangle.Owner != ground)
            {
                mayRepeat &= !Footing.Register(box);
                ground = triangle.Owner;
                meets = Collider.Meet(ground, box.Owner);
            }
            if (!meets || Settle(triangle, box, ref mayRepeat))
                continue;
            mayRepeat = false;
            Collide(triangle, box);
        }
        if (Footing.Register(box) && mayRepeat)
            Footing.Remember(box);
    }

    /// <summary>
    /// Finds the points at which a box rests on a triangle. Returns false if the library must handle the contact instead, as when
    /// the box hits the triangle's edge or comes from below.
    /// </summary>
    /// <param name="triangle">The triangle to test.</param>
    /// <param name="box">The box to test.</param>
    /// <param name="isEven">Becomes false if the triangles below the box are turned in different directions.</param>
    private static bool Settle(MeshTriangle triangle, SolidShape box, ref bool isEven)
    {
        ref readonly var seen = ref box.SeenFrom(triangle.RigidBody);
        ref readonly var form = ref seen.Form;
        var a = triangle.A;
        var normal = triangle.Normal;
        var half = form.Half;
        var (x, y, z) = (seen.X, seen.Y, seen.Z);
        var lean = new Vector3(Vector3.Dot(normal, x), Vector3.Dot(normal, y), Vector3.Dot(normal, z));
        var steep = Vector3.Abs(lean);
        var height = Vector3.Dot(form.Centre - a, normal);
        if (MathF.Abs(height) >= Vector3.Dot(steep, half))
            return true;
        // How far the triangle extends into the box, along the box's axes.
        var toA = a - form.Centre;
        var toB = triangle.B - form.Centre;
        var toC = triangle.C - form.Centre;
        var aside = MathF.Min(Reach(x, half.X, toA, toB, toC), Reach(y, half.Y, toA, toB, toC));
        var along = Reach(z, half.Z, toA, toB, toC);
        if (MathF.Min(aside, along) <= 0)
            return true;
        if (height <= 0)
            return false;
        if (form.Ramps > 0)
        {
            // Ramps, the cut lower edges of a box, touch only steep ground, which the library handles. Flatter ground touches the
            // underside between them, which is shorter than the box.
            if (lean.Y < MathF.Max(steep.X, steep.Z))
                return false;
            half.Z -= form.Ramps;
            along -= form.Ramps;
        }
        var least = MathF.Min(aside, along);
        if (least <= 0 || Vector3.Dot(steep, half) <= height)
            return true;

        // The face of the box that is turned towards the triangle, cut to the area above the triangle.
        var (down, u, v) = steep.X > steep.Y && steep.X > steep.Z ? (x * (-MathF.Sign(lean.X) * half.X), y * half.Y, z * half.Z)
            : steep.Y > steep.Z ? (y * (-MathF.Sign(lean.Y) * half.Y), x * half.X, z * half.Z)
            : (z * (-MathF.Sign(lean.Z) * half.Z), x * half.X, y * half.Y);
        var face = form.Centre + down;
        Span<Vector3> corners = [face - u - v, face + u - v, face + u + v, face - u + v, default, default, default, default];
        Span<Vector3> cut = stackalloc Vector3[8];
        var count = Cut(corners, 4, cut, a, Vector3.Cross(normal, triangle.B - a));
        count = Cut(cut, count, corners, triangle.B, Vector3.Cross(normal, triangle.C - triangle.B));
        count = Cut(corners, count, cut, triangle.C, Vector3.Cross(normal, a - triangle.C));
        var depth = 0f;
        foreach (var point in cut[..count])
            depth = MathF.Max(depth, Vector3.Dot(a - point, normal));
        if (depth == 0)
            return true;
        if (depth > Shallow && least < depth * 0.95f)
            return false;
        if (!Footing.Fits(normal))
            isEven &= !Footing.Register(box);
        Footing.Begin(triangle, face, u, v);
        foreach (var point in cut[..count])
            Footing.Add(point, Vector3.Dot(a - point, normal));
        return true;
    }

    private static float Reach(Vector3 axis, float half, Vector3 a, Vector3 b, Vector3 c)
    {
        var x = Vector3.Dot(axis, a);
        var y = Vector3.Dot(axis, b);
        var z = Vector3.Dot(axis, c);
        return half + MathF.Min(MathF.Max(x, MathF.Max(y, z)), -MathF.Min(x, MathF.Min(y, z)));
    }

    /// <summary>Returns the part of a polygon on the inner side of a plane.</summary>
    private static int Cut(ReadOnlySpan<Vector3> polygon, int count, Span<Vector3> result, Vector3 on, Vector3 inwards)
    {
        var kept = 0;
        for (var i = 0; i < count; i++)
        {
            var from = polygon[i];
            var to = polygon[i + 1 == count ? 0 : i + 1];
            var before = Vector3.Dot(from - on, inwards);
            var after = Vector3.Dot(to - on, inwards);
            if (before >= 0)
                result[kept++] = from;
            if (before >= 0 != after >= 0)
                result[kept++] = Vector3.Lerp(from, to, before / (before - after));
        }
        return kept;
    }

    /// <summary>Handles a contact with the library's general method.</summary>
    private static void Collide(MeshTriangle triangle, SolidShape box)
    {
        var world = Solids.World;
        var isFirst = triangle.ShapeId < box.ShapeId;
        RigidBodyShape a = isFirst ? triangle : box;
        RigidBodyShape b = isFirst ? box : triangle;
        ref var first = ref a.RigidBody.Data;
        ref var second = ref b.RigidBody.Data;
        if (!NarrowPhase.MprEpa(
            a, b, first.Orientation, second.Orientation, first.Position, second.Position, out var onA, out var onB,
            out var normal, out var depth)
            || world.NarrowPhaseFilter?.Filter(a, b, ref onA, ref onB, ref normal, ref depth) == false)
            return;
        var manifold = default(CollisionManifold);
        manifold.BuildManifold(a, b, onA, onB, normal);
        world.RegisterContact(a.ShapeId, b.ShapeId, a.RigidBody, b.RigidBody, normal, ref manifold);
    }
}
