/*
 * Checks with small templates built here how TurretLeader serves an owner and how LandBombVehicle
 * sets off its Explosion. Both carry the same tiny behaviour tree, Watch, whose variables the
 * vehicles write and whose events they answer. The static constructor prepares that tree once, and
 * each test gets a pool of its own before it takes or spawns anything.
 */
using Ironvale.Combat.Ai;
using Ironvale.Combat.Damage;
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Models;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;
using Ironvale.Engine.Pooling;
using Ironvale.Net;

namespace Ironvale.Tests.Combat.Vehicles;

/// <summary>Turrets that fight for an owner, and cars with bombs.</summary>
public class OwnerTests : DrivingWorld
{
    private static readonly TreeAsset Watch;

    /// <summary>
    /// The lambda reads Watch when it runs, and Watch is filled only in the static constructor,
    /// after this initializer. The template must therefore not be built earlier.
    /// </summary>
    private static readonly Template Stand = new("test stand", static stand =>
    {
        stand.Add<NetObject>();
        stand.Add<HealthCustom>();
        stand.Add(new BehaviourTree { Asset = Watch });
        stand.Add(new Turret { m_PrefabRender = Badger.Model, m_TimeToSelfDestroy = 5 });
    });

    /// <summary>
    /// The assembly with the task types is included first, because the tree that is read next names
    /// CanSeeEnemy.
    /// </summary>
    static OwnerTests()
    {
        TreeTypes.Include(typeof(CanSeeEnemy).Assembly);
        Watch = TreeAsset.Read("watch", """
            { "variables": { "Leader": "object", "Owner": "object", "State": "int", "ViewDistance": "float" },
              "run": { "Repeat": [{ "CanSeeEnemy": {} }] } }
            """);
    }

    private readonly Pool pool;

    public OwnerTests() => pool = new SceneObject(Util.k_Pool).Add<Pool>();

    [Fact]
    public void A_turret_fights_soldiers_for_its_owner_until_its_time_is_over()
    {
        var owner = Place(Vector3.Zero).Object;
        var turret = pool.Take(Stand, new Vector3(9, 0, 0)).Require<Turret>();
        NetServer.Spawn(turret.Object);
        // Reads the mask from the running task, and not from the turret, to see what the tree
        // really searches for.
        int Enemies() => turret.behaviorTree!.FindTask<CanSeeEnemy>()!.objectLayerMask;
        var plain = Enemies();
        turret.SetLeader(owner);
        // Setting the same leader twice must have the same effect as setting it once.
        turret.SetLeader(owner);
        Assert.Equal(plain | 1 << GameLayers.Military, Enemies());
        Assert.Equal(owner, turret.behaviorTree!.Get<SceneObject>("Leader"));

        // A turret whose model was changed several times still dies only once.
        turret.prefabRender = null;
        turret.prefabRender = Badger.Model;
        // The turret lives for 5 s: at 4.9 s it has not died, and at 5.1 s it has died exactly
        // once.
        GameLoop.StepFor(4.9);
        Assert.Equal(0, turret.Deaths);
        GameLoop.StepFor(0.2);
        Assert.Equal(1, turret.Deaths);

        Util.RemoveNetworkInstance(turret.Object, pDestroy: false);
        Assert.Null(turret.owner);
        // Soldiers were added to the mask for the owner only, so they must be gone from it before
        // the instance serves somebody else.
        Assert.Equal(plain, Enemies());
    }

    [Fact]
    public void A_bomb_car_goes_off_some_time_after_its_tree_says_so()
    {
        // The car stays inactive until all its components are there, so that none of them starts
        // without the others.
        var car = new SceneObject("bomb car", active: false);
        car.Add<Body>();
        car.Add<NetObject>();
        car.Add(new BehaviourTree { Asset = Watch });
        Arsenal.Place();
        var bomb = car.Add(new Explosion { weaponType = Weapon.TankShell });
        var vehicle = car.Add(new LandBombVehicle { m_PrefabRender = Badger.Model });
        car.Active = true;
        NetServer.Spawn(car);
        vehicle.RangeView = 12;
        Assert.Equal(12, vehicle.behaviorTree!.Get<float>("ViewDistance"));
        GameLoop.StepFor(0.2);
        Assert.Equal(TreeStatus.Running, vehicle.behaviorTree.Status);

        vehicle.behaviorTree.Raise("DelayExplosion", 0.5f);
        // The event carries a delay of 0.5 s: after 0.4 s the bomb is only waiting, after 0.6 s it
        // has gone off and the tree no longer runs.
        GameLoop.StepFor(0.4);
        Assert.True(bomb is { inDelayExplosion: true, exploded: false });
        GameLoop.StepFor(0.2);
        Assert.True(bomb.exploded);
        Assert.NotEqual(TreeStatus.Running, vehicle.behaviorTree.Status);
    }

    /// <summary>
    /// Counts deaths on top of the normal handling, as a second death would leave no other trace
    /// for the test.
    /// </summary>
    private sealed class Turret : TurretLeader
    {
        public int Deaths { get; private set; }

        protected override void OnDeath(uint pNetIDByEnemy, Weapon pWeaponType)
        {
            base.OnDeath(pNetIDByEnemy, pWeaponType);
            Deaths++;
        }
    }
}
