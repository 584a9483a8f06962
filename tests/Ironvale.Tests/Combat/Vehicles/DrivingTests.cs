/*
 * Drives plain vehicles over test ground, rocks and walls, and checks where they end up and how
 * far they tilt. A test lays the ground with Land before it calls Place, writes the input fields
 * of the LandVehicle, and lets time pass only through GameLoop. Inputs stay set until they are
 * written again, so a tank keeps driving across many steps and asserts. The run over hills hands
 * its tanks to CarelessDriver, which must be called once before each step because it both steers
 * and measures.
 */
using Ironvale.Combat.Vehicles;
using Ironvale.Engine.Physics;

namespace Ironvale.Tests.Combat.Vehicles;

public class DrivingTests : DrivingWorld
{
    [Fact]
    public void A_tank_answers_at_once_and_stops_as_quickly()
    {
        Land();
        var tank = Place(new Vector3(0, 0.1f, 0));
        // The tank is placed slightly above the ground, so it gets a second to settle before the
        // start is measured.
        GameLoop.StepFor(1);
        var start = tank.Position;
        tank.m_MovementInputValue = 1;
        GameLoop.Step(Clock.PhysicsStep);
        // One physics step must already bring full speed. A tank that gathers speed slowly would
        // fall short of speed times step.
        Assert.Equal(tank.speed * Clock.PhysicsStep, tank.Position.Z - start.Z, 0.02f);
        GameLoop.StepFor(1);
        tank.m_MovementInputValue = 0;
        var stop = tank.Position;
        GameLoop.StepFor(0.5);
        Assert.Equal(0, Vector3.Distance(stop, tank.Position), 0.1f);
        // The start was taken before the single physics step, so the distance covers that step and
        // the full second, hence a divisor a little above 1.
        Assert.Equal(tank.speed, (stop.Z - start.Z) / 1.02f, 0.5f);
    }

    [Fact]
    public void A_rammed_tank_does_not_slide_far()
    {
        Land();
        var tank = Place(new Vector3(0, 0.1f, 0));
        GameLoop.StepFor(1);
        tank.Object.Require<Body>().Velocity = new Vector3(8, 0, 0);
        GameLoop.StepFor(2);
        // The lower bound proves that the push of 8 m/s moved the tank at all; the upper bound
        // proves that it was braked soon.
        Assert.InRange(tank.Position.X, 0.5f, 2.5f);
    }

    [Fact]
    public void No_vehicle_gets_stuck_or_stays_tipped_on_hills_with_rocks()
    {
        // The two waves add up to heights between -4.5 and 4.5 metres, with long hills and short
        // bumps on top.
        var land = Land(static (x, z) => 4 * MathF.Sin(x / 11) * MathF.Cos(z / 13) + MathF.Sin(x / 3.1f + z / 4.7f) * 0.5f);
        // Rocks and drivers draw from this one seeded source in turn. An extra draw anywhere
        // shifts all later ones and so gives another landscape and other drives.
        var random = new RandomSource(5);
        for (var i = 0; i < 150; i++)
        {
            var rock = new SceneObject("rock")
            {
                Layer = GameLayers.Environment,
                Position = land.On(random.Between(-75, 75), random.Between(-75, 75)),
            };
            rock.Rotation = Rotations.FromEuler(random.Between(-20, 20), random.Between(0, 90), 0);
            rock.Add(new BoxCollider
            {
                Size = new Vector3(random.Between(0.6f, 3), random.Between(0.5f, 3), random.Between(0.6f, 3)),
            });
        }
        // The tanks start one metre above the land, from x = -50 to 49 and in three rows at z = 0,
        // 12 and 24. ToList matters: a lazy sequence would place new tanks whenever it is
        // enumerated.
        var drivers = Enumerable.Range(0, 12)
            .Select(i => new CarelessDriver(Place(land.On(i * 9 - 50, i % 3 * 12) + Vector3.UnitY), random))
            .ToList();
        for (var i = 0; i < 60 * 60; i++)
        {
            drivers.ForEach(driver => driver.Drive());
            GameLoop.Step();
        }
        Assert.All(drivers, driver => Assert.True(driver.LongestHold < 5, $"One was held for {driver.LongestHold:0.0} seconds."));
        Assert.All(drivers, driver =>
            Assert.True(driver.LongestTip < 2.5, $"One lay tipped for {driver.LongestTip:0.0} seconds."));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(35)]
    public void A_tank_that_pushes_against_a_wall_or_into_a_corner_stays_on_the_ground(float corner)
    {
        Land();
        // With a corner of 0 both walls stand in the same place and form one flat wall. With 35
        // they cross in front of the tank.
        foreach (var heading in (float[])[corner, -corner])
        {
            var wall = new SceneObject("wall") { Layer = GameLayers.Environment };
            var turned = Rotations.FromEuler(0, heading, 0);
            // The box is 6 metres deep around z = 23, so its near face is 20 metres from the
            // origin. The turn is about the origin and keeps that distance; at 35 degrees the
            // faces meet at x = 0, z = 20 / cos 35°, about 24.4.
            wall.SetPose(Vector3.Transform(new Vector3(0, 3, 23), turned), turned);
            wall.Add(new BoxCollider { Size = new Vector3(60, 6, 6) });
        }
        var tank = Place(new Vector3(0, 0.1f, 5));
        tank.m_MovementInputValue = 1;
        GameLoop.StepFor(2);
        // The height is sampled every 0.1 seconds while the tank still pushes, so a short climb is
        // noticed too.
        for (var time = 0f; time < 3; time += 0.1f)
        {
            GameLoop.StepFor(0.1);
            Assert.InRange(tank.Position.Y, -0.1f, 0.15f);
        }
        var held = tank.Position;
        tank.m_MovementInputValue = -1;
        GameLoop.StepFor(0.5);
        // Half a second in reverse must bring the tank clear of the wall, so it was neither wedged
        // nor slowed by the contact.
        Assert.InRange(held.Z - tank.Position.Z, 4, 8);
    }

    /// <summary>
    /// The tank drives against two houses whose walls stand at the given angles, or against one long wall if both are equal.
    /// </summary>
    [Theory]
    [InlineData(15, -15, 12)]
    [InlineData(0, -35, 12)]
    [InlineData(30, 30, 17)]
    public void Walls_never_raise_a_tank_that_is_driven_on_against_them(float right, float left, float speed)
    {
        Land();
        var corner = new Vector3(0, 3, 25);
        // Each box reaches 3 metres to either side of a centre that is itself 3 metres to one
        // side, so one long face of each runs through the corner point. Turned by different angles
        // they form a funnel; at equal angles they join into one slab.
        foreach (var (heading, side) in (ReadOnlySpan<(float, int)>)[(-right, 1), (-left, -1)])
        {
            var wall = new SceneObject("wall") { Layer = GameLayers.Environment };
            var turned = Rotations.FromEuler(0, heading, 0);
            wall.SetPose(corner + Vector3.Transform(new Vector3(side * 3, 0, -20), turned), turned);
            wall.Add(new BoxCollider { Size = new Vector3(6, 6, 60) });
        }
        var tank = Place(new Vector3(right == left ? -12 : 0, 0.1f, right == left ? -20 : 0));
        tank.speed = speed;
        // In this mode the two inputs together give a direction on the ground, not throttle and
        // steering. The tank keeps striving along +Z however the walls turn it.
        tank.m_MoveRelative = true;
        tank.m_MovementInputValue = 1;
        for (var time = 0f; time < 4; time += 0.1f)
        {
            GameLoop.StepFor(0.1);
            // An up vector with Y above 0.97 allows a tilt of about 14 degrees.
            Assert.True(tank.Object.Up.Y > 0.97f && tank.Position.Y < 0.3f, $"At {tank.Position} up is {tank.Object.Up}.");
        }
    }

    [Theory]
    [InlineData(-65, 0)]
    [InlineData(0, 75)]
    public void A_tank_on_its_end_or_side_comes_down_on_its_tracks_before_it_drives(float pitch, float roll)
    {
        Land();
        var tank = Place(new Vector3(0, 1.5f, 0));
        tank.Rotation = Rotations.FromEuler(pitch, 0, roll);
        tank.m_MovementInputValue = 1;
        // Both starting poses are below the limit, with Up.Y at cos 65° = 0.42 and cos 75° = 0.26,
        // so the loop does run. It ends at a tilt of about 41 degrees, and until then the tank
        // must neither hop up nor drive off although the throttle is held.
        for (var time = 0f; tank.Object.Up.Y < 0.75f; time += 0.1f)
        {
            Assert.True(time < 1.5f && tank.Position is { Y: < 2, Z: < 5 }, $"At {tank.Position} up is {tank.Object.Up}.");
            GameLoop.StepFor(0.1);
        }
        GameLoop.StepFor(2);
        Assert.True(tank.Position is { Y: < 0.2f, Z: > 8 }, $"It got no farther than {tank.Position}.");
    }

    [Fact]
    public void A_tank_on_its_roof_is_soon_put_back_on_its_tracks()
    {
        Land();
        var tank = Place(new Vector3(0, 1.5f, 0));
        tank.Rotation = Rotations.FromEuler(0, 0, 180);
        tank.m_MovementInputValue = 1;
        GameLoop.StepFor(5);
        Assert.True(tank.Object.Up.Y > 0.95f, $"Up is {tank.Object.Up}.");
    }

    [Theory]
    [InlineData(1)]
    [InlineData(0.4f)]
    [InlineData(-1)]
    public void A_tank_does_not_hang_on_the_edge_of_a_rock_that_it_leaves(float throttle)
    {
        Land();
        var rock = new SceneObject("rock") { Layer = GameLayers.Environment, Position = new Vector3(0, 0, -10) };
        // The box is centred at height 0, so its top is at 2.5 metres and its edge at z = 0. The
        // tank starts on top, 4 metres before that edge.
        rock.Add(new BoxCollider { Size = new Vector3(20, 5, 20) });
        // For a negative throttle the tank faces backwards, so that it leaves over the same edge
        // in reverse.
        var tank = Place(new Vector3(0, 2.6f, -4), heading: throttle > 0 ? 0 : 180);
        GameLoop.StepFor(0.5);
        tank.m_MovementInputValue = throttle;
        // This is the time for the 4 metres to the edge at the chosen throttle, plus 1.5 seconds
        // to drop and roll clear. At 0.4 the first part is 2.5 times as long as at full throttle.
        GameLoop.StepFor(4 / (tank.speed * MathF.Abs(throttle)) + 1.5);
        Assert.True(tank.Position is { Y: < 0.5f, Z: > 3 }, $"It hangs at {tank.Position}.");
    }

    [Fact]
    public void A_tank_that_is_driven_wildly_in_a_corner_does_not_climb_out_over_the_walls()
    {
        Land();
        // The near faces stand at z = 20 and x = 20 and are 12 metres high. The tank heads for
        // their corner at 45 degrees.
        foreach (var heading in (float[])[0, 90])
        {
            var wall = new SceneObject("wall") { Layer = GameLayers.Environment };
            var turned = Rotations.FromEuler(0, heading, 0);
            wall.SetPose(Vector3.Transform(new Vector3(0, 6, 23), turned), turned);
            wall.Add(new BoxCollider { Size = new Vector3(60, 12, 6) });
        }
        var tank = Place(new Vector3(12, 0.1f, 10), heading: 45);
        GameLoop.StepFor(0.5);
        var highest = 0f;
        for (var frame = 0; frame < 900; frame++)
        {
            tank.m_MoveRelative = false;
            tank.m_MovementInputValue = 1;
            // The steering swings to and fro about once in 126 frames, so the nose keeps rubbing
            // along both walls.
            tank.m_TurnInputValue = 0.3f * MathF.Sin(frame * 0.05f);
            GameLoop.Step();
            highest = MathF.Max(highest, tank.Position.Y);
        }
        // A tank that leans against the walls with its nose up stays below this height.
        Assert.InRange(highest, 0, 4);
    }

    /// <summary>
    /// Steers in random directions. Far from the middle of the land it steers back there, unless the tank is stuck.
    /// </summary>
    private sealed class CarelessDriver(LandVehicle tank, RandomSource random)
    {
        /// <summary>
        /// Follows the tank only when it is more than a metre away. A tank that rocks to and fro on
        /// one spot therefore counts as held.
        /// </summary>
        private Vector3 last = tank.Position;
        private double movedAt;
        private double uprightAt;
        private double decideAt;

        public double LongestHold { get; private set; }

        public double LongestTip { get; private set; }

        public void Drive()
        {
            if (Vector3.Distance(last, tank.Position) > 1)
            {
                last = tank.Position;
                movedAt = Clock.GameTime;
            }
            // Up to a tilt of about 72 degrees the tank counts as upright, so steep hills do not
            // count as tipping.
            if (tank.Object.Up.Y > 0.3f)
                uprightAt = Clock.GameTime;
            // Both times are updated before the early return below, since they must be measured on
            // each call and not just when a new direction is chosen.
            LongestHold = Math.Max(LongestHold, Clock.GameTime - movedAt);
            LongestTip = Math.Max(LongestTip, Clock.GameTime - uprightAt);
            if (Clock.GameTime < decideAt)
                return;
            decideAt = Clock.GameTime + random.Between(0.5f, 2);
            // A tank that has not gained a metre for a second gets a random direction even far
            // out. Steering for the middle might press it against the same rock again and again.
            var isFar = tank.Position.Length() > 70 && Clock.GameTime - movedAt < 1;
            // Without its height the direction is scaled to length 1, so the driver never rests by
            // choice and standing still means being stuck.
            var way = Vector3.Normalize((isFar ? -tank.Position : random.InSphere()) with { Y = 0 });
            tank.m_MoveRelative = true;
            tank.m_MovementInputValue = way.Z;
            tank.m_TurnInputValue = way.X;
        }
    }
}
