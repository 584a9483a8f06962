using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Ironvale.Engine.Physics;

/// <summary>Casts that find all colliders on their way.</summary>
public static partial class Probe
{
    // The physics library returns results in an order that may differ between processes, so they are sorted.
    private static readonly Comparison<Collider> InOrder = static (a, b) => a.Serial.CompareTo(b.Serial);
    private static readonly Comparison<Hit> NearestFirst = static (a, b) =>
    {
        var byDistance = a.Distance.CompareTo(b.Distance);
        return byDistance != 0 ? byDistance : a.Collider.Serial.CompareTo(b.Collider.Serial);
    };

    /// <summary>
    /// Fills the list with all colliders that a moving sphere touches, from the nearest to the farthest. Each collider is
    /// included once.
    /// </summary>
    public static void SphereAll(
        Vector3 origin, float radius, Vector3 direction, float length, int layers, List<Hit> hits, bool triggers = true)
    {
        hits.Clear();
        seenLayers = layers;
        direction = Vector3.Normalize(direction);
        length = MathF.Min(length, 1e5f);
        Solids.Find(BoxAlong(origin, radius, direction, length), NearSolids);
        foreach (var proxy in NearSolids)
        {
            if (IsSeen(Solids.OwnerOf(proxy)) && CastAt((RigidBodyShape)proxy, origin, radius, direction, length, out var hit)
                && hit.Distance <= length)
                Add(hits, hit, proxy is MeshTriangle);
        }
        if (triggers)
        {
            FindTriggersAlong(origin, radius, direction, length);
            foreach (var trigger in Near)
            {
                if (IsSeen(trigger) && CastAt(trigger, origin, radius, direction, out var hit) && hit.Distance <= length)
                    hits.Add(hit);
            }
        }
        hits.Sort(NearestFirst);
    }

    /// <summary>Casts a sphere or a ray at one shape. A shape that is farther away than the length may be missed.</summary>
    internal static bool CastAt(
        RigidBodyShape shape, Vector3 origin, float radius, Vector3 direction, float length, out Hit hit)
    {
        var owner = Solids.OwnerOf(shape);
        if (radius > 0)
        {
            if (shape is MeshTriangle triangle)
            {
                var isOnFace = triangle.MeetsFace(origin, radius, direction, out var earliest, out var touched, out var face);
                hit = new Hit(owner, touched, face, earliest);
                if (isOnFace || earliest > length)
                    return isOnFace;
            }
            var ball = Form.Capsule(origin, Vector3.UnitY, radius, 0);
            var isMet = shape.Sweep(
                ball, JQuaternion.Identity, origin, direction, out _, out var point, out var away, out var way);
            hit = new Hit(owner, point, -away, way);
            return isMet && way > 0;
        }
        var isHit = shape.RayCast(origin, direction, out var normal, out var distance);
        hit = new Hit(owner, origin + direction * distance, normal, distance);
        return isHit && distance > 0;
    }

    /// <summary>Adds a hit. A mesh is hit at several triangles, of which only the nearest is kept.</summary>
    private static void Add(List<Hit> hits, in Hit hit, bool isOneOfMany)
    {
        for (var i = 0; isOneOfMany && i < hits.Count; i++)
        {
            if (hits[i].Collider != hit.Collider)
                continue;
            if (hit.Distance < hits[i].Distance)
                hits[i] = hit;
            return;
        }
        hits.Add(hit);
    }
}
