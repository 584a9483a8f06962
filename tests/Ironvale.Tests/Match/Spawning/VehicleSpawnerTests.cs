/*
 * Checks vehicles that a map's spawner creates on a host: they are driven by the game, stay out of
 * the list of the match's tanks and carry the mark of their mission. One test follows a single
 * pooled vehicle through two spawners, because a mark or an enemy from its first use could survive
 * into the second. The constructor collects the events of destroyed targets in a list.
 */
using Ironvale.Combat.Damage;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Catalogue;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Pooling;
using Ironvale.Match;
using Ironvale.Match.Objectives;

namespace Ironvale.Tests.Match;

public class VehicleSpawnerTests : GameTest
{
    private readonly List<object?> deaths = [];

    public VehicleSpawnerTests()
    {
        var services = new SceneObject("services");
        services.Add<TimeEventManager>();
        GameCatalogue.Place(services);
        new SceneObject("pool").Add<Pool>();
        new SceneObject("session").Add(new NetSession { IsOpenToOthers = false }).StartHost();
        TimeEventManager.addListener(GameConsts.k_EVENT_DESTROY_NPC, deaths.Add);
    }

    [Fact]
    public void Vehicles_that_a_map_places_drive_themselves_and_have_only_the_marks_of_their_own_mission()
    {
        var boss = Place(one =>
        {
            one.m_AddTargetNPC = false;
            one.m_AddTargetBos = true;
            one.m_VehicleID = "unknown";
        });
        boss.Spawn();
        // An unknown vehicle ID spawns nothing.
        Assert.Empty(NetServer.Objects);

        boss.m_VehicleID = "armorcar";
        boss.Spawn();
        var tank = Assert.Single(NetServer.Objects).Object;
        Assert.Equal(
            (GameLayers.Vehicles, true, false), (tank.Layer, tank.Get<TargetBos>().IsAlive(), tank.Get<TargetNpc>().IsAlive()));
        Assert.True(tank.Require<PlayerIdentity>().tankManager!.m_IsBot);
        Assert.Empty(GameManager.s_Tanks);

        var mind = tank.Require<BehaviourTree>();
        // Any object will do as an enemy here; it only has to be forgotten when the vehicle is
        // used again.
        mind.Set("Enemy", boss.Object);
        tank.Require<Health>().TakeDamage(float.MaxValue, null, Weapon.none);
        GameLoop.StepFor(0.1);
        Assert.Equal([tank.Get<TargetBos>()], deaths);

        boss.unSpawn();
        Place(one => one.m_VehicleID = "armorcar").Spawn();
        // The same object comes back from the pool. This spawner keeps the default marks, so the
        // boss mark must be gone and the other one present.
        Assert.Same(tank, NetServer.Objects[^1].Object);
        Assert.Equal((false, true), (tank.Get<TargetBos>().IsAlive(), tank.Get<TargetNpc>().IsAlive()));
        Assert.Null(mind.Get<SceneObject>("Enemy"));
        Assert.Empty(Complaints);
    }

    private static NetworkSpawnVehicle Place(Action<NetworkSpawnVehicle> setUp)
    {
        // The settings are passed along with the addition, so that they apply before Spawn is
        // called.
        var spawner = new SceneObject("spawner").Add(setUp);
        _ = new SceneObject("point", spawner.Object);
        return spawner;
    }
}
