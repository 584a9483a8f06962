namespace Ironvale.Engine.Physics;

/// <summary>What firm things around it leave of a body's way.</summary>
public sealed partial class Body
{
    // The height of a normal below which nobody drives up there: some 52 degrees.
    private const float Steep = 0.62f;

    // The cosine of the angle between two that face each other, more or less.
    private const float Opposite = -0.8f;

    // Metres per second into a wall that are only rounding.
    private const float Hair = 1e-4f;

    // The cosine of an angle between two that are as good as one.
    private const float Same = 0.98f;

    // Steps for which a driven body minds a wall that it has left.
    private const int Remembered = 3;

    // After so many it has found its way between several walls.
    private const int Rounds = 4;

    private readonly List<Vector3> walls = [];

    // Those of the walls that are steep, as seen from above, and when they were touched.
    private readonly List<(Vector3 Normal, int Step)> fences = [];

    /// <summary>The outward normals of everything firm that the body touched in the last step.</summary>
    internal List<Vector3> Walls => walls;

    /// <summary>Whether something firm held it up in the last step, with an outward normal at least so high.</summary>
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
    /// The outward normal of what held it up in the last step and isn't steep. Of several the one nearest to the body's own up;
    /// null when there was none.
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
    /// A wall holds a driven body back above its centre of mass, and would raise its nose with every push until it stands on its
    /// end: what the last step has raised is lowered again.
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
        // Its driver has seen it raised.
        turnTarget = rotation * Quaternion.Conjugate(raised) * turnTarget;
        Place();
    }

    private void Lower(Vector3 fence)
    {
        var up = Vector3.Transform(Vector3.UnitY, rotation);
        // Towards the wall gravity or the driver may right it, and lying flat on its side it can't be raised.
        if (Vector3.Dot(up, fence) is <= 0 or > Same)
            return;
        var axis = Vector3.Normalize(Vector3.Cross(up, fence));
        var turn = Vector3.Dot(TurnBetween(lastRotation, rotation) - driveSpin * Clock.PhysicsStep, axis);
        if (turn > Hair)
            rotation = Quaternion.Normalize(Turned(axis * -turn) * rotation);
        Vector3 turning = rigid!.AngularVelocity;
        rigid.AngularVelocity = turning - axis * MathF.Max(Vector3.Dot(turning, axis), 0);
    }

    /// <summary>Who slides along a wall leaves it for a moment now and then, but it counts on.</summary>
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
    /// Who pushes against something steep with the nose up doesn't climb it: a drive rises only as far as it gets ahead, and
    /// nowhere in a corner.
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
    /// Whether two of the fences face each other and part on that way: who doesn't push on there never slips out again. Who
    /// pushes on where they come together is levered up.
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
    /// Takes away what leads into firm things that the body touches already. The library can't hold back a body
    /// whose velocity is set anew in every step: it would press itself through the wall.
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
