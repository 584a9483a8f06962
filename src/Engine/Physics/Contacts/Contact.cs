namespace Ironvale.Engine.Physics;

/// <summary>
/// Two colliders that touch. It exists from the step in which they are first found touching until both sides have been
/// notified of the end.
/// </summary>
internal sealed class Contact
{
    public ContactSide A;
    public ContactSide B;

    /// <summary>Whether at least one of the colliders is a trigger.</summary>
    public bool IsTouch;

    /// <summary>The number of the last step in which the colliders were found touching.</summary>
    public int SeenAt;

    /// <summary>How many metres a projectile had moved in the step when it touched the other collider.</summary>
    public float Distance;

    /// <summary>
    /// Whether a projectile touched the other collider on its way, and had passed it at the end of the step.
    /// </summary>
    public bool IsPassing;

    /// <summary>The point at which the collision is strongest.</summary>
    public Vector3 Point;

    /// <summary>The normal, from A to B.</summary>
    public Vector3 Normal;

    /// <summary>The impulse that B received from A in the last step.</summary>
    public Vector3 Impulse;

    /// <summary>Whether a component on either side must be called in every step while the colliders touch.</summary>
    public bool IsFollowed => A.HasFollower || B.HasFollower;

    public long Key => KeyOf(A.Serial, B.Serial);

    /// <summary>
    /// Whether the colliders are certain to touch still: both exist, neither has moved, and neither is a projectile that has
    /// passed the other.
    /// </summary>
    public bool IsUndisturbed => !IsPassing && A.IsPresent && B.IsPresent && !A.Collider.HasMoved && !B.Collider.HasMoved;

    /// <summary>Initialises a contact, which may have been used before.</summary>
    public void Begin(Collider a, Collider b, bool isTouch)
    {
        var isOrdered = a.Serial < b.Serial;
        A = new ContactSide(isOrdered ? a : b);
        B = new ContactSide(isOrdered ? b : a);
        IsTouch = isTouch;
        Distance = 0;
    }

    public static long KeyOf(int a, int b) => a < b ? (long)a << 32 | (uint)b : (long)b << 32 | (uint)a;
}
