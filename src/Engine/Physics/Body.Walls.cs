namespace Ironvale.Engine.Physics;

/// <summary>
/// Keeps code from moving a body into the solid objects that the body touches. Every surface of such an object is called a wall
/// here, even the ground.
/// </summary>
public sealed partial class Body
{
    // Surfaces whose normal has a smaller y than this are too steep to drive on. It corresponds to 52 degrees.
    private const float Steep = 0.62f;

    // Speeds into a wall, in metres per second, and turns, in radians, that are smaller than this are rounding errors.
    private const float Hair = 1e-4f;

    // A body lies flat on its side at a wall if the cosine of the angle between its up direction and the wall's normal is above
    // this.
    private const float Flat = 0.98f;

    // How many times the motion is corrected, in case the body touches several walls.
    private const int Rounds = 4;

    private readonly List<Vector3> walls = [];

    /// <summary>
    /// The outward normals of the solid surfaces that the body touched in the last step, without those of loose objects that it
    /// can push.
    /// </summary>
    internal List<Vector3> Walls => walls;

    /// <summary>
    /// Whether the body touched a surface in the last step whose normal has a y above <paramref name="height"/>.
    /// </summary>
    public bool IsHeldUp(float height)
    {
        foreach (var normal in walls)
        {
            if (normal.Y > height)
                return true;
        }
        return false;
    }

    /// <summary>
    /// The outward normal of the ground on which the body stood in the last step. If there were several, the one nearest
    /// to the body's own up direction; null if there was none.
    /// </summary>
    public Vector3? FindSupport()
    {
        Vector3? support = null;
        var up = Object.Up;
        foreach (var normal in walls)
        {
            if (normal.Y >= Steep && (support is not { } other || Vector3.Dot(normal, up) > Vector3.Dot(other, up)))
                support = normal;
        }
        return support;
    }

    /// <summary>
    /// Another vehicle or an edge may stop a driven body above its centre of mass, which raises its front with every push, until
    /// it stands upright. This undoes the part of the last step's rotation that raised the body.
    /// </summary>
    private void StayLevel()
    {
        var raised = rotation;
        foreach (var normal in walls)
        {
            if (MathF.Abs(normal.Y) < Steep)
                Lower(Vector3.Normalize(normal with { Y = 0 }));
        }
        if (rotation == raised)
            return;
        // The target rotation was computed from the raised rotation, so it is changed by the same amount.
        turnTarget = rotation * Quaternion.Conjugate(raised) * turnTarget;
        Place();
    }

    private void Lower(Vector3 wall)
    {
        var up = Vector3.Transform(Vector3.UnitY, rotation);
        // If the body leans towards the wall, gravity or the code that drives it may still right it. If it lies flat on its side,
        // it can't be raised any further.
        if (Vector3.Dot(up, wall) is <= 0 or > Flat)
            return;
        var axis = Vector3.Normalize(Vector3.Cross(up, wall));
        var turn = Vector3.Dot(TurnBetween(lastRotation, rotation) - driveSpin * Clock.PhysicsStep, axis);
        if (turn > Hair)
            rotation = Quaternion.Normalize(Turned(axis * -turn) * rotation);
        Vector3 turning = rigid!.AngularVelocity;
        rigid.AngularVelocity = turning - axis * MathF.Max(Vector3.Dot(turning, axis), 0);
    }

    /// <summary>
    /// Removes the parts of a velocity that lead into walls. The physics library can't stop a body whose velocity is set again in
    /// every step, so it would be pressed through the wall.
    /// </summary>
    private Vector3 Clip(Vector3 wanted)
    {
        var last = Vector3.Zero;
        for (var round = 0; round < Rounds; round++)
        {
            var deepest = -Hair;
            var wall = Vector3.Zero;
            foreach (var normal in walls)
            {
                var into = Vector3.Dot(wanted, normal);
                if (into < deepest)
                {
                    deepest = into;
                    wall = normal;
                }
            }
            if (wall == Vector3.Zero)
                break;
            wanted -= wall * deepest;
            if (Vector3.Dot(wanted, last) < -Hair)
            {
                // Between two walls, such as a river bank and the bridge above it, the body can only move along both.
                var both = Vector3.Normalize(Vector3.Cross(wall, last));
                wanted = both * Vector3.Dot(wanted, both);
            }
            last = wall;
        }
        return wanted;
    }
}
