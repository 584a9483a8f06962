/*
 * Each test parks a land vehicle on flat ground, writes the input fields a driver would set, steps
 * the game loop and compares the result with a value worked out from the definitions. The
 * constructor has to run first, because it sets up the catalogue, the pool, the camera and the
 * ground on which Park relies. Park then picks a definition by its id alone. Time passes only in
 * the GameLoop calls, so the seconds stepped, multiplied by the speeds in the definition, give the
 * expected distances and angles.
 */
using Ironvale.Combat.Damage;
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Aircraft;
using Ironvale.Content.Equipment;
using Ironvale.Content.Mines;
using Ironvale.Content.Models;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Physics;
using Ironvale.Engine.Pooling;
using Ironvale.Net;
using Ironvale.Profile.Catalogue;
using Ironvale.Tests.Combat.Items;

namespace Ironvale.Tests.Combat.Vehicles;

/// <summary>The values of a vehicle, how it turns and aims, where it places equipment, and its state after death.</summary>
public class VehicleTests : DrivingWorld
{
    /// <summary>
    /// The round numbers keep expected results easy to work out: at a turnSpeed of 90, half a
    /// second of turning gives 45 degrees. A change here alters the numbers expected in many of the
    /// tests.
    /// </summary>
    private static readonly TankTypeDefinition Tracked = new()
    {
        id = "tracked",
        displayPrefab = Badger.Model,
        speed = 10,
        turnSpeed = 90,
        turretSpeed = 100,
        armor = 20,
        health = 80,
        mass = 1000,
        treadmills = true,
        primaryWeapon = new()
        {
            weapon = Weapon.TankShell,
            firesPerSecond = 2,
            minLaunchForce = 10,
            maxLaunchForce = 20,
            chargeTime = 1,
            countAmmo = -1,
        },
    };

    /// <summary>
    /// Only the id and the treadmills differ, so a different result in a test with both kinds comes
    /// from the tracks alone.
    /// </summary>
    private static readonly TankTypeDefinition Wheeled = Tracked with { id = "wheeled", treadmills = false };

    public VehicleTests()
    {
        // Park hands over an id and not a definition, so both definitions must be in the catalogue
        // before a vehicle is parked.
        new SceneObject("catalogue").Add(new TankLibrary { tankDefinitions = new(Tracked, Wheeled) });
        new SceneObject(Util.k_Pool).Add<Pool>();
        // The camera's heading of 30 degrees is the 30 in the angles that the turret test expects.
        new SceneObject("camera") { Rotation = Rotations.FromEuler(40, 30, 0) }.Add<Camera>();
        Land();
    }

    /// <summary>
    /// ConfigTank leaves the base values as the catalogue has them and stores the difference as a
    /// share of the base. A speed of 12 against 10 gives 0.2, armour of 30 against 20 gives 0.5,
    /// and a launch force of 25 against 20 gives 0.25.
    /// </summary>
    [Fact]
    public void Upgrades_count_as_shares_of_the_catalogues_values()
    {
        var tank = Park(Tracked);
        var gun = tank.Object.Require<Shooting>();
        tank.ConfigTank(Tracked with
        {
            speed = 12,
            armor = 30,
            primaryWeapon = Tracked.primaryWeapon with { firesPerSecond = 3, maxLaunchForce = 25 },
        });
        Assert.Equal((10, 20, 2, 20), (tank.speed, tank.m_health!.armor, gun.firesPerSecond, gun.maxLaunchForce));
        Assert.Equal(0.2f, tank.addOnSpeed, 1e-5f);
        Assert.Equal(0.5f, tank.m_health.addOnArmor, 1e-5f);
        Assert.Equal(0.5f, gun.addFiresPerSecond, 1e-5f);
        Assert.Equal(0.25f, gun.addMaxLaunchForce, 1e-5f);

        // An upgrade of the speed makes a vehicle drive faster, but not turn faster.
        tank.m_MovementInputValue = 1;
        tank.m_TurnInputValue = 1;
        var start = tank.Rotation;
        GameLoop.StepFor(0.5);
        // The base speed of 10 plus its share of 0.2 makes 12.
        Assert.Equal(12, tank.currentSpeed.Length(), 0.3f);
        // Half a second at 90 degrees a second is 45. With the speed's share added it would be 54,
        // well outside the tolerance.
        Assert.Equal(45, Rotations.Angle(start, tank.Rotation), 3f);

        // An id that the catalogue doesn't have leaves the vehicle with the values it had.
        tank.vehicleID = "unheard of";
        Assert.Equal(10, tank.speed);
    }

    /// <summary>
    /// The same steering input lasts half a second in each row. A tracked vehicle without throttle
    /// stays at 0 degrees, while a wheeled one turns the full 45 even then.
    /// </summary>
    [Theory]
    [InlineData(true, 0, 0)]
    [InlineData(true, 1, 45)]
    [InlineData(false, 0, 45)]
    public void Tracks_turn_a_vehicle_only_while_it_drives(bool tracked, float throttle, float turned)
    {
        var tank = Park(tracked ? Tracked : Wheeled);
        var start = tank.Rotation;
        tank.m_MovementInputValue = throttle;
        tank.m_TurnInputValue = 1;
        GameLoop.StepFor(0.5);
        Assert.Equal(turned, Rotations.Angle(start, tank.Rotation), 3f);
    }

    [Fact]
    public void The_turret_points_where_the_stick_does_on_the_screen_and_returns_to_the_front()
    {
        var tank = Park(Tracked, heading: 70);
        var turret = tank.render!.m_Turrent!;
        // The stick points right, which is 90 degrees from the camera's heading of 30, so the
        // target is 120 degrees in the world, whatever the hull's heading of 70.
        tank.m_TurretHInputValue = 1;
        tank.m_TurretVInputValue = 0;
        GameLoop.StepFor(0.2);
        // The turret turns from 70 degrees to 120, a hundred degrees a second.
        Assert.Equal(90, Yaw(turret), 2.5f);
        // The 30 degrees that remain take 0.3 seconds, so the rest of this second shows that the
        // turret stops at its target.
        GameLoop.StepFor(1);
        Assert.Equal(30 + 90, Yaw(turret), 0.5f);

        // A centred stick gives no direction, and the turret keeps the one it has.
        tank.m_TurretHInputValue = 0;
        GameLoop.StepFor(0.3);
        Assert.Equal(30 + 90, Yaw(turret), 0.5f);
        // The way back to the front is 50 degrees, or half a second. The flag clears itself once
        // the turret is there.
        tank.m_TurnToZero = true;
        GameLoop.StepFor(1);
        Assert.Equal(0, Rotations.Angle(Quaternion.Identity, turret.LocalRotation), 0.1f);
        Assert.False(tank.m_TurnToZero);

        // The turret doesn't turn on a vehicle that lies nearly on its side.
        tank.Object.Require<Body>().IsKinematic = true;
        // Forces don't move a kinematic body, so the vehicle keeps this roll of 75 degrees while
        // the stick is pushed.
        tank.Rotation = Rotations.FromEuler(0, 0, 75);
        tank.m_TurretHInputValue = 1;
        GameLoop.StepFor(0.3);
        Assert.Equal(0, Rotations.Angle(Quaternion.Identity, turret.LocalRotation), 0.1f);
    }

    /// <summary>
    /// The 25 steps count as half a second, in which both kinds turn 45 of the 90 degrees to the
    /// aim. Tracks do it on the spot, but wheels roll at a speed of 6 and end about 3 metres away.
    /// </summary>
    [Theory]
    [InlineData(true, 0)]
    [InlineData(false, 6)]
    public void A_vehicle_without_a_turret_aims_with_its_hull_and_wheels_must_roll_for_it(bool tracked, float speed)
    {
        var tank = Park(tracked ? Tracked : Wheeled);
        tank.enableMoveTurrent = false;
        var place = tank.Position;
        var aim = Rotations.FromEuler(0, 90, 0);
        for (var i = 0; i < 25; i++)
        {
            // RotateForFire is called again before each physics step, since one call doesn't carry
            // the turn through to the aim.
            tank.RotateForFire(aim);
            GameLoop.Step(Clock.PhysicsStep);
        }
        Assert.Equal(45, Yaw(tank.Object), 3f);
        Assert.Equal(speed * 0.5f, Vector3.Distance(place, tank.Position), 0.4f);
    }

    /// <summary>
    /// The sheet's figure comes from the launch force alone and the gun's from its own aiming code.
    /// They must agree within 0.3 metres in both directions, so a change to one calculation needs
    /// the same change in the other.
    /// </summary>
    [Fact]
    public void The_data_sheet_of_a_vehicle_promises_no_more_range_than_its_gun_has()
    {
        var tank = Park(Tracked);
        tank.Object.Require<Shooting>().TargetInRange(new Vector3(0, 0, 20), out var reach);
        Assert.Equal(reach, tank.render!.CalcMaxDist(Tracked.primaryWeapon.maxLaunchForce), 0.3f);
    }

    [Fact]
    public void A_vehicle_drops_things_on_the_ground_behind_it()
    {
        var tank = Park(Tracked, heading: 90);
        Assert.True(LandVehicle.ReturnLaunchPosition(tank, out var at, out _));
        // At a heading of 90 degrees the vehicle faces along X, so the place behind it has a
        // smaller X.
        var back = tank.bounds.Size.Z / 2 + 1.6f;
        Assert.Equal(0, Vector3.Distance(new Vector3(tank.Position.X - back, 0, tank.Position.Z), at), 0.05f);
        // Now the ground is five metres below the vehicle.
        tank.Position = new Vector3(0, 5, 0);
        Assert.False(LandVehicle.ReturnLaunchPosition(tank, out _, out _));
    }

    /// <summary>
    /// The place found on empty ground is the measure for all later steps. After each change to the
    /// scene a short step runs before the next search, so that the search meets the obstacles where
    /// they now are.
    /// </summary>
    [Fact]
    public void Equipment_lands_beside_an_obstacle_or_nowhere_when_there_is_no_room()
    {
        var tank = Park(Tracked);
        Assert.True(LandVehicle.ReturnLaunchPosition(tank, out var usual, out _, GunStand.Template));
        var prop = new SceneObject("prop") { Layer = GameLayers.Environment, Position = usual };
        prop.Add(new BoxCollider { Size = new(1, 2, 1) });
        GameLoop.StepFor(0.1);
        Assert.True(LandVehicle.ReturnLaunchPosition(tank, out var beside, out _, GunStand.Template));
        // The smallest distance is half the size of the obstacle plus half that of the gun stand.
        Assert.InRange(Vector3.Distance(usual, beside), 1.25f, 3.5f);
        // Drones take off, so nothing may be above them, such as a bridge.
        prop.Position = usual + Vector3.UnitY * 4.5f;
        GameLoop.StepFor(0.1);
        // The prop is 2 metres high, so it now fills the space from 3.5 to 5.5 metres above the
        // usual place.
        Assert.True(LandVehicle.ReturnLaunchPosition(tank, out var below, out _, Drones.Fast));
        Assert.NotEqual(usual, below);
        prop.Position = usual;
        // A gun stand would press a mine below it into the ground, so it lands beside the mine. Another mine can be laid in the
        // same place.
        prop.Active = false;
        var mine = MineTemplates.MineMagnetic.Place(usual);
        GameLoop.StepFor(0.1);
        Assert.True(LandVehicle.ReturnLaunchPosition(tank, out var besideMine, out _, GunStand.Template));
        Assert.InRange(Vector3.Distance(usual, besideMine), 0.5f, 3.5f);
        Assert.True(LandVehicle.ReturnLaunchPosition(tank, out var onMine, out _, MineTemplates.TankMine));
        Assert.Equal(0, Vector3.Distance(usual, onMine), 0.01f);
        mine.Destroy();
        prop.Active = true;

        // The walls stand 3 metres from the vehicle's centre on all four sides. Each is 8 metres
        // wide, so they overlap at the corners and leave no gap.
        for (var side = 0; side < 4; side++)
        {
            var wall = new SceneObject("wall") { Layer = GameLayers.Environment, Position = tank.Position };
            wall.Rotation = Rotations.FromEuler(0, side * 90, 0);
            wall.Add(new BoxCollider { Centre = new(0, 1, 3), Size = new(8, 3, 0.4f) });
        }
        GameLoop.StepFor(0.1);
        Assert.False(LandVehicle.ReturnLaunchPosition(tank, out _, out _, GunStand.Template));
    }

    [Fact]
    public void Equipment_stays_within_the_fence_around_the_map()
    {
        var tank = Park(Tracked);
        Assert.True(LandVehicle.ReturnLaunchPosition(tank, out var usual, out _));
        // The fence stands between the vehicle and the usual place, half a metre nearer to the
        // vehicle. Its layer differs from that of the other obstacles, so the search has to heed
        // this layer too.
        var fence = new SceneObject("fence") { Layer = GameLayers.IgnoreRaycast, Position = usual + Vector3.UnitZ * 0.5f };
        fence.Add(new BoxCollider { Size = new(20, 8, 0.2f) });
        GameLoop.StepFor(0.1);
        Assert.True(LandVehicle.ReturnLaunchPosition(tank, out var inside, out _));
        // The vehicle faces along Z, so a greater Z than the fence's is on the vehicle's side.
        Assert.True(inside.Z > fence.Position.Z, $"{inside}");
    }

    [Fact]
    public void A_new_life_begins_at_rest_with_the_turret_ahead_in_the_same_colours()
    {
        var tank = Park(Tracked);
        var turret = tank.render!.m_Turrent!;
        var hull = tank.Object.GetInTree<MeshRenderer>()!;
        hull.Paint = new Color(1, 0, 0);
        turret.LocalRotation = Rotations.FromEuler(0, 80, 0);
        tank.m_MovementInputValue = 1;
        // The throttle is still pressed here, so standing still afterwards shows that SetDefaults
        // drops the old input as well as the old pose.
        tank.SetDefaults();
        GameLoop.StepFor(0.2);
        Assert.Equal((new Color(1, 0, 0), Quaternion.Identity), (hull.Paint, turret.LocalRotation));
        Assert.Equal(0, tank.currentSpeed.Length(), 0.1f);
    }

    [Fact]
    public void Equipment_of_a_destroyed_vehicle_has_no_owner_and_the_vehicle_does_not_come_back()
    {
        var tank = Park(Tracked);
        var sentry = Sentry.Template.Place();
        sentry.Require<Sentry>().SetLeader(tank.Object);
        tank.m_health!.StartSelfDestory(0);
        GameLoop.Step();
        // The vehicle may be either destroyed or just inactive, as both count as gone.
        Assert.False(tank.Object.IsAlive() && tank.Object.Active);
        Assert.Null(sentry.Require<Sentry>().owner);
    }

    /// <summary>
    /// A box along the world's axes around a vehicle turned by 45 degrees would measure about 4.9
    /// metres both ways, so these sizes show that the bounds follow the hull.
    /// </summary>
    [Fact]
    public void The_size_of_a_vehicle_does_not_depend_on_its_heading()
    {
        var tank = Park(Tracked, heading: 45);
        Assert.Equal((2.9f, 4.1f), (MathF.Round(tank.bounds.Size.X, 1), MathF.Round(tank.bounds.Size.Z, 1)));
    }

    /// <summary>
    /// This is the heading in the world. For a turret it includes the hull's heading, so tests of
    /// the turret against its hull use LocalRotation instead.
    /// </summary>
    private static float Yaw(SceneObject what) => Rotations.ToEuler(what.Rotation).Y;

    /// <summary>
    /// The health and gun components are added before the id is set, so they are there to receive
    /// the definition's values. The 0.3 seconds let the vehicle settle from its start just above
    /// the ground.
    /// </summary>
    private static LandVehicle Park(TankTypeDefinition definition, float heading = 0)
    {
        var tank = Place(new Vector3(0, 0.1f, 0), heading, static vehicle =>
        {
            vehicle.Object.Add<HealthCustom>();
            vehicle.Object.Add<Shooting>();
            vehicle.Object.Add<AutoFire>();
        });
        tank.vehicleID = definition.id;
        GameLoop.StepFor(0.3);
        return tank;
    }
}
