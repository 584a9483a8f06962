namespace Ironvale.Engine.Physics;

/// <summary>
/// Moves its object, with all colliders on it and below it, by the laws of physics. A kinematic body obeys only its code.
/// Whoever sets the object's position or rotation places the body there with the next step.
/// </summary>
public sealed partial class Body : Component
{
    [Authored] private float mass = 1;
    [Authored] private Vector3? centreOfMass;
    [Authored] private bool isKinematic;
    [Authored] private bool usesGravity = true;
    [Authored] private Freeze frozen;
    [Authored] private float damping;
    [Authored] private float spinDamping = 0.05f;
    [Authored] private bool isProjectile;
    private Vector3 velocity;
    private Vector3 spin;

    /// <summary>Kilograms.</summary>
    public float Mass
    {
        get => mass;
        set
        {
            mass = MathF.Max(value, 0.001f);
            isWeighed = false;
        }
    }

    /// <summary>In the object's space; null for the middle of its colliders. A low one keeps a vehicle on its wheels.</summary>
    public Vector3? CentreOfMass
    {
        get => centreOfMass;
        set
        {
            centreOfMass = value;
            isWeighed = false;
        }
    }

    /// <summary>Moved by code alone, and pushing others without being pushed. A change stops the body.</summary>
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

    /// <summary>How fast the velocity dies away: the share of it that is lost per second.</summary>
    public float Damping { get => damping; set => Set(ref damping, value); }

    /// <summary>How fast the spin dies away: the share of it that is lost per second.</summary>
    public float SpinDamping { get => spinDamping; set => Set(ref spinDamping, value); }

    /// <summary>For things that fly farther in a step than they are long: they also touch what they have passed.</summary>
    public bool IsProjectile { get => isProjectile; set => Set(ref isProjectile, value); }

    /// <summary>Metres per second. What <see cref="MoveTo"/> adds for a step is not part of it.</summary>
    [NotAuthored]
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

    /// <summary>Degrees per second about the world's axes.</summary>
    [NotAuthored]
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

    /// <summary>At rest, and left alone until something wakes it.</summary>
    public bool IsAsleep => isSentToSleep || (IsSimulated ? !rigid!.IsActive : velocity == Vector3.Zero && spin == Vector3.Zero);

    /// <summary>Stops the body, with all that it leans on, and lets it rest until something wakes it.</summary>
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
