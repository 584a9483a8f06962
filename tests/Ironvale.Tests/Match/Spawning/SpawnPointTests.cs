/*
 * Checks how spawn points are handed out and how dangerous a place is judged to be. The
 * constructor builds a row of three points under one manager, and most tests ask that manager for
 * points and compare the indices it returns. A point that was given counts as taken, so the order
 * of the calls matters within a test. The peril test needs no manager: it places one enemy at a
 * time and compares the results.
 */
using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;
using Ironvale.Infantry;
using Ironvale.Match;

namespace Ironvale.Tests.Match;

public class SpawnPointTests : GameTest
{
    private readonly SpawnManager manager;

    public SpawnPointTests()
    {
        var parent = new SceneObject("SpawnPoints");
        // Point i lies at x = 20 * i, so the tests can tell a point's index from its place. The
        // manager is added last, when its points already exist.
        for (var i = 0; i < 3; i++)
        {
            var point = new SceneObject("SpawnPoint", parent) { Position = Vector3.UnitX * (i * 20) };
            point.Add(new BoxCollider { Size = new Vector3(6), IsTrigger = true });
            point.Add<SpawnPoint>();
        }
        manager = parent.Add<SpawnManager>();
    }

    [Fact]
    public void Each_spawn_point_is_given_once_and_again_when_its_last_tank_has_left()
    {
        // The order is random, so the indices are sorted before they are compared.
        Assert.Equal([0, 1, 2], Enumerable.Range(0, 3).Select(_ => (int)manager.GetRandomEmptySpawnPointIndex()).Order());
        Assert.Null(manager.GetRandomEmptySpawnPoint());

        // Both tanks stand in the box of point 1, which reaches from x = 17 to 23. When the first
        // has left, the second still holds the point, so the answer is -1.
        var first = AddTank(20);
        var second = AddTank(20);
        GameLoop.StepFor(0.1);
        first.Position = Vector3.UnitX * 100;
        GameLoop.StepFor(0.1);
        Assert.Equal(-1, manager.GetRandomEmptySpawnPointIndex());

        // The second tank hasn't moved; giving up its claim is enough to free the point.
        second.Require<Health>().ClearCurrentSpawnPoint();
        Assert.Equal(1, manager.GetRandomEmptySpawnPointIndex());
    }

    /// <summary>
    /// The enemies' positions are given in metres ahead of the spawn point and to its side. A wall hides all that is more than 5
    /// metres aside.
    /// </summary>
    [Fact]
    public void The_most_dangerous_enemy_is_one_who_sees_the_place_and_soldiers_are_dangerous_only_nearby()
    {
        var wall = new SceneObject("wall") { Layer = GameLayers.Environment, Position = new Vector3(5, 0, 0) };
        wall.Add(new BoxCollider { Size = new Vector3(1, 9, 200) });
        // Listed from the greatest peril to the least. The enemy 45 metres ahead is in plain sight
        // and so outweighs the one at (10, 3), which is much nearer but behind the wall.
        float[] perils =
        [
            Peril(10), Peril(45), Peril(3, aside: 10), Peril(15, isSoldier: true), Peril(20, aside: 10),
        ];
        Assert.Equal(perils.OrderDescending(), perils);
        Assert.True(perils[^1] > 0);
        // Each enemy is slightly too far for its kind: 51 against 45 in sight, 31 against 20
        // behind the wall, 26 against 15 for a soldier. A hidden soldier and a friend count for
        // nothing even when close.
        Assert.Equal(
            [0, 0, 0, 0, 0],
            [
                Peril(51), Peril(31, aside: 10), Peril(26, isSoldier: true), Peril(3, aside: 10, isSoldier: true),
                Peril(5, isEnemy: false),
            ]);

        static float Peril(float ahead, float aside = 0, bool isSoldier = false, bool isEnemy = true)
        {
            // The layer doesn't distinguish soldiers from other enemies, because gun stands have it too.
            var other = new SceneObject("other") { Layer = GameLayers.Military, Position = new Vector3(aside, 0, ahead) };
            other.Add<HealthCustom>();
            if (isSoldier)
                other.Add(new Soldier { Enabled = false });
            other.Add<dummyEntity>();
            GameLoop.Step();
            var peril = Ambush.PerilAt(Vector3.Zero, one => one == other && isEnemy);
            other.Destroy();
            return peril;
        }
    }

    [Fact]
    public void A_distant_spawn_point_is_found_if_there_is_one()
    {
        // Only point 2, at x = 40, is more than 30 from the origin. Once it is given, a nearer one
        // has to do.
        Assert.Equal(2, manager.GetRandomEmptySpawnPointIndexFar(Vector3.Zero, 30));
        Assert.InRange(manager.GetRandomEmptySpawnPointIndexFar(Vector3.Zero, 30), 0, 1);
        Assert.Equal(2, Enumerable.Range(0, 2).Count(i => manager.GetSpawnPointByIndex(i).IsEmptyZone));
    }

    [Fact]
    public void The_spawn_point_with_the_least_danger_is_given_first()
    {
        Assert.Equal([1, 2, 0], Enumerable.Range(0, 3).Select(_ => (int)manager.GetRandomEmptySpawnPointIndex(PerilAt)));

        // Gives 1 for point 0, 0 for point 1 and about 0.02 for point 2, hence the order 1, 2, 0.
        static float PerilAt(Vector3 place) => place.X is 20 ? 0 : 1 / (1 + place.X);
    }

    /// <summary>Adds a tank with a turret, which doesn't count as a second tank.</summary>
    private static SceneObject AddTank(float x)
    {
        // Stays inactive until all parts, the turret included, are in place.
        var tank = new SceneObject("tank", active: false) { Position = Vector3.UnitX * x };
        tank.Add<NetObject>();
        tank.Add<Health>();
        tank.Add<BoxCollider>();
        tank.Add(new Body { IsKinematic = true });
        new SceneObject("turret", tank) { LocalPosition = Vector3.UnitY }.Add<BoxCollider>();
        tank.Active = true;
        return tank;
    }
}
