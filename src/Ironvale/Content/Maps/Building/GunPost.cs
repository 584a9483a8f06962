using Ironvale.Content.Equipment;
using Ironvale.Engine.Navigation;
using Ironvale.Match;

namespace Ironvale.Content.Maps.Building;

/// <summary>Places a gun stand beside each place where soldiers appear. The first soldiers who come to a gun use it.</summary>
internal static class GunPost
{
    /// <summary>
    /// The distance in metres from the soldiers' place. The gun stands at its side, so the way to the middle of the map stays
    /// free.
    /// </summary>
    private const float Distance = 5;

    /// <summary>The free space that a gun needs around it, in metres.</summary>
    private const float Room = 1.5f;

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

    private static void StandOnGround(SceneObject gun)
    {
        if (NavigationMesh.Current.FindNearest(gun.Position, 8, out var place, Room))
            gun.Position = place;
    }
}
