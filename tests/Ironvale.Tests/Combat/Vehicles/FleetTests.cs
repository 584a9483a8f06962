/*
 * Puts catalogue vehicles through driving, climbing, aiming, changing their model and breaking a
 * wall. The constructor builds the ground on the server that the base class has started, and each
 * test then places its vehicles and steps the loop before it looks at them. Drive does the
 * steering for the tests and fails as soon as a tank tips over, while FitsItsLooks compares
 * collider and visible model.
 */
using Ironvale.Combat.Damage;
using Ironvale.Combat.Rendering;
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Maps.Building;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Tests.Combat.Vehicles;

/// <summary>Abilities that every vehicle of the catalogue must have, on a field with a slope of 36 degrees.</summary>
public class FleetTests : FleetTest
{
    private const float Slope = 36;
    private const float Plateau = 8;

    public FleetTests()
    {
        var steepness = MathF.Tan(Slope * Rotations.ToRadians);
        // The ground is flat up to z = 30, then rises by tan 36° = 0.73 per metre and is cut off
        // at the plateau. It gets there at z = 30 + 8 / 0.73, about 41, which is where the climb
        // has to end.
        var field = new HeightField(240, 240, 2, (_, z) => Math.Clamp((z - 30) * steepness, 0, Plateau));
        var (vertices, indices) = field.ToTriangles();
        new SceneObject("ground") { Layer = GameLayers.Ground }.Add(new MeshCollider { Vertices = vertices, Indices = indices });
    }

    [Theory]
    [MemberData(nameof(Vehicles))]
    public void Each_vehicle_drives_climbs_aims_hits_and_is_as_large_as_it_looks(string id)
    {
        // The Stork is made for distant enemies.
        var range = id == "stork" ? 45 : 20;
        var tank = Place(id, new Vector3(0, 0.1f, 0));
        GameLoop.StepFor(0.5);
        FitsItsLooks(tank.render!);

        // The tank drives to the right, then up the slope, as a player steers.
        Drive(tank, new Vector3(1, 0, 0), 180 / tank.turnSpeed + 2);
        // The drive lasted as long as a half turn plus 2 seconds. Of the 2 × speed metres possible
        // in those seconds, a quarter may be lost.
        Assert.True(tank.Position.X > tank.speed * 1.5f, $"It came {tank.Position.X:0.0} metres far.");
        // After a half turn at worst, there is time for 50 metres, enough for the 41 to the top
        // with some loss on the slope.
        Drive(tank, new Vector3(0, 0, 1), 180 / tank.turnSpeed + 50 / tank.speed);
        Assert.True(tank.Position is { Y: > Plateau - 0.5f, Z: > 41 }, $"It got no farther than {tank.Position}.");

        // The target stands 60 degrees off the +Z direction in which the tank has just driven, so
        // the gun has to turn. At 20 metres that is 17.3 to the side and 10 ahead, still on the
        // plateau.
        var target = Place(
            "armorcar", tank.Position + Vector3.Transform(new Vector3(0, 0.1f, range), Rotations.FromEuler(0, 60, 0)));
        GameLoop.StepFor(0.5);
        var health = target.Object.Require<Health>();
        var aim = tank.Object.Require<AutoFire>();
        for (var time = 0f; time < 8 && health.currentHealth == health.startingHealth; time += 0.1f)
        {
            // The order to fire is given again only once the last one has ended, so that a running
            // aim is not restarted.
            if (!aim.seekTarget)
                aim.Fire(target.Object);
            GameLoop.StepFor(0.1);
        }
        Assert.True(health.currentHealth < health.startingHealth, "It hit nothing.");
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_vehicle_with_missiles_leaves_none_behind_when_its_player_chooses_one_with_a_gun()
    {
        var tank = Place("porcupine", new Vector3(0, 0.1f, 0));
        GameLoop.StepFor(0.5);
        var gun = tank.Object.Require<Shooting>();
        // Makes sure that there were missiles to leave behind; otherwise the empty list below
        // would prove nothing.
        Assert.NotEmpty(gun.MountedShells);
        tank.vehicleID = "armorcar";
        GameLoop.StepFor(0.5);
        Assert.Empty(Scenes.FindAll<Trajectory>());
        gun.ImediateFire();
        Assert.Single(Scenes.FindAll<Trajectory>());
    }

    [Fact]
    public void A_vehicle_stands_on_the_ground_in_the_model_of_one_that_changed_while_it_was_destroyed()
    {
        var destroyed = Place("hornet", new Vector3(0, 0.1f, 0));
        var living = Place("boar", new Vector3(20, 0.1f, 0));
        // Remembers the instance, to show below that the living tank took over this very model and
        // not another of its kind.
        var model = destroyed.render;
        destroyed.Disable();
        // The id changes while the vehicle is disabled, so its hornet model is free by the time
        // the living tank asks for one.
        destroyed.vehicleID = "rhino";
        destroyed.Enable();
        living.vehicleID = "hornet";
        GameLoop.StepFor(2);
        Assert.Same(model, living.render);
        Assert.All([destroyed, living], static tank => Assert.InRange(tank.Position.Y, -0.05f, 0.1f));
    }

    /// <summary>The tank first rolls against the wall and rests there.</summary>
    [Fact]
    public void A_tank_breaks_a_low_wall_by_driving_against_it_but_not_by_standing_there()
    {
        var wall = Cover.StoneWall.Place(new Vector3(0, 0, 8));
        NetServer.Spawn(wall);
        var tank = Place("armorcar", new Vector3(0, 0.1f, 0));
        GameLoop.StepFor(0.5);
        float before;
        // Drives in bursts of 0.1 seconds until one gains no more than a centimetre, so the tank
        // touches the wall without a long push.
        do
        {
            before = tank.Position.Z;
            Drive(tank, Vector3.UnitZ, 0.1f);
        }
        while (tank.Position.Z > before + 0.01f);
        // Drive has released the inputs, so for these seconds the tank only rests against the
        // wall.
        GameLoop.StepFor(3);
        Assert.False(wall.Require<HealthCustom>().IsDeath());
        Drive(tank, Vector3.UnitZ, 3);
        Assert.True(wall.Require<HealthCustom>().IsDeath());
        // The wall stood at z = 8. Beyond 10 the tank has passed through the gap, so the broken
        // wall no longer blocks it.
        Assert.True(tank.Position.Z > 10, $"It got no farther than {tank.Position}.");
    }

    [Fact]
    public void Every_vehicle_and_item_of_the_catalogue_has_a_model() =>
        Assert.Empty(
            Enumerable.Range(0, TankLibrary.GetNumberOfDefinitions()).Select(TankLibrary.GetTankDataForIndex)
                .Where(static vehicle => !vehicle.enabled).Select(static vehicle => vehicle.id));

    /// <summary>
    /// Checks that the body's collider is about as large as the visible hull with its tracks or wheels. Barrels, aerials and
    /// other small parts may stick out.
    /// </summary>
    private static void FitsItsLooks(LandVehicleRender look)
    {
        // The inverse takes out where the vehicle stands and how it is turned. Bounds along the
        // world's axes would grow with a turned hull.
        Matrix4x4.Invert(look.Object.WorldMatrix, out var toModel);
        var seen = Bounds.Empty;
        foreach (var part in look.Object.GetAllInTree<MeshRenderer>())
        {
            if (part.Name is "Hull" or "RightTrack" or "LeftTrack" or "RightWheels" or "LeftWheels" or "FrontRightWheel"
                or "FrontLeftWheel")
                seen = seen.Including(part.Mesh!.Bounds.Transformed(part.Object.WorldMatrix * toModel));
        }
        var body = look.Object.Find("Body")!.Require<BoxCollider>();
        // Only the sizes are compared, so the centre has no effect on the result.
        var solid = Bounds.Around(body.Centre, body.Size);
        // For a hull that looks 2 metres wide, the collider may be 1.7 to 2.2 metres wide.
        Assert.InRange(solid.Size.X / seen.Size.X, 0.85f, 1.1f);
        Assert.InRange(solid.Size.Z / seen.Size.Z, 0.8f, 1.1f);
        Assert.InRange(solid.Size.Y / seen.Size.Y, 0.6f, 1.05f);
    }

    /// <summary>
    /// The way is a direction in the world, since m_MoveRelative makes the two inputs its Z and X
    /// parts. The tank first has to turn there, so callers add time for that. A tilt of 60 degrees
    /// or more fails the test.
    /// </summary>
    private static void Drive(LandVehicle tank, Vector3 way, float seconds)
    {
        tank.m_MoveRelative = true;
        tank.m_MovementInputValue = way.Z;
        tank.m_TurnInputValue = way.X;
        for (var time = 0f; time < seconds; time += 0.1f)
        {
            GameLoop.StepFor(0.1);
            Assert.True(tank.Object.Up.Y > 0.5f, $"It tipped over at {tank.Position}.");
        }
        // Releases the inputs, which would otherwise keep the tank driving while the caller lets
        // time pass.
        tank.m_MovementInputValue = tank.m_TurnInputValue = 0;
    }
}
