using Jitter2.Collision;
using Jitter2.Collision.Shapes;

namespace Ironvale.Engine.Physics;

/// <summary>
/// Finds colliders along a line or around a point, at their positions after the last physics step. Only colliders on the layers
/// of the mask are found. Methods with the parameter "triggers" also find triggers, unless it is false. Casts ignore colliders
/// in which they start. Rays pass through meshes from behind.
/// </summary>
public static partial class Probe
{
    /// <summary>The mask of all layers except number 2, which is for objects that casts ignore.</summary>
    public const int UsualLayers = ~(1 << 2);

    // Up to this length in metres, casts look for triggers in the box around their whole way, which is faster than along the
    // line.
    private const float ShortWay = 3;

    private static readonly List<Collider> Near = [];
    private static readonly List<IDynamicTreeProxy> NearSolids = [];
    private static int seenLayers;

    /// <summary>Finds the nearest collider on a ray. The direction may have any length but 0.</summary>
    public static bool Ray(Vector3 origin, Vector3 direction, float length, int layers, out Hit hit, bool triggers = true) =>
        Sphere(origin, 0, direction, length, layers, out hit, triggers);

    /// <summary>Finds the nearest collider that a moving sphere touches.</summary>
    public static bool Sphere(
        Vector3 origin, float radius, Vector3 direction, float length, int layers, out Hit hit, bool triggers = true)
    {
        hit = new Hit(null!, default, default, length);
        seenLayers = layers;
        direction = Vector3.Normalize(direction);
        if (Solids.Exist)
            SolidTree.Cast(Solids.World.DynamicTree, origin, radius, direction, layers, ref hit);
        if (triggers)
        {
            FindTriggersAlong(origin, radius, direction, hit.Distance);
            foreach (var trigger in Near)
            {
                if (IsSeen(trigger) && CastAt(trigger, origin, radius, direction, out var found) && found.Distance < hit.Distance)
                    hit = found;
            }
        }
        return hit.Collider is not null;
    }

    /// <summary>Whether something solid lies between two points.</summary>
    public static bool IsBlocked(Vector3 from, Vector3 to, int layers)
    {
        var length = Vector3.Distance(from, to);
        return length > 1e-3f && Ray(from, to - from, length, layers, out _, triggers: false);
    }

    /// <summary>Fills the list with all colliders that overlap a sphere.</summary>
    public static void Overlap(Vector3 centre, float radius, int layers, List<Collider> found, bool triggers = true)
    {
        found.Clear();
        seenLayers = layers;
        var ball = Form.Capsule(centre, Vector3.UnitY, radius, 0);
        Solids.Find(ball.Bounds, NearSolids);
        foreach (var proxy in NearSolids)
        {
            var shape = (RigidBodyShape)proxy;
            var owner = Solids.OwnerOf(proxy);
            if (IsSeen(owner) && !(shape is MeshTriangle && found.Contains(owner)) && Solids.Overlap(ball, shape))
                found.Add(owner);
        }
        if (triggers)
        {
            Near.Clear();
            Sensors.Triggers.Find(ball.Bounds, Near);
            Sensors.Limbs.Find(ball.Bounds, layers, Near);
            foreach (var trigger in Near)
            {
                if (IsSeen(trigger) && Vector3.Distance(trigger.Form.NearestPoint(centre), centre) <= radius)
                    found.Add(trigger);
            }
        }
        found.Sort(InOrder);
    }

    /// <summary>Whether nothing solid reaches into a box.</summary>
    /// <param name="centre">The centre of the box in the world.</param>
    /// <param name="size">The size of the box along its own axes.</param>
    /// <param name="turned">The rotation of the box.</param>
    /// <param name="layers">The mask of the layers to search.</param>
    public static bool IsFree(Vector3 centre, Vector3 size, Quaternion turned, int layers)
    {
        seenLayers = layers;
        var box = Form.Box(default, size).At(centre, turned);
        Solids.Find(box.Bounds, NearSolids);
        foreach (var proxy in NearSolids)
        {
            if (IsSeen(Solids.OwnerOf(proxy)) && Solids.Overlap(box, (RigidBodyShape)proxy))
                return false;
        }
        return true;
    }

    private static bool IsSeen(Collider collider) => Layers.Contains(seenLayers, collider.Object.Layer);

    private static void FindTriggersAlong(Vector3 origin, float radius, Vector3 direction, float length)
    {
        Near.Clear();
        if (length < ShortWay)
        {
            var box = BoxAlong(origin, radius, direction, length);
            Sensors.Triggers.Find(box, Near);
            Sensors.Limbs.Find(box, seenLayers, Near);
            return;
        }
        Sensors.Triggers.FindAlong(origin, direction, length, radius, Near);
        Sensors.Limbs.FindAlong(origin, direction, length, radius, seenLayers, Near);
    }

    private static Bounds BoxAlong(Vector3 origin, float radius, Vector3 direction, float length)
    {
        var start = Bounds.Around(origin, new Vector3(radius * 2));
        var way = direction * length;
        return start.Including(new Bounds(start.Min + way, start.Max + way));
    }

    /// <summary>
    /// Casting a sphere at a form is the same as casting a ray at the form enlarged by the sphere's radius.
    /// </summary>
    private static bool CastAt(Collider trigger, Vector3 origin, float radius, Vector3 direction, out Hit hit)
    {
        var form = trigger.Form with { Radius = trigger.Form.Radius + radius };
        var isHit = form.RayCast(origin, direction, out var distance, out var normal);
        hit = new Hit(trigger, origin + direction * distance - normal * radius, normal, distance);
        return isHit && distance > 0;
    }
}
