namespace Ironvale.Engine.Navigation;

/// <summary>
/// Something movable that agents must not walk through. While it moves, agents steer around it; when it rests, it is cut
/// out of the navigation mesh.
/// </summary>
public sealed class NavigationObstacle : Component
{
    // Movements of up to this many metres count as resting.
    private const float Tremble = 0.2f;
    private const float RestBeforeCarving = 0.5f;

    private ObstacleShape? carved;
    private NavigationMesh? carvedFrom;
    private Vector3 restingPlace;
    private Quaternion restingTurn;
    private double restsSince;
    private Vector3 lastPosition;
    private Vector2 velocity;

    /// <summary>The centre in the object's space.</summary>
    public Vector3 Centre { get; set; }

    public Vector3 Size { get; set; } = Vector3.One;

    /// <summary>Whether the obstacle is cut out of the mesh when it rests. If false, agents only steer around it.</summary>
    public bool Carves { get; set; } = true;

    /// <summary>
    /// The upright cylinder that agents steer around; <see cref="CrowdMember.Absent"/> while the obstacle is cut out of the mesh.
    /// The corners of the box may stick out of the cylinder.
    /// </summary>
    internal CrowdMember AsMember()
    {
        if (carved is not null)
            return CrowdMember.Absent;
        var centre = Object.ToWorld(Centre);
        var half = Size * Object.Scale / 2;
        return new CrowdMember(
            new Vector2(centre.X, centre.Z), velocity, MathF.Max(half.X, half.Z), centre.Y - half.Y, centre.Y + half.Y);
    }

    protected internal override void OnEnabled()
    {
        Crowd.Add(this);
        lastPosition = restingPlace = Position;
        restingTurn = Rotation;
        restsSince = Clock.GameTime;
    }

    protected internal override void OnDisabled()
    {
        Crowd.Remove(this);
        Restore();
    }

    /// <summary>
    /// Called once per frame. Checks whether the obstacle moves. If it rests, it is cut out of the mesh; if it moves again, the
    /// mesh is restored.
    /// </summary>
    internal void Settle(NavigationMesh mesh)
    {
        var moved = (Position - lastPosition) / Clock.FrameTime;
        velocity = new Vector2(moved.X, moved.Z);
        lastPosition = Position;
        if (carvedFrom != mesh)
        {
            carved = null;
            carvedFrom = mesh;
        }
        if (Vector3.Distance(Position, restingPlace) > Tremble || Rotations.Angle(Rotation, restingTurn) > 5)
        {
            restingPlace = Position;
            restingTurn = Rotation;
            restsSince = Clock.GameTime;
            Restore();
        }
        if (!Carves)
            Restore();
        else if (carved is null && Clock.HasPassed(restsSince, RestBeforeCarving))
            Carve(mesh);
    }

    private void Carve(NavigationMesh mesh)
    {
        carved = ObstacleShape.Of(Object.ToWorld(Centre), Size * Object.Scale, Rotation);
        mesh.Add(carved.Value);
    }

    private void Restore()
    {
        if (carved is { } shape)
            carvedFrom!.Remove(shape);
        carved = null;
    }
}
