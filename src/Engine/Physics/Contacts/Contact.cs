namespace Ironvale.Engine.Physics;

/// <summary>Two colliders that touch, from the step that finds them to the one that tells both sides of the end.</summary>
internal sealed class Contact
{
    public ContactSide A;
    public ContactSide B;

    /// <summary>Whether one of them is a trigger.</summary>
    public bool IsTouch;

    /// <summary>The last step that found them touching.</summary>
    public int SeenAt;

    /// <summary>How far a projectile had come when it met the other one.</summary>
    public float Distance;

    /// <summary>A projectile met the other one on its way and had left it behind at the end of the step.</summary>
    public bool IsPassing;

    /// <summary>Where the collision is strongest.</summary>
    public Vector3 Point;

    /// <summary>From A to B.</summary>
    public Vector3 Normal;

    /// <summary>What B got from A in the last step.</summary>
    public Vector3 Impulse;

    /// <summary>Whether anybody on either side wants to hear in every step that it goes on.</summary>
    public bool IsFollowed => A.HasFollower || B.HasFollower;

    public long Key => KeyOf(A.Serial, B.Serial);

    /// <summary>Both are still there, and nothing has happened to either that could have parted them.</summary>
    public bool IsUndisturbed => !IsPassing && A.IsPresent && B.IsPresent && !A.Collider.HasMoved && !B.Collider.HasMoved;

    /// <summary>Makes a used one new.</summary>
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
