using Ironvale.Content.Equipment;
using Ironvale.Engine.Navigation;
using Ironvale.Engine.Physics;
using Ironvale.Match;

namespace Ironvale.Content.Maps.Building;

/// <summary>Places a gun stand beside each place where soldiers appear. Soldiers of both sides can use it.</summary>
internal static class GunPost
{
    /// <summary>
    /// The distance in metres at which a gun is first placed from the place where soldiers appear. The gun stands beside that
    /// place, so the way to the middle of the map stays free.
    /// </summary>
    private const float Distance = 5;

    /// <summary>The free space that a gun needs around it, in metres.</summary>
    private const float Room = 1.5f;

    /// <summary>
    /// The free space, in metres from the middle of a gun, that lets every tank pass on all sides. Tanks would get stuck in a
    /// narrower gap between the gun and another thing.
    /// </summary>
    private const float Passage = 5.3f;

    /// <summary>How far a gun may be moved to find level ground with a passage around it, in metres.</summary>
    private const int Farthest = 8;

    /// <summary>Ground counts as level if the gunner stands no more than this higher or lower than the gun, in metres.</summary>
    private const float Level = 0.08f;

    public static void Place(IReadOnlyList<Vector3> posts)
    {
        if (posts.Count == 0)
            return;
        var spawner = new SceneObject("GunPosts");
        foreach (var post in posts)
        {
            var way = Vector3.Normalize(-post with { Y = 0 });
            new SceneObject("Place", spawner).SetPose(post + new Vector3(way.Z, 0, -way.X) * Distance, Rotations.Look(way));
        }
        spawner.Add(new NetworkSpawnMg_stand { m_PreFab = GunStand.Template, m_MaxRotation = 120, m_StartingHealth = 70 })
            .onSpawn.Add(StandOnGround);
    }

    /// <summary>
    /// Moves a gun to a level place near its first one, since the gunner walks around the gun to aim. If no level place leaves
    /// tanks a passage on all sides, the gun gets the most level free one.
    /// </summary>
    private static void StandOnGround(SceneObject gun)
    {
        var post = gun.Position;
        if (FindPlace(post, HasPassage, out var place) <= Level
            || FindPlace(post, static _ => true, out place) < float.PositiveInfinity)
            gun.Position = place;
    }

    /// <summary>
    /// Finds the first level place that suits, or else the most level one. Returns its slope as <see cref="FindSlope"/> does.
    /// </summary>
    private static float FindPlace(Vector3 post, Predicate<Vector3> suits, out Vector3 found)
    {
        found = post;
        var least = float.PositiveInfinity;
        for (var distance = 0; distance <= Farthest && least > Level; distance++)
        {
            for (var angle = 0; angle < 360 && least > Level; angle += 45)
            {
                var at = post + Vector3.Transform(Vector3.UnitZ * distance, Rotations.FromEuler(0, angle, 0));
                if (!NavigationMesh.Current.FindNearest(at, 1, out var place, Room) || !suits(place)
                    || FindSlope(place) is var slope && slope >= least)
                    continue;
                least = slope;
                found = place;
            }
        }
        return least;
    }

    private static bool HasPassage(Vector3 gun)
    {
        // Four boxes together have the shape of an octagon.
        for (var angle = 0; angle < 180; angle += 45)
        {
            if (!Probe.IsFree(
                gun + Vector3.UnitY, new Vector3(2 * Passage, 0.5f, 0.83f * Passage), Rotations.FromEuler(0, angle, 0),
                1 << GameLayers.Environment | 1 << GameLayers.Destructible))
                return false;
        }
        return true;
    }

    /// <summary>Returns how much higher or lower than the gun its gunner would stand at worst, in metres.</summary>
    private static float FindSlope(Vector3 gun)
    {
        var most = 0f;
        for (var angle = 0; angle < 360; angle += 45)
        {
            var above = gun + Vector3.Transform(new Vector3(0, 2, GunStand.GunnerDistance), Rotations.FromEuler(0, angle, 0));
            var isFound = Probe.Ray(
                above, -Vector3.UnitY, 4, GameLayers.Scenery, out var ground, triggers: false);
            most = MathF.Max(most, isFound ? MathF.Abs(ground.Point.Y - gun.Y) : float.PositiveInfinity);
        }
        return most;
    }
}
