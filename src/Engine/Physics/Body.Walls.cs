namespace Ironvale.Engine.Physics;

/// <summary>
/// Limits a driven body's motion by the solid objects that it touches. A wall is any such surface, including the ground;
/// a fence is a wall that is too steep to drive on.
/// </summary>
public sealed partial class Body
{
    // Surfaces whose normal has a smaller y than this are too steep to drive on. It corresponds to 52 degrees.
    private const float Steep = 0.62f;

    // Two fences face each other if the cosine of the angle between their normals is below this.
    private const float Opposite = -0.8f;

    // Speeds into a wall below this are rounding errors. In metres per second.
    private const float Hair = 1e-4f;

    // Two directions count as the same if the cosine of the angle between them is above this.
    private const float Same = 0.98f;

    // The number of steps for which a fence still counts after the body has left it.
    private const int Remembered = 3;

    // How many times the motion is corrected, in case the body touches several walls.
    private const int Rounds = 4;

    private readonly List<Vector3> walls = [];

    // The horizontal normals of the fences, with the step in which each was last touched.
    private readonly List<(Vector3 Normal, int Step)> fences = [];

    /// <summary>The outward normals of all solid surfaces that the body touched in the last step.</summary>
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
    /// A wall stops a driven body above its centre of mass, which raises its front with every push, until it stands
    /// upright. This undoes the rotation of the last step.
    /// </summary>
    private void StayLevel()
    {
        var raised = rotation;
        for (var round = 0; round < Rounds; round++)
        {
            foreach (var (fence, _) in fences)
                Lower(fence);
        }
        if (rotation == raised)
            return;
        // The driver's target was based on the raised rotation, so it is changed by the same amount.
        turnTarget = rotation * Quaternion.Conjugate(raised) * turnTarget;
        Place();
    }

    private void Lower(Vector3 fence)
    {
        var up = Vector3.Transform(Vector3.UnitY, rotation);
        // If the body leans towards the wall, gravity or the driver may still right it. If it lies flat on its side, it
        // can't be raised.
        if (Vector3.Dot(up, fence) is <= 0 or > Same)
            return;
        var axis = Vector3.Normalize(Vector3.Cross(up, fence));
        var turn = Vector3.Dot(TurnBetween(lastRotation, rotation) - driveSpin * Clock.PhysicsStep, axis);
        if (turn > Hair)
            rotation = Quaternion.Normalize(Turned(axis * -turn) * rotation);
        Vector3 turning = rigid!.AngularVelocity;
        rigid.AngularVelocity = turning - axis * MathF.Max(Vector3.Dot(turning, axis), 0);
    }

    /// <summary>
    /// Updates the fences. A body that slides along a wall leaves it for a moment now and then, so fences are remembered
    /// for a few steps.
    /// </summary>
    private void FindFences()
    {
        fences.RemoveAll(static fence => Simulation.StepNumber - fence.Step > Remembered);
        foreach (var normal in walls)
        {
            if (MathF.Abs(normal.Y) >= Steep)
                continue;
            var fence = Vector3.Normalize(normal with { Y = 0 });
            for (var i = fences.Count - 1; i >= 0; i--)
            {
                if (Vector3.Dot(fences[i].Normal, fence) > Same)
                    fences.RemoveAt(i);
            }
            fences.Add((fence, Simulation.StepNumber));
        }
    }

    /// <summary>
    /// Prevents a body that drives against a fence with its front raised from climbing it. The drive rises only as far as
    /// the body gets ahead, and not at all in a corner.
    /// </summary>
    private Vector3 KeepDown(Vector3 drive)
    {
        var ahead = drive with { Y = 0 };
        if (IsFree(ahead))
            return drive;
        foreach (var (fence, _) in fences)
        {
            var along = ahead - fence * MathF.Min(Vector3.Dot(ahead, fence), 0);
            if (IsFree(along))
                return along with { Y = drive.Y * Vector3.Dot(along, ahead) / ahead.LengthSquared() };
        }
        return GetsWider(ahead) ? ahead : Vector3.Zero;
    }

    /// <summary>
    /// Whether two fences face each other and diverge in this direction. The body may then push on, because otherwise it
    /// could never leave the gap. Where they converge, pushing on would lift it.
    /// </summary>
    private bool GetsWider(Vector3 way)
    {
        for (var i = 0; i < fences.Count; i++)
        {
            for (var j = 0; j < i; j++)
            {
                if (Vector3.Dot(fences[i].Normal, fences[j].Normal) < Opposite
                    && Vector3.Dot(way, fences[i].Normal + fences[j].Normal) > 0)
                    return true;
            }
        }
        return false;
    }

    private bool IsFree(Vector3 way)
    {
        foreach (var (fence, _) in fences)
        {
            if (Vector3.Dot(way, fence) < -Hair)
                return false;
        }
        return true;
    }

    /// <summary>
    /// Removes the parts of a velocity that lead into walls. The library can't stop a body whose velocity is set again in
    /// every step, so it would be pressed through the wall.
    /// </summary>
    private Vector3 Clip(Vector3 wanted)
    {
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
        }
        return wanted;
    }
}
