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

    private readonly List<Vector3> walls = [];

    // Those of the walls that are steep, as seen from above.
    private readonly List<Vector3> fences = [];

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
    /// Who pushes against something steep with the nose up doesn't climb it: a drive rises only as far as it gets ahead, and
    /// nowhere in a corner.
    /// </summary>
    private Vector3 KeepDown(Vector3 drive)
    {
        fences.Clear();
        foreach (var normal in walls)
        {
            if (MathF.Abs(normal.Y) < Steep)
                fences.Add(Vector3.Normalize(normal with { Y = 0 }));
        }
        var ahead = drive with { Y = 0 };
        if (IsFree(ahead))
            return drive;
        foreach (var fence in fences)
        {
            var along = ahead - fence * MathF.Min(Vector3.Dot(ahead, fence), 0);
            if (IsFree(along))
                return along with { Y = drive.Y * Vector3.Dot(along, ahead) / ahead.LengthSquared() };
        }
        return IsBetween() ? ahead : Vector3.Zero;
    }

    /// <summary>Whether two of the fences face each other: who doesn't push on there never slips out again.</summary>
    private bool IsBetween()
    {
        for (var i = 0; i < fences.Count; i++)
        {
            for (var j = 0; j < i; j++)
            {
                if (Vector3.Dot(fences[i], fences[j]) < Opposite)
                    return true;
            }
        }
        return false;
    }

    private bool IsFree(Vector3 way)
    {
        foreach (var fence in fences)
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
        for (var round = 0; round < 4; round++)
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
