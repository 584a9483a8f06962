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

    /// <summary>How far a gun may be moved to find level ground, in metres.</summary>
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
    /// Moves a gun to the most level free place near its first one, since the gunner walks around the gun to aim.
    /// </summary>
    private static void StandOnGround(SceneObject gun)
    {
        var post = gun.Position;
        var least = float.PositiveInfinity;
        for (var distance = 0; distance <= Farthest && least > Level; distance++)
        {
            for (var angle = 0; angle < 360 && least > Level; angle += 45)
            {
                var at = post + Vector3.Transform(Vector3.UnitZ * distance, Rotations.FromEuler(0, angle, 0));
                if (!NavigationMesh.Current.FindNearest(at, 1, out var place, Room) || FindSlope(place) is var slope && slope >= least)
                    continue;
                least = slope;
                gun.Position = place;
            }
        }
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
