namespace Ironvale.Engine.Physics;

/// <summary>
/// Moves its object by the laws of physics. The colliders on the object and its descendants belong to the body, except those with
/// a nearer body. A kinematic body is moved only by code. Setting the object's position or rotation moves the body with the next
/// step.
/// </summary>
public sealed partial class Body : Component
{
    private float mass = 1;
    private Vector3? centreOfMass;
    private bool isKinematic;
    private bool usesGravity = true;
    private Freeze frozen;
    private float damping;
    private float spinDamping = 0.05f;
    private bool isProjectile;
    private Vector3 velocity;
    private Vector3 spin;

    /// <summary>The mass in kilograms.</summary>
    public float Mass
    {
        get => mass;
        set
        {
            mass = MathF.Max(value, 0.001f);
            WeighAgain();
        }
    }

    /// <summary>
    /// The centre of mass in the object's space; null for the centre of the colliders. A low one keeps a vehicle from
    /// tipping over.
    /// </summary>
    public Vector3? CentreOfMass
    {
        get => centreOfMass;
        set
        {
            centreOfMass = value;
            WeighAgain();
        }
    }

    /// <summary>
    /// Whether only code moves the body. It then pushes others, but isn't pushed itself. Changing this stops the body.
    /// </summary>
    public bool IsKinematic
    {
        get => isKinematic;
        set
        {
            if (isKinematic == value)
                return;
            TakeApart();
            isKinematic = value;
            velocity = spin = Vector3.Zero;
            if (IsRunning)
                Build();
        }
    }

    public bool UsesGravity { get => usesGravity; set => Set(ref usesGravity, value); }

    public Freeze Frozen { get => frozen; set => Set(ref frozen, value); }

    /// <summary>
    /// How fast the velocity is lost: a physics step of t seconds takes away t times this share of it. The value may be above 1.
    /// </summary>
    public float Damping { get => damping; set => Set(ref damping, value); }

    /// <summary>How fast the spin is lost, in the same way as the velocity by <see cref="Damping"/>.</summary>
    public float SpinDamping { get => spinDamping; set => Set(ref spinDamping, value); }

    /// <summary>
    /// Whether the body can move farther in a step than it is long. It is then also tested against everything on its way.
    /// </summary>
    public bool IsProjectile { get => isProjectile; set => Set(ref isProjectile, value); }

    /// <summary>The velocity in metres per second, without what <see cref="MoveTo"/> adds.</summary>
    public Vector3 Velocity
    {
        get => IsSimulated ? rigid!.Velocity : velocity;
        set
        {
            isSteered = true;
            Bodies.Call(this);
            if (IsSimulated)
                rigid!.Velocity = value;
            else
                velocity = value;
        }
    }

    /// <summary>The angular velocity in degrees per second, about the world's axes.</summary>
    public Vector3 Spin
    {
        get => (IsSimulated ? (Vector3)rigid!.AngularVelocity : spin) * Rotations.ToDegrees;
        set
        {
            Bodies.Call(this);
            if (IsSimulated)
                rigid!.AngularVelocity = value * Rotations.ToRadians;
            else
                spin = value * Rotations.ToRadians;
        }
    }

    /// <summary>Whether the body is at rest and isn't simulated until something wakes it.</summary>
    public bool IsAsleep => isSentToSleep || (IsSimulated ? !rigid!.IsActive : velocity == Vector3.Zero && spin == Vector3.Zero);

    /// <summary>
    /// Stops the body and every movable body in contact with it, directly or through others, until something wakes them.
    /// </summary>
    public void Sleep()
    {
        Velocity = Spin = Vector3.Zero;
        if (!IsSimulated || isSentToSleep)
            return;
        isSentToSleep = true;
        Bodies.SendToSleep(this);
    }

    private void Set<T>(ref T setting, T value)
    {
        setting = value;
        if (rigid is not null)
            ApplySettings();
    }
}
