namespace Ironvale.Engine.Physics;

/// <summary>
/// A shape for physics and for searches such as ray casts. Solid colliders collide with each other; triggers only report what
/// touches them. A collider moves with the body to which it belongs. Without a body it is part of the scenery, and contacts
/// within the scenery aren't reported. Its layer is that of its object. Changes of size take effect with the next step.
/// </summary>
public abstract partial class Collider : Component
{
    private bool isTrigger;
    private bool isLimb;

    /// <summary>Whether the collider only reports contacts and lets everything through.</summary>
    public bool IsTrigger
    {
        get => isTrigger;
        set => ChangeKind(ref isTrigger, value);
    }

    /// <summary>
    /// Whether this is one of the many colliders of soldiers, which are called limbs. While a limb is a trigger, it touches
    /// bodies and other triggers, but not the scenery or other limbs.
    /// </summary>
    public bool IsLimb
    {
        get => isLimb;
        set => ChangeKind(ref isLimb, value);
    }

    /// <summary>
    /// The body on this object or on its nearest ancestor that has one; null if the collider is part of the scenery.
    /// </summary>
    public Body? Body => IsRunning ? Attached : FindBody();

    /// <summary>The object in the world to which the collider belongs: the root of its hierarchy.</summary>
    public SceneObject Entity => Object.Root;

    /// <summary>The box around the collider in the world, at the object's current position.</summary>
    public virtual Bounds Bounds => FormInWorld().Bounds;

    /// <summary>
    /// The point of the collider that is nearest to a point in the world; that point itself if it is inside.
    /// </summary>
    public virtual Vector3 NearestPoint(Vector3 to) => FormInWorld().NearestPoint(to);

    /// <summary>Sets whether these two colliders pass through each other without any report.</summary>
    public void Ignore(Collider other, bool ignore = true)
    {
        if (ignore)
        {
            (ignored ??= []).Add(other);
            (other.ignored ??= []).Add(this);
        }
        else
        {
            ignored?.Remove(other);
            other.ignored?.Remove(this);
        }
        ReportChange();
    }
}
