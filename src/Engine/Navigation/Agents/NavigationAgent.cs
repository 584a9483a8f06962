namespace Ironvale.Engine.Navigation;

/// <summary>
/// Walks over the navigation mesh to a destination, and avoids walls, other agents and obstacles. It moves its object, or only
/// computes <see cref="NextPosition"/> if <see cref="MovesObject"/> is false. It must be enabled close to the mesh, or be put
/// there with <see cref="Teleport"/>.
/// </summary>
public sealed partial class NavigationAgent : Component
{
    private float radius = 0.4f;

    /// <summary>The agent's radius in metres.</summary>
    public float Radius
    {
        get => radius;
        set
        {
            radius = value;
            if (IsOnMesh && OwnGraph != graph)
                ChangeGraph();
        }
    }

    /// <summary>
    /// The distance in metres that the agent's middle should keep from walls, if it is greater than the radius. An aircraft has a
    /// small radius, because units on the ground may pass below it, but its hull is wide.
    /// </summary>
    public float WallDistance { get; set; }

    public float Height { get; set; } = 1.8f;

    /// <summary>The object's height above the mesh.</summary>
    public float BaseOffset { get; set; }

    /// <summary>The largest speed, in metres per second.</summary>
    public float Speed { get; set; } = 3.5f;

    /// <summary>The largest acceleration, in metres per second squared, also for braking.</summary>
    public float Acceleration { get; set; } = 10;

    /// <summary>How fast the object is turned, in degrees per second.</summary>
    public float AngularSpeed { get; set; } = 120;

    /// <summary>The distance from the destination at which the agent stops.</summary>
    public float StoppingDistance { get; set; }

    /// <summary>Whether the object is moved to <see cref="NextPosition"/>.</summary>
    public bool MovesObject { get; set; } = true;

    /// <summary>Whether the object is turned in the direction in which the agent moves.</summary>
    public bool TurnsObject { get; set; } = true;

    /// <summary>Whether the agent is paused. It keeps its path.</summary>
    public bool IsStopped { get; set; }

    /// <summary>Whether the agent is on the mesh. False while it is disabled.</summary>
    public bool IsOnMesh => graph is not null;

    /// <summary>The actual velocity, in metres per second.</summary>
    public Vector3 Velocity { get; private set; }

    /// <summary>The velocity that the agent aims for. Its direction already avoids others.</summary>
    public Vector3 DesiredVelocity { get; private set; }

    /// <summary>
    /// The agent's position, or the object's while the agent is disabled or not on the mesh. Setting it moves the agent over the
    /// mesh, as far as walls allow.
    /// </summary>
    public Vector3 NextPosition
    {
        get => IsOnMesh ? place.Point + new Vector3(0, BaseOffset, 0) : Position;
        set
        {
            if (IsOnMesh)
                graph!.Walk(place, new Vector2(value.X, value.Z), out place, out _);
        }
    }

    /// <summary>
    /// Moves the agent to another place, regardless of walls. It keeps its destination. Returns false if the agent is disabled or
    /// there is no mesh near the point.
    /// </summary>
    public bool Teleport(Vector3 to)
    {
        if (!IsRunning || !Stand(to))
            return false;
        Halt();
        needsPath = isPathSpoilt = hasDestination;
        if (MovesObject)
            Position = NextPosition;
        return true;
    }

    private WalkerGraph OwnGraph => NavigationMesh.Current.GraphFor(MathF.Max(Radius, WallDistance));

    protected internal override void OnEnabled()
    {
        Crowd.Add(this);
        Stand(Position);
    }

    protected internal override void OnDisabled()
    {
        Crowd.Remove(this);
        ClearPath();
        Halt();
        graph = null;
        IsStopped = false;
    }

    private void Halt()
    {
        velocity = wish = Vector2.Zero;
        Velocity = DesiredVelocity = Vector3.Zero;
    }
}
