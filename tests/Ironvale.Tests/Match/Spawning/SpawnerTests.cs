/*
 * Runs spawners on a host that is closed to others, with one pool from which the barrels come.
 * Place builds a spawner with numbered points, and the tests compare what it creates with the
 * server's list of objects and with the pool's record of what is taken. The last test covers the
 * spawner that holds a single object and follows its own enabled state.
 */
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Pooling;
using Ironvale.Match;
using Ironvale.Net;

namespace Ironvale.Tests.Match;

/// <summary>Tests spawners, which create networked objects at their place or at those of their child objects.</summary>
public class SpawnerTests : GameTest
{
    private static readonly Template Barrel = new("barrel", o => o.Add<NetObject>());

    private readonly Pool pool;

    public SpawnerTests()
    {
        pool = new SceneObject("pool").Add<Pool>();
        new SceneObject("session").Add(new NetSession { IsOpenToOthers = false }).StartHost();
    }

    /// <summary>
    /// A limit of 0 means no limit and fills the points in order. With 2, two of the five are used;
    /// 9 is more than there are, so all five are.
    /// </summary>
    [Theory]
    [InlineData(0, 5, true)]
    [InlineData(2, 2, false)]
    [InlineData(9, 5, false)]
    public void A_spawner_places_things_at_some_or_all_points(int most, int placed, bool inOrder)
    {
        var spawner = Place<NetworkSpawnPrefabInChield>(5);
        spawner.m_MaxSpawn = most;
        var raised = new List<SceneObject>();
        spawner.onSpawn.Add(raised.Add);
        // Goes through the game's own list, which shows that the spawner has entered itself there.
        GameManager.s_NetworkSpawnInChield.Single().Spawn();

        var points = raised.Select(one => one.Position.X).ToList();
        Assert.Equal(placed, points.Distinct().Count());
        // The spawner itself is at x = 0, so a thing that was put there instead of at a point
        // would be noticed.
        Assert.All(points, x => Assert.InRange(x, 1, 5));
        Assert.True(!inOrder || points.SequenceEqual([1, 2, 3, 4, 5]));
        Assert.Equal(raised, NetServer.Objects.Select(one => one.Object));
    }

    [Fact]
    public void A_spawner_takes_back_only_things_that_are_still_in_use()
    {
        var spawner = Place<NetworkSpawnPrefabInChield>(3);
        spawner.Spawn();
        var placed = NetServer.Objects.Select(one => one.Object).ToList();
        // One barrel goes back early and one is destroyed, which leaves only the third for
        // unSpawn. The next Spawn must still fill all three points.
        Util.RemoveNetworkInstance(placed[0]);
        placed[1].Destroy();
        spawner.unSpawn();
        Assert.Empty(NetServer.Objects);
        Assert.False(pool.IsTaken(placed[2]));
        Assert.Empty(Complaints);

        spawner.Spawn();
        Assert.Equal(3, NetServer.Objects.Count);
    }

    [Fact]
    public void A_spawned_thing_exists_as_long_as_its_place_is_enabled()
    {
        var place = new SceneObject("place") { Position = Vector3.UnitX }.Add(new SpawnPrefabAtPoint
        {
            m_PreFab = Barrel,
            m_Parent = true,
            m_SetLayerPrefb = 1 << GameLayers.Ground | 1 << GameLayers.Players,
        });
        var barrel = place.m_gameObject!;
        Assert.Equal((Vector3.UnitX, GameLayers.Ground, place.Object), (barrel.Position, barrel.Layer, barrel.Parent));
        // Disabling returns the barrel to the pool and clears the reference; enabling takes the
        // same barrel out again.
        place.Enabled = false;
        Assert.Equal((false, null), (pool.IsTaken(barrel), place.m_gameObject));
        place.Enabled = true;
        Assert.Same(barrel, place.m_gameObject);

        // Without the pool, the object outlasts the disabling, and enabling must not create a
        // second one.
        var copy = new SceneObject("copy").Add(new SpawnPrefabAtPoint { m_PreFab = Barrel, m_UsingPool = false });
        var stays = copy.m_gameObject;
        copy.Enabled = false;
        copy.Enabled = true;
        Assert.True(stays.IsAlive() && stays == copy.m_gameObject);
    }

    private static T Place<T>(int points) where T : NetworkSpawnPrefabAtPoint, new()
    {
        var spawner = new SceneObject("spawner").Add(new T { m_PreFab = Barrel });
        // The points come after the spawner, so it can't rely on having found them when it was
        // added.
        for (var i = 1; i <= points; i++)
            new SceneObject($"point {i}", spawner.Object) { Position = new Vector3(i, 0, 0) };
        return spawner;
    }
}
