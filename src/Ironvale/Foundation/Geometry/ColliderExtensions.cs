using Ironvale.Engine.Graphics;
using Ironvale.Engine.Physics;

namespace Ironvale.Foundation;

public static class ColliderExtensions
{
    private static readonly Plane[] Planes = new Plane[Frustum.PlaneCount];

    /// <summary>Whether the collider's box is at least partly in the camera's picture.</summary>
    /// <param name="collider">The collider whose box is tested.</param>
    /// <param name="camera">The camera that looks.</param>
    /// <param name="safeZone">Enlarges the box by this factor first, to include what is about to come into view.</param>
    public static bool IsVisibleFrom(this Collider collider, Camera camera, float safeZone = 1)
    {
        Frustum.FillPlanes(camera.ViewMatrix * camera.ProjectionMatrix, Planes);
        var box = collider.Bounds;
        return Frustum.Touches(Planes, Bounds.Around(box.Centre, box.Size * safeZone));
    }

    /// <summary>
    /// Finds the point nearest to a given one on all colliders that are no triggers. Returns false, and the given point, when
    /// there are none.
    /// </summary>
    public static bool ClosestPoint(this IEnumerable<Collider> colliders, Vector3 point, out Vector3 closest)
    {
        closest = point;
        var nearest = float.PositiveInfinity;
        foreach (var collider in colliders)
        {
            if (collider.IsTrigger)
                continue;
            var candidate = collider.NearestPoint(point);
            var distance = Vector3.DistanceSquared(candidate, point);
            if (distance < nearest)
            {
                nearest = distance;
                closest = candidate;
            }
        }
        return float.IsFinite(nearest);
    }
}
