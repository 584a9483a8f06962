using System.Numerics;
using Ironvale.Engine.Maths;
using Ironvale.Engine.Navigation;
using Ironvale.Engine.Physics;
using Ironvale.Foundation;
using Ironvale.Net;

namespace Ironvale.Bench.Online;

/// <summary>A wall with a place before it and one behind it, or inside it if nothing behind it is free.</summary>
internal sealed record Wall(string Name, Vector3 Before, Vector3 Behind, float WayAround)
{
    private const int Layers = GameLayers.Scenery | 1 << GameLayers.IgnoreRaycast;

    // Metres from the wall to the middle of a vehicle in front of it, and from the wall to the farthest place behind it.
    private const float Distance = 3.2f;
    private const float Farthest = 12;

    // The ball that has to fit into a place, and its height above the ground.
    private const float Room = 1;
    private const float Height = 2.2f;

    // The ball that a vehicle in front of a wall takes up, and its height above the ground.
    private const float Hull = 2;
    private const float HullHeight = 2.6f;

    private static readonly List<Collider> Near = [];

    /// <summary>Finds a number of walls all over the map. They are the same in each run.</summary>
    public static List<Wall> FindAll(int count)
    {
        var random = new Random(1);
        var ground = PlayArea.Instance!.Ground;
        var found = new List<Wall>();
        while (found.Count < count)
        {
            var point = new Vector3(
                ground.X + ground.Width * random.NextSingle(), 10, ground.Y + ground.Height * random.NextSingle());
            var way = Vector3.Transform(Vector3.UnitZ, Rotations.FromEuler(0, random.Next(360), 0));
            if (NavigationMesh.Current.FindNearest(point, 20, out var start, radius: 2) && Find(start, way) is { } wall)
                found.Add(wall);
        }
        return found;
    }

    /// <summary>Whether a place is inside something solid.</summary>
    public static bool IsInside(Vector3 place, float radius, float height)
    {
        Probe.Overlap(place + Vector3.UnitY * height, radius, Layers, Near, triggers: false);
        return Near.Exists(static solid => solid.Body is null);
    }

    private static Wall? Find(Vector3 start, Vector3 way)
    {
        if (!Probe.Ray(start + Vector3.UnitY, way, 20, Layers, out var hit, triggers: false) || hit.Distance < Distance
            || hit.Collider.Body is not null || MathF.Abs(hit.Normal.Y) > 0.5f)
            return null;
        var before = Floor(start + way * (hit.Distance - Distance));
        if (before is null || IsInside(before.Value, Hull, HullHeight))
            return null;
        var name = hit.Collider.Object.Name;
        for (var far = 1f; far < Farthest; far += 0.5f)
        {
            // The first ray may start inside a cliff and find the ground below it. The second one finds the top of the cliff.
            if (Floor(start + way * (hit.Distance + far)) is { } ground && Floor(ground) is { } behind
                && MathF.Abs(behind.Y - start.Y) < 2 && !IsInside(behind, Room, Height) && PlayArea.Inside(behind) == behind)
                return new Wall(name, before.Value, behind, LengthAround(before.Value, behind));
        }
        return new Wall(name, before.Value, start + way * (hit.Distance + 1.5f), float.PositiveInfinity);
    }

    private static Vector3? Floor(Vector3 place) =>
        Probe.Ray(place + Vector3.UnitY * 2, -Vector3.UnitY, 6, GameLayers.Scenery, out var floor, triggers: false)
            ? floor.Point
            : null;

    private static float LengthAround(Vector3 from, Vector3 to)
    {
        var path = new NavigationPath();
        return NavigationMesh.Current.FindPath(from, to, path) == PathStatus.Complete && Vector3.Distance(path.Corners[^1], to) < 1
            ? path.Length
            : float.PositiveInfinity;
    }
}
