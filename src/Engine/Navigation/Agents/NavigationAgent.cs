namespace Ironvale.Engine.Navigation;

/// <summary>
/// Walks over the navigation mesh to a destination, around walls, other agents and obstacles. It can move its object
/// or only tell where it would be. It works while it is enabled and was enabled close above the mesh.
/// </summary>
public sealed partial class NavigationAgent : Component
{
    [Authored] private float radius = 0.4f;

    /// <summary>Metres around the agent that it needs free.</summary>
    public float Radius
    {
        get => radius;
        set
        {
            radius = value;
            if (IsOnMesh && NavigationMesh.Current.GraphFor(radius) != graph)
                ChangeGraph();
        }
    }

    public float Height { get; set; } = 1.8f;

    /// <summary>How high the object stands above the mesh.</summary>
    public float BaseOffset { get; set; }

    /// <summary>Metres per second.</summary>
    public float Speed { get; set; } = 3.5f;

    /// <summary>Metres per second, each second, also for stopping.</summary>
    public float Acceleration { get; set; } = 10;

    /// <summary>Degrees per second, when the agent turns its object.</summary>
    public float AngularSpeed { get; set; } = 120;

    /// <summary>How far from the destination the agent halts.</summary>
    public float StoppingDistance { get; set; }

    /// <summary>Whether the object follows <see cref="NextPosition"/> by itself.</summary>
    public bool MovesObject { get; set; } = true;

    /// <summary>Whether the object turns where the agent goes.</summary>
    public bool TurnsObject { get; set; } = true;

    /// <summary>Holds the agent where it is. The path stays.</summary>
    [NotAuthored] public bool IsStopped { get; set; }

    /// <summary>Whether the agent stands on the mesh; false as well while it is switched off.</summary>
    public bool IsOnMesh => graph is not null;

    /// <summary>Metres per second, as the agent really moves.</summary>
    public Vector3 Velocity { get; private set; }

    /// <summary>What the agent would like to move at now, with everybody around it in mind.</summary>
    public Vector3 DesiredVelocity { get; private set; }

    /// <summary>
    /// Where the agent has got to. While it is off or beside the mesh, this is the object's own position. Writing it moves
    /// the agent over the mesh as far as walls allow, which leaves the object alone until the next frame.
    /// </summary>
    [NotAuthored]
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
    /// Puts the agent elsewhere, walls or not; it goes on to its destination from there. False if there is no mesh near the
    /// point.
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
        lastSearch = double.NegativeInfinity;
    }

    private void Halt()
    {
        velocity = wish = Vector2.Zero;
        Velocity = DesiredVelocity = Vector3.Zero;
    }
}
