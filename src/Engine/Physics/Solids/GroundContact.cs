using Jitter2.Collision;
using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Ironvale.Engine.Physics;

/// <summary>
/// Finds where a box rests on a mesh's triangle. The library's general way takes several times as long, and its answer
/// may lean away from the triangle's own normal, so that driving over an edge is felt as a bump.
/// </summary>
internal sealed class GroundContact : IBroadPhaseFilter
{
    // So deep a box always rests on the triangle, though it may have come less far over its edge.
    private const float Shallow = 0.15f;

    /// <summary>Asked for each pair that may collide: false when nothing is left to do for the library.</summary>
    public bool Filter(IDynamicTreeProxy first, IDynamicTreeProxy second)
    {
        var triangle = first as MeshTriangle ?? second as MeshTriangle;
        var box = first as SolidShape ?? second as SolidShape;
        if (triangle is null || box is null)
            return true;
        // The library goes on asking for a while after a body has come to rest.
        if (!box.RigidBody.Data.IsActive)
            return false;
        return box.Form.Radius > 0 || box.RigidBody.EnableCcd || !Settle(triangle, box);
    }

    private static bool Settle(MeshTriangle triangle, SolidShape box)
    {
        ref readonly var seen = ref box.SeenFrom(triangle.RigidBody);
        ref readonly var form = ref seen.Form;
        var a = triangle.A;
        var normal = triangle.Normal;
        var half = form.Half;
        var height = Vector3.Dot(form.Centre - a, normal);
        if (height <= 0)
            return false;

        var (x, y, z) = (seen.X, seen.Y, seen.Z);
        var lean = new Vector3(Vector3.Dot(normal, x), Vector3.Dot(normal, y), Vector3.Dot(normal, z));
        if (form.Ramps > 0)
        {
            // Ramps touch ground that rises before them only where it is steep, which is the library's business.
            if (lean.Y < MathF.Max(MathF.Abs(lean.X), MathF.Abs(lean.Z)))
                return false;
            half.Z -= form.Ramps;
        }
        var depth = Vector3.Dot(Vector3.Abs(lean), half) - height;
        if (depth <= 0)
            return true;
        // How far the triangle reaches into the box along the box's own axes.
        var toA = a - form.Centre;
        var toB = triangle.B - form.Centre;
        var toC = triangle.C - form.Centre;
        var least = MathF.Min(
            Reach(x, half.X, toA, toB, toC), MathF.Min(Reach(y, half.Y, toA, toB, toC), Reach(z, half.Z, toA, toB, toC)));
        if (least <= 0)
            return true;
        if (depth > Shallow && least < depth * 0.95f)
            return false;

        // The face of the box that looks at the triangle, cut to what lies above it.
        var steep = Vector3.Abs(lean);
        var (down, u, v) = steep.X > steep.Y && steep.X > steep.Z ? (x * (-MathF.Sign(lean.X) * half.X), y * half.Y, z * half.Z)
            : steep.Y > steep.Z ? (y * (-MathF.Sign(lean.Y) * half.Y), x * half.X, z * half.Z)
            : (z * (-MathF.Sign(lean.Z) * half.Z), x * half.X, y * half.Y);
        var face = form.Centre + down;
        Span<Vector3> corners = [face - u - v, face + u - v, face + u + v, face - u + v, default, default, default, default];
        Span<Vector3> cut = stackalloc Vector3[8];
        var count = Cut(corners, 4, cut, a, Vector3.Cross(normal, triangle.B - a));
        count = Cut(cut, count, corners, triangle.B, Vector3.Cross(normal, triangle.C - triangle.B));
        count = Cut(corners, count, cut, triangle.C, Vector3.Cross(normal, a - triangle.C));
        Register(triangle, box, cut[..count], a, normal);
        return true;
    }

    private static float Reach(Vector3 axis, float half, Vector3 a, Vector3 b, Vector3 c)
    {
        var x = Vector3.Dot(axis, a);
        var y = Vector3.Dot(axis, b);
        var z = Vector3.Dot(axis, c);
        return half + MathF.Min(MathF.Max(x, MathF.Max(y, z)), -MathF.Min(x, MathF.Min(y, z)));
    }

    /// <summary>Keeps the part of a polygon on the inner side of a plane.</summary>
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

    private static void Register(MeshTriangle triangle, SolidShape box, ReadOnlySpan<Vector3> points, Vector3 a, Vector3 normal)
    {
        ref var ground = ref triangle.RigidBody.Data;
        var isFirst = triangle.ShapeId < box.ShapeId;
        Arbiter? arbiter = null;
        JVector up = Vector3.Transform(normal, ground.Orientation);
        foreach (var point in points)
        {
            var depth = Vector3.Dot(a - point, normal);
            if (depth <= 0)
                continue;
            if (arbiter is null)
            {
                if (isFirst)
                    Solids.World.GetOrCreateArbiter(
                        triangle.ShapeId, box.ShapeId, triangle.RigidBody, box.RigidBody, out arbiter);
                else
                    Solids.World.GetOrCreateArbiter(
                        box.ShapeId, triangle.ShapeId, box.RigidBody, triangle.RigidBody, out arbiter);
            }
            JVector below = ground.Position + Vector3.Transform(point, ground.Orientation);
            var above = below + up * depth;
            // The library's own way to add a point takes two locks, in case several threads look for contacts.
            ref var contacts = ref arbiter.Handle.Data;
            contacts.ResetMode();
            if (isFirst)
                contacts.AddContact(above, below, up);
            else
                contacts.AddContact(below, above, -up);
        }
    }
}
