using Ironvale.Engine.Physics;

namespace Ironvale.Foundation;

public static class BoundsExtensions
{
    /// <summary>The smallest box along the world's axes around a box in the object's own space.</summary>
    public static Bounds TransformBounds(this SceneObject transform, Bounds local) => local.Transformed(transform.WorldMatrix);

    /// <summary>
    /// The box around all colliders that aren't triggers, relative to the reference point. Zero when there are none.
    /// </summary>
    public static Bounds EncapsulateBounds(this IEnumerable<Collider> colliders, Vector3 reference = default)
    {
        var all = Bounds.Empty;
        foreach (var collider in colliders)
        {
            if (!collider.IsTrigger)
                all = all.Including(collider.Bounds);
        }
        return all.IsEmpty ? default : new Bounds(all.Min - reference, all.Max - reference);
    }
}
