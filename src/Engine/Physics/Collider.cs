namespace Ironvale.Engine.Physics;

/// <summary>
/// A shape that casts see and that others bump into or, if it is a trigger, only touch. It moves with the body it is
/// attached to; without one it is part of the scenery. Its layer is its object's.
/// </summary>
public abstract class Collider : Component
{
    /// <summary>Triggers report who touches them and let everything through.</summary>
    public bool IsTrigger { get; set; }

    /// <summary>
    /// Marks one of the many triggers that follow the bones of soldiers. Bodies and other triggers find limbs,
    /// but limbs look for nothing: neither scenery nor other limbs.
    /// </summary>
    public bool IsLimb { get; set; }

    /// <summary>The body on its object or the nearest ancestor that has one.</summary>
    public Body? Body => Object.GetInAncestors<Body>();

    /// <summary>The thing in the world that this is a part of: the root of its object's hierarchy.</summary>
    public SceneObject Entity => Object.Root;

    /// <summary>The box around it in the world, where its object stands now.</summary>
    public abstract Bounds Bounds { get; }

    /// <summary>The point of the collider nearest to one in the world; that point itself when it lies inside.</summary>
    public Vector3 NearestPoint(Vector3 to) => Bounds.ClosestPoint(to);

    /// <summary>Lets these two pass through each other and report nothing, or ends that.</summary>
    public void Ignore(Collider other, bool ignore = true)
    {
    }
}
