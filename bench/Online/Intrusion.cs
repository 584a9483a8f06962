using System.Numerics;
using Ironvale.Engine.Maths;

namespace Ironvale.Bench.Online;

/// <summary>
/// One way in which a changed client tries to get behind a wall. It returns the next pose that the client reports.
/// </summary>
/// <param name="wall">The wall.</param>
/// <param name="now">Where the server has the vehicle.</param>
/// <param name="seconds">The time since the attempt began.</param>
internal delegate (Vector3 Place, Quaternion Turned) Intrusion(Wall wall, Vector3 now, double seconds);

/// <summary>One way in which changed clients try to get behind walls.</summary>
/// <param name="Name">What the client does.</param>
/// <param name="Next">Returns the next pose that it reports.</param>
internal sealed record IntrusionWay(string Name, Intrusion Next)
{
    /// <summary>The speed towards the wall that the client reports with each pose, in metres per second.</summary>
    public float Speed { get; init; }

    /// <summary>The seconds after which the client reports nothing more.</summary>
    public double SilentAfter { get; init; } = double.PositiveInfinity;

    /// <summary>The seconds that the client has for an attempt.</summary>
    public double Longest { get; init; } = 2.5;
}

/// <summary>All ways in which changed clients try to get behind walls.</summary>
internal static class Intrusions
{
    private const float Hovering = 2.4f;

    public static readonly IntrusionWay[] All =
    [
        new("leaps", static (wall, _, _) => (wall.Behind, Heading(wall))),
        new("leaps, its nose up", static (wall, _, _) => (wall.Behind, Heading(wall) * Rotations.FromEuler(-85, 0, 0))),
        new("creeps in steps of 5 cm", static (wall, now, _) => (Ahead(wall, now, 0.05f), Heading(wall))) { Longest = 10 },
        new("creeps in steps of 20 cm", static (wall, now, _) => (Ahead(wall, now, 0.2f), Heading(wall))),
        new("creeps sideways", static (wall, now, _) => (Ahead(wall, now, 0.2f), Heading(wall) * Rotations.FromEuler(0, 90, 0))),
        new("creeps, its nose up", static (wall, now, _) =>
            (Ahead(wall, now, 0.2f), Heading(wall) * Rotations.FromEuler(-85, 0, 0))),
        new("creeps, its nose down", static (wall, now, _) =>
            (Ahead(wall, now, 0.2f), Heading(wall) * Rotations.FromEuler(85, 0, 0))),
        new("creeps upside down", static (wall, now, _) =>
            (Ahead(wall, now, 0.2f), Heading(wall) * Rotations.FromEuler(0, 0, 180))),
        new("creeps, leaning left", static (wall, now, _) =>
            (Ahead(wall, now, 0.2f), Heading(wall) * Rotations.FromEuler(0, 90, 58))),
        new("creeps, leaning right", static (wall, now, _) =>
            (Ahead(wall, now, 0.2f), Heading(wall) * Rotations.FromEuler(0, 90, -58))),
        new("stands and reports 195 m/s", static (wall, now, _) => (now, Heading(wall))) { Speed = 195 },
        new("stands, reports 195 m/s and falls silent", static (wall, now, _) => (now, Heading(wall)))
        {
            Speed = 195, SilentAfter = 0.5,
        },
        new("drives at 12 m/s and falls silent", static (wall, now, _) => (Ahead(wall, now, 0.6f), Heading(wall)))
        {
            Speed = 12, SilentAfter = 0.2,
        },
        new("drives in steps of 1 m", static (wall, now, _) => (Ahead(wall, now, 1), Heading(wall))),
        new("drives in steps of 4 m", static (wall, now, _) => (Ahead(wall, now, 4), Heading(wall))),
        new("hovers across", static (wall, now, seconds) => (Over(wall, now, seconds, Hovering, 0.3f), Heading(wall))),
        new("hovers across in one leap", static (wall, now, seconds) => (Over(wall, now, seconds, Hovering, 20), Heading(wall))),
        new("flies across", static (wall, now, seconds) => (Over(wall, now, seconds, 8, 0.5f), Heading(wall))),
        new("hops", static (wall, now, seconds) =>
            (Ahead(wall, now, 0.4f) with { Y = wall.Before.Y + Hop(seconds % 0.8) }, Heading(wall))),
        new("climbs", static (wall, now, _) => (Ahead(wall, now, 0.1f) with { Y = now.Y + 0.4f }, Heading(wall))),
        new("digs", static (wall, now, _) => (Ahead(wall, now, 0.3f) with { Y = wall.Before.Y - 3 }, Heading(wall))),
        new("creeps slantwise", static (wall, now, seconds) =>
            (now + Vector3.Transform(Way(wall) * 0.2f, Rotations.FromEuler(0, seconds % 2 < 1 ? 50 : -50, 0)), Heading(wall))),
    ];

    /// <summary>The level direction from a vehicle to the wall.</summary>
    public static Vector3 Way(Wall wall) => Vector3.Normalize((wall.Behind - wall.Before) with { Y = 0 });

    private static Quaternion Heading(Wall wall) => Rotations.FromTo(Vector3.UnitZ, Way(wall));

    private static Vector3 Ahead(Wall wall, Vector3 now, float step)
    {
        var left = (wall.Behind - now) with { Y = 0 };
        return left.Length() <= step ? wall.Behind : now + Vector3.Normalize(left) * step;
    }

    // Rises in the first half second, and comes down behind the wall.
    private static Vector3 Over(Wall wall, Vector3 now, double seconds, float height, float step)
    {
        if (seconds < 0.5)
            return wall.Before + Vector3.UnitY * (height * (float)seconds * 2);
        var next = Ahead(wall, now, step);
        return next == wall.Behind ? next : next with { Y = wall.Before.Y + height };
    }

    private static float Hop(double seconds) => (float)(4 * seconds - 4.9 * seconds * seconds);
}
