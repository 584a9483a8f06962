namespace Ironvale.Engine.Physics;

/// <summary>
/// Keeps code from moving a body into the solid objects that the body touches. Every surface of such an object is called a wall
/// here, even the ground.
/// </summary>
public sealed partial class Body
{
    // Surfaces whose normal has a smaller y than this hold nothing up. It corresponds to 52 degrees.
    internal const float Steep = 0.62f;

    // Speeds into a wall, in metres per second, and turns, in radians, that are smaller than this are rounding errors.
    internal const float Hair = 1e-4f;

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
    /// Removes the parts of a velocity that lead into walls. The physics library can't stop a body whose velocity is set again in
    /// every step, so it would be pressed through the wall.
    /// </summary>
    internal Vector3 Clip(Vector3 wanted)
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
