namespace Ironvale.Engine.Physics;

/// <summary>
/// A shape that casts see and that others bump into or, if it is a trigger, only touch. It moves with the body it is
/// attached to; without one it is scenery, and scenery never reports scenery. Its layer is its object's.
/// Changes of size reach the simulation with its next step.
/// </summary>
public abstract partial class Collider : Component
{
    [Authored] private bool isTrigger;
    [Authored] private bool isLimb;

    /// <summary>Triggers report who touches them and let everything through.</summary>
    public bool IsTrigger
    {
        get => isTrigger;
        set => ChangeKind(ref isTrigger, value);
    }

    /// <summary>
    /// Marks one of the many colliders that follow the bones of soldiers. Bodies and triggers find limbs,
    /// but limbs look for nothing: neither scenery nor other limbs.
    /// </summary>
    public bool IsLimb
    {
        get => isLimb;
        set => ChangeKind(ref isLimb, value);
    }

    /// <summary>The body on its object or the nearest ancestor that has one; null for scenery.</summary>
    public Body? Body => IsRunning ? Attached : FindBody();

    /// <summary>The thing in the world that this is a part of: the root of its object's hierarchy.</summary>
    public SceneObject Entity => Object.Root;

    /// <summary>The box around it in the world, where its object stands now.</summary>
    public virtual Bounds Bounds => FormInWorld().Bounds;

    /// <summary>The point of the collider nearest to one in the world; that point itself when it lies inside.</summary>
    public virtual Vector3 NearestPoint(Vector3 to) => FormInWorld().NearestPoint(to);

    /// <summary>Lets these two pass through each other and report nothing, or ends that.</summary>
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
        hasChanged = other.hasChanged = true;
    }
}
