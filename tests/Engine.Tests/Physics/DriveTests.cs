/*
 * Tests how bodies move when they are driven by MoveTo and TurnTo, mostly a tank of 1500 kg among
 * walls, posts, kerbs and rough ground. In most tests an action passed to Steps runs before each
 * physics step and sets a target a little ahead of the present pose, so a tank that is held does
 * not pile up a growing distance to make good. Tank builds the vehicle that nearly all scenes
 * share, and LongestStep drives it for the tests that look for jumps. A step lasts 0.02 s, so 0.2
 * m a step is 10 m/s, and many of the bounds follow from that and from the size of the hull.
 */
using Ironvale.Engine.Physics;

namespace Ironvale.Engine.Tests.Physics;

public class DriveTests : PhysicsTest
{
    [Theory]
    [InlineData(10, 0)]
    [InlineData(25, 30)]
    public void A_driven_tank_goes_exactly_as_far_and_turns_exactly_as_much_as_it_is_told(float speed, float turn)
    {
        Floor();
        var tank = Tank(Vector3.Zero);
        Steps(20);
        var way = 0f;
        Steps(50, () =>
        {
            tank.MoveTo(tank.Position + tank.Object.Forward * (speed * Clock.PhysicsStep));
            tank.TurnTo(tank.Rotation * Rotations.FromEuler(0, turn * Clock.PhysicsStep, 0));
            way += speed * Clock.PhysicsStep;
        });
        // A turning tank drives along an arc, so the sum of its steps equals the distance from the
        // start only without a turn. At 10 m/s, 50 steps make 10 m.
        if (turn == 0)
            AssertNear(new Vector3(0, 0, way), tank.Position, 0.05f);
        // The 50 steps last one second, so the turn in degrees per second is also the whole angle.
        Assert.Equal(0, Rotations.Angle(tank.Rotation, Rotations.FromEuler(0, turn, 0)), 0.2f);
        var stopped = tank.Position;
        // No target is set any more, and the tank must stand still at once instead of rolling on.
        Steps(25);
        AssertNear(stopped, tank.Position, 0.05f);
    }

    [Theory]
    [InlineData(8, 2.0f, 0)]
    [InlineData(20, 2.0f, 0)]
    [InlineData(25, 4.0f, 0)]
    [InlineData(15, 3.0f, 2)]
    public void A_fast_tank_never_sticks_on_the_edges_of_ground_triangles(float speed, float cell, float hills)
    {
        Ground.Make(240, cell, (x, z) => hills * MathF.Sin(x / 15) * MathF.Cos(z / 19));
        // The headings run along the rows of the grid (0 and 90), across its cells (45) and at
        // slanting angles, so that the hull meets the triangle edges in different ways.
        foreach (var heading in new[] { 0, 17, 45, 63, 90 })
        {
            var tank = Tank(new Vector3(0, 2.2f, 0));
            tank.Rotation = Rotations.FromEuler(0, heading, 0);
            Steps(60);
            var slowest = float.PositiveInfinity;
            var last = tank.Position;
            var highest = 0f;
            for (var i = 0; i < 200; i++)
            {
                Steps(1, () => tank.MoveTo(tank.Position + tank.Object.Forward * (speed * Clock.PhysicsStep)));
                // The speed is taken from each single step, because a short snag on one edge would
                // vanish in an average over the 200 steps.
                slowest = MathF.Min(slowest, Vector3.Distance(last, tank.Position) / Clock.PhysicsStep);
                highest = MathF.Max(highest, MathF.Abs(Rotations.Angle(tank.Object.Up, Up)));
                last = tank.Position;
            }
            Assert.True(slowest > speed * 0.9f, $"At heading {heading} it was once as slow as {slowest} m/s.");
            // Flat ground allows 5 degrees of tilt, and hills of 2 m allow 5 + 2 * 8 = 21.
            Assert.True(highest < 5 + hills * 8, $"At heading {heading} it tilted by {highest} degrees.");
            tank.Object.Destroy();
        }
    }

    [Theory]
    [InlineData(0.2f, true)]
    [InlineData(0.4f, true)]
    [InlineData(0.7f, false)]
    public void A_tank_with_ramps_drives_over_steps_up_to_their_height(float height, bool passes)
    {
        Floor();
        // The step begins at z = 8 and its top lies at height - 0.01.
        Block("step", new Vector3(0, height / 2 - 0.01f, 18), new Vector3(20, height, 20));
        // The kerb is half as high as the step, as its centre lies at y = 0. It is absent when the
        // tank is to be stopped, so that the step alone does it.
        Block("kerb", new Vector3(0, 0, 4), new Vector3(20, height, 0.5f)).Active = passes;
        var tank = Tank(Vector3.Zero);
        tank.Object.Require<BoxCollider>().Ramps = 0.5f;
        Steps(150, () => tank.MoveTo(tank.Position + tank.Object.Forward * (8 * Clock.PhysicsStep)));
        // Unhindered, the tank would come to z = 24. A step that stops its front at z = 8 holds
        // its centre near 6, so 12 tells the two outcomes clearly apart.
        Assert.Equal(passes, tank.Position.Z > 12);
        Assert.True(tank.Object.Up.Y > 0.9f, $"It leans: {tank.Object.Up}.");
    }

    [Theory]
    [InlineData(0.8f)]
    [InlineData(1.1f)]
    public void A_tank_with_cut_corners_slides_past_a_post_that_it_grazes(float aside)
    {
        Floor();
        // The inner side of the post is at x = 0.65 or 0.95. With corners cut by 0.7 m, the flat
        // front of the tank ends at 1.2 - 0.7 = 0.5, so the post meets the slanted corner, which
        // can lead the tank aside.
        Block("post", new Vector3(aside, 1, 8), new Vector3(0.3f, 2, 0.3f));
        var tank = Tank(Vector3.Zero);
        tank.Object.Require<BoxCollider>().Corners = 0.7f;
        Steps(150, () => tank.MoveTo(tank.Position + tank.Object.Forward * (8 * Clock.PhysicsStep)));
        Assert.True(tank.Position.Z > 12, $"It hangs at {tank.Position}.");
    }

    [Theory]
    [InlineData(0.06f, 20)]
    [InlineData(0.06f, 45)]
    [InlineData(0.4f, 0)]
    [InlineData(0.4f, 20)]
    [InlineData(0.4f, 45)]
    public void A_tank_climbs_a_kerb_from_any_direction(float height, float angle)
    {
        Floor();
        Block("kerb", new Vector3(0, height / 2, 14), new Vector3(40, height, 20));
        var tank = Tank(Vector3.Zero);
        tank.Rotation = Rotations.FromEuler(0, angle, 0);
        var hull = tank.Object.Require<BoxCollider>();
        hull.Corners = 0.6f;
        // The ramps reach 0.45 m, just above the higher kerb of 0.4 m.
        hull.Ramps = 0.45f;
        Steps(100, () => tank.MoveTo(tank.Position + tank.Object.Forward * (8 * Clock.PhysicsStep)));
        // The kerb begins at z = 4. At 45 degrees the 16 m of driving bring the tank only about
        // 11.3 m along z, so the bound of 8 has to hold for the slanting approach too.
        Assert.True(tank.Position.Z > 8, $"It hangs at {tank.Position}.");
        Assert.True(tank.Object.Up.Y > 0.95f, $"It leans: {tank.Object.Up}.");
    }

    /// <summary>The tank is 2.4 metres wide, and its corners are cut by 0.6 metres.</summary>
    [Theory]
    [InlineData(0.8f, 0, true)]
    [InlineData(0.8f, 20, true)]
    [InlineData(0.8f, -20, true)]
    [InlineData(1.2f, 0, false)]
    public void A_tank_slides_past_the_end_of_a_wall_that_is_in_the_way_of_a_third_of_its_front(
        float hit, float angle, bool passes)
    {
        Floor();
        var turned = Rotations.FromEuler(0, angle, 0);
        // The end of the wall is given in the tank's own frame and then turned with it, so that it
        // covers the same part of the front at each angle. A hit of 0.8 puts it at x = 0.4, inside
        // the flat front that ends at 0.6; a hit of 1.2 puts it right before the middle.
        var end = Vector3.Transform(new Vector3(1.2f - hit, 1, 6), turned);
        // The centre is offset by half the thickness and half the length, so that the near corner
        // of the railing lies at the computed end. The railing itself is not turned.
        Block("railing", end + new Vector3(0.15f, 0, 10), new Vector3(0.3f, 2, 20));
        var tank = Tank(Vector3.Zero);
        tank.Rotation = turned;
        tank.Object.Require<BoxCollider>().Corners = 0.6f;
        Steps(150, () => tank.MoveTo(tank.Position + tank.Object.Forward * (8 * Clock.PhysicsStep)));
        Assert.Equal(passes, tank.Position.Z > 12);
        // The tank has to go by on the free side, where x is less than at the end of the wall. A
        // tank that is meant to be stopped is not asked.
        Assert.True(!passes || tank.Position.X < end.X, $"It passed on the wrong side, at {tank.Position}.");
    }

    [Theory]
    [InlineData(60)]
    [InlineData(-60)]
    public void A_tank_that_is_caught_lengthwise_between_two_posts_slips_out_sideways_when_it_turns(float wheel)
    {
        Floor();
        // The posts leave 0.01 m before and behind the hull: their faces are at z = 2.01 and
        // -2.01, and the hull reaches from -2 to 2. It can hardly turn without touching them.
        Block("post", new Vector3(0.7f, 1, 2.16f), new Vector3(0.3f, 2, 0.3f));
        Block("post", new Vector3(-0.2f, 1, -2.16f), new Vector3(0.3f, 2, 0.3f));
        var tank = Tank(Vector3.Zero);
        // At 4 m/s a normal step is 0.08 m. The upper bound leaves some room for being pushed
        // aside but not for a leap, and the lower one shows that the tank moved at all.
        Assert.InRange(LongestStep(tank, 4, _ => wheel), 0.01f, 0.13f);
        Assert.True(tank.Position.Length() > 2, $"It hangs at {tank.Position}.");
    }

    [Theory]
    [InlineData(true, 0)]
    [InlineData(true, 40)]
    [InlineData(false, 0)]
    [InlineData(false, 40)]
    public void A_tank_is_not_pressed_through_a_wall_by_driving_or_by_a_velocity_set_in_every_step(bool drives, float angle)
    {
        Floor(600);
        Block("wall", new Vector3(0, 2, 8), new Vector3(600, 4, 0.4f));
        // The hull keeps facing the wall while the direction of travel may slant by 40 degrees, so
        // the tank also slides along the wall. At 20 m/s this makes almost 130 m sideways, hence
        // the wide floor and wall.
        var direction = Vector3.Transform(Vector3.UnitZ, Rotations.FromEuler(0, angle, 0));
        foreach (var speed in new[] { 3f, 10f, 20f })
        {
            var tank = Tank(new Vector3(-15, 0, 0));
            Steps(500, () =>
            {
                if (drives)
                    tank.MoveTo(tank.Position + direction * (speed * Clock.PhysicsStep));
                else
                    tank.Velocity = direction * speed;
            });
            // The wall begins at z = 7.8, so a tank that meets it head-on stops near 5.8. Beyond 8
            // its centre would be in or behind the wall, and below 4 it would not have reached it.
            Assert.True(tank.Position.Z < 8, $"At {speed} m/s it came to {tank.Position}.");
            Assert.True(tank.Position.Z > 4, $"At {speed} m/s it stopped at {tank.Position}.");
            tank.Object.Destroy();
        }
    }

    /// <summary>
    /// A tank may slide along a rock. If it jerked, it would lose contact with the rock and take a step at almost full speed
    /// before it hits the rock again.
    /// </summary>
    [Fact]
    public void Tanks_that_push_against_rocks_do_not_jerk()
    {
        const float fullStep = 8 * Clock.PhysicsStep;
        Ground.Make(400, 4, (x, z) => MathF.Sin(x / 9) * MathF.Cos(z / 11));
        var random = new RandomSource(5);
        var tanks = new List<(Body Body, float Wheel, List<Vector3> Way)>();
        for (var i = 0; i < 60; i++)
        {
            // The tanks stand in rows of eight, 40 m apart, so that they do not disturb each
            // other. For example, tank 9 is in column 1 of row 1, at (-120, -120).
            var place = new Vector3(i % 8 * 40 - 160, 0, i / 8 * 40 - 160);
            for (var rock = 0; rock < 6; rock++)
            {
                // The rocks lie 5 to 9 m ahead and up to 5 m to either side, so some tanks are
                // caught by them while others find a way through.
                var at = place + new Vector3(random.Between(-5, 5), 0.5f, random.Between(5, 9));
                Block("rock", at, new Vector3(random.Between(0.5f, 3), 4, random.Between(0.5f, 3))).Rotation =
                    Rotations.FromEuler(random.Between(-15, 15), random.Between(0, 90), random.Between(-15, 15));
            }
            var tank = Tank(place + Up * 1.5f);
            tank.Object.Require<BoxCollider>().Corners = 0.4f;
            tank.Rotation = Rotations.FromEuler(0, random.Between(-20, 20), 0);
            tanks.Add((tank, random.Between(-15, 15), []));
        }
        Steps(250, () =>
        {
            foreach (var (tank, wheel, way) in tanks)
            {
                way.Add(tank.Position);
                tank.MoveTo(tank.Position + tank.Object.Forward * fullStep);
                tank.TurnTo(tank.Rotation * Rotations.FromEuler(0, wheel * Clock.PhysicsStep, 0));
            }
        });
        // A free tank would cover almost 8 m between these two entries. Less than 0.1 m means that
        // something holds it, even if it still slides a little.
        var held = tanks.FindAll(static tank => Vector3.Distance(tank.Way[^50], tank.Way[^1]) < 0.1f);
        // Without this check the loop below would pass with nothing to examine if all tanks got
        // away.
        Assert.True(held.Count > 10, $"Only {held.Count} push against something.");
        // If a tank was at no time more than 0.5 m from its last place, FindLastIndex gives -1 and
        // the check starts at step 10, so there is still an earlier entry to compare with. A step
        // may be at most 0.12 m of the full 0.16 m.
        foreach (var (_, _, way) in held)
        {
            // The steps are checked from shortly after the tank came near its final place.
            for (var i = way.FindLastIndex(at => Vector3.Distance(at, way[^1]) > 0.5f) + 11; i < way.Count; i++)
                Assert.InRange(Vector3.Distance(way[i - 1], way[i]), 0, fullStep * 0.75f);
        }
    }

    [Fact]
    public void A_tank_that_a_wall_held_starts_slowly_and_is_soon_at_full_speed()
    {
        Floor();
        var wall = Block("wall", new Vector3(0, 1, 6), new Vector3(10, 2, 1));
        var tank = Tank(Vector3.Zero);
        Steps(100, Drive);
        var start = tank.Position;
        wall.Active = false;
        Steps(1, Drive);
        // The target is 0.2 m ahead, but the first step after the wall has gone may cover only a
        // tenth of that. A tank that took the full step at once would leap forward whenever it
        // lost touch with an obstacle.
        Assert.InRange(Vector3.Distance(start, tank.Position), 0.005f, 0.02f);
        Steps(10, Drive);
        Assert.Equal(10, tank.TotalVelocity.Z, 0.1f);

        void Drive() => tank.MoveTo(tank.Position + Vector3.UnitZ * 0.2f);
    }

    [Fact]
    public void A_turning_tank_slides_out_of_a_wall_without_a_jump()
    {
        Floor();
        // The wall begins at x = 0.8 and the hull reaches to 1.2, so they overlap by 0.4 m from
        // the start. The turn then asks for more room still, as the corners of the hull are about
        // 2.3 m from its middle.
        Block("wall", new Vector3(1.8f, 1, 0), new Vector3(2, 2, 20));
        var tank = Tank(Vector3.Zero);
        // The lower bound makes sure that the tank was pushed out, the upper one that this took
        // several steps.
        Assert.InRange(LongestStep(tank, speed: 0, _ => 25), 0.05f, 0.15f);
        Assert.InRange(tank.Position.X, -2.5f, -0.4f);
    }

    /// <summary>
    /// Between two walls that are almost parallel, the nearest place with room for a small turn can be metres away. The tank must
    /// not jump there.
    /// </summary>
    [Theory]
    [InlineData(2)]
    [InlineData(5)]
    [InlineData(10)]
    public void A_tank_that_is_steered_to_and_fro_in_a_narrowing_gap_never_jumps(float angle)
    {
        Floor();
        foreach (var side in (int[])[-1, 1])
        {
            // Halfway along, the inner sides are 3 m apart for a hull 2.4 m wide. The opposite
            // turns of the two walls make the gap narrower towards one end.
            Block("wall", new Vector3(side * 2.5f, 1, 10), new Vector3(2, 2, 30)).Rotation =
                Rotations.FromEuler(0, -side * angle, 0);
        }
        var tank = Tank(new Vector3(0, 0, -4));
        // The wheel swings between 120 degrees per second to either side, once in about 90 steps.
        // A full step is 0.16 m, so 0.3 leaves room for sliding but not for a jump to a distant
        // free place.
        Assert.InRange(LongestStep(tank, speed: 8, static step => 120 * MathF.Sin(step * 0.07f)), 0.05f, 0.3f);
        // The way out must not lead over the walls or down into the floor.
        Assert.InRange(tank.Position.Y, -0.1f, 0.3f);
    }

    /// <summary>The tank can neither drive on nor turn, and slips back to where it can.</summary>
    [Theory]
    [InlineData(1, 40)]
    [InlineData(2, -90)]
    [InlineData(3, 90)]
    public void A_tank_that_is_caught_in_a_narrowing_gap_does_not_tremble(float angle, float wheel)
    {
        Floor();
        foreach (var side in (int[])[-1, 1])
        {
            Block("wall", new Vector3(side * 2.3f, 1, 10), new Vector3(2, 2, 30)).Rotation =
                Rotations.FromEuler(0, -side * angle, 0);
        }
        var tank = Tank(new Vector3(0, 0, -4));
        var way = new List<Vector3>();
        Steps(200, () =>
        {
            way.Add(tank.Position);
            // The push goes along the gap and not along the tank's own forward direction, so it
            // keeps pressing inward however the tank has turned.
            tank.MoveTo(tank.Position + Vector3.UnitZ * (8 * Clock.PhysicsStep));
            tank.TurnTo(tank.Rotation * Rotations.FromEuler(0, wheel * Clock.PhysicsStep, 0));
        });
        // Two successive steps with opposite signs along z make a negative product, which counts
        // as one reversal. Steps of 0.01 and -0.01 m give -0.0001 and count, while 0.0005 and
        // -0.0005 fall under the threshold. The range starts at 2 because three places are needed.
        var reversals = Enumerable.Range(2, way.Count - 2)
            .Count(i => (way[i] - way[i - 1]).Z * (way[i - 1] - way[i - 2]).Z < -1e-6f);
        Assert.InRange(reversals, 0, 6);
    }

    [Theory]
    [InlineData(45, true)]
    [InlineData(70, true)]
    [InlineData(45, false)]
    [InlineData(70, false)]
    public void A_tank_stands_on_the_ground_below_it_and_not_on_the_slope_that_it_touches(float steepness, bool hasFloor)
    {
        if (hasFloor)
            Floor();
        // This is the normal of the slope, which leans back towards the tank. Its Y is the cosine
        // of the steepness, about 0.71 for 45 degrees and 0.34 for 70.
        var away = Vector3.Transform(Up, Rotations.FromEuler(-steepness, 0, 0));
        // The block is 1 m thick, so half the normal below the given point puts its upper face
        // right through z = 1.99, where it just cuts into the front edge of the hull at z = 2.
        Block("slope", new Vector3(0, 0, 1.99f) - away / 2, new Vector3(6, 1, 3)).Rotation =
            Rotations.FromEuler(-steepness, 0, 0);
        var tank = Tank(Vector3.Zero);
        tank.Position = -Up * 0.01f;
        // Without a floor the tank must not fall away from the slope before its support is asked
        // for.
        tank.UsesGravity = hasFloor;
        // Support is known only after a step has found the contacts, although the tank already
        // touches the slope.
        Assert.Null(tank.FindSupport());
        Steps(2);
        // The floor wins where there is one. Otherwise the slope of 45 degrees counts as support
        // and the one of 70 does not.
        var support = hasFloor ? Up : steepness < 52 ? away : (Vector3?)null;
        Assert.Equal(support is null, tank.FindSupport() is null);
        AssertNear(support ?? default, tank.FindSupport() ?? default, 0.05f);
        // IsHeldUp compares the Y of the contact normals with the given limit. The slope alone
        // passes the limit just below its own Y, and the one just above needs the floor, whose
        // normal has a Y of 1.
        Assert.Equal((true, hasFloor), (tank.IsHeldUp(away.Y - 0.1f), tank.IsHeldUp(away.Y + 0.1f)));
    }

    [Fact]
    public void A_driven_tank_that_lands_askew_gets_no_faster_and_loses_its_falling_speed()
    {
        Floor();
        var tank = Tank(new Vector3(0, 1.5f, 0));
        tank.Rotation = Rotations.FromEuler(20, 0, 10);
        Steps(50, () => tank.MoveTo(tank.Position + Vector3.UnitZ * 0.1f));
        // The 50 steps ask for 5 m in all. Landing on a tilted edge must not turn the fall into
        // additional way forward.
        Assert.InRange(tank.Position.Z, 4.8f, 5.3f);
        Assert.InRange(tank.Velocity.Y, -1, 0);
    }

    [Fact]
    public void A_tank_that_is_taken_away_from_another_one_drives_off_at_once_and_keeps_its_tilt()
    {
        Floor();
        var tank = Tank(Vector3.Zero);
        var other = Tank(new Vector3(0, 0, 7));
        Steps(100, () =>
        {
            tank.MoveTo(tank.Position + Vector3.UnitZ * 0.2f);
            other.MoveTo(new Vector3(0, 0, 7));
        });
        // Both hulls are 4 m long, so the tank is held about 4 m before the other one, near z = 3.
        Assert.InRange(tank.Position.Z, 2.5f, 3.5f);
        tank.Object.SetPose(new Vector3(0, 20, -40), Rotations.FromEuler(-20, 0, 0));
        Steps(1, () => tank.MoveTo(tank.Position + Vector3.UnitZ * 0.2f));
        Assert.Equal(0, Rotations.Angle(Rotations.FromEuler(-20, 0, 0), tank.Rotation), 0.5f);
        // The first step after the change of place is the full 0.2 m, from -40 to -39.8. The slow
        // start of a tank that was held must not be carried over to a place where nothing is in
        // the way.
        Assert.Equal(-39.8f, tank.Position.Z, 0.01f);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_driven_body_tells_how_fast_it_really_goes(bool kinematic)
    {
        Floor();
        var tank = Tank(Vector3.Zero);
        tank.IsKinematic = kinematic;
        Steps(50, () => tank.MoveTo(tank.Position + Vector3.UnitZ * 0.2f));
        AssertNear(Vector3.UnitZ * 10, tank.TotalVelocity, 0.1f);
        // The way made by MoveTo appears in TotalVelocity only; Velocity stays near zero.
        AssertNear(Vector3.Zero, tank.Velocity, 0.3f);
        // Setting the position is a change of place and not a drive, so it must not appear as a
        // speed afterwards.
        tank.Position = Vector3.Zero;
        Steps(2);
        AssertNear(Vector3.Zero, tank.TotalVelocity, 0.3f);
    }

    [Fact]
    public void A_driven_tank_passes_what_its_layer_does_not_meet()
    {
        Floor();
        CollisionLayers.Set(0, 9, meet: false);
        Block("hologram", new Vector3(0, 1, 5), new Vector3(6, 2, 1)).Layer = 9;
        var tank = Tank(Vector3.Zero);
        Steps(50, () => tank.MoveTo(tank.Position + Vector3.UnitZ * 0.2f));
        Assert.Equal(10, tank.Position.Z, 0.1f);
    }

    [Fact]
    public void A_shell_that_is_fired_again_starts_at_rest()
    {
        var shell = new SceneObject("shell").Add(new Body { IsKinematic = true, Velocity = Vector3.UnitZ * 20 });
        shell.Spin = new Vector3(0, 90, 0);
        Steps(2);
        shell.Object.Active = false;
        shell.Object.Active = true;
        Assert.Equal((Vector3.Zero, Vector3.Zero), (shell.TotalVelocity, shell.Spin));
        Steps(2);
        // Two steps at 20 m/s make 0.8 m. The two steps after the shell was switched on again add
        // nothing, as its velocity was cleared.
        Assert.Equal(0.8f, shell.Position.Z, 0.01f);
    }

    [Fact]
    public void A_body_that_is_switched_off_forgets_its_target()
    {
        Floor();
        var tank = Tank(Vector3.Zero);
        tank.MoveTo(new Vector3(10, 0, 0));
        tank.TurnTo(Rotations.FromEuler(0, 90, 0));
        tank.AddTorque(new Vector3(0, 1e7f, 0));
        // No step has run yet, so the target, the turn and the torque are all still waiting when
        // the tank is switched off.
        tank.Object.Active = false;
        tank.Object.Active = true;
        Steps(5);
        Assert.Equal(0, tank.Position.X, 0.05f);
        Assert.Equal(1, tank.Object.Forward.Z, 0.01f);
    }

    [Fact]
    public void Tanks_that_bump_about_a_rocky_valley_at_full_speed_stay_on_their_tracks()
    {
        Ground.Make(160, 4, (x, z) => (x * x + z * z) / 400);
        var random = new RandomSource(5);
        for (var i = 0; i < 300; i++)
        {
            var x = random.Between(-70, 70);
            var z = random.Between(-70, 70);
            // The valley is a bowl with a height of r * r / 400, and each rock is centred on its
            // surface, so half of its 3 m stands out.
            var rock = Block("rock", new Vector3(x, (x * x + z * z) / 400, z), new Vector3(1, 3, 1));
            rock.Rotation = Rotations.FromEuler(0, random.Between(0, 90), 0);
        }
        var tanks = Enumerable.Range(0, 10).Select(i => Tank(new Vector3(i * 6 - 30, 5, 0))).ToList();
        var tipped = 0;
        Steps(3000, () =>
        {
            for (var i = 0; i < tanks.Count; i++)
            {
                var tank = tanks[i];
                // An up vector with a Y below 0.5 means a tilt of more than 60 degrees. It is
                // counted before the check below, so that a tank in the air or on its side is
                // included.
                tipped += tank.Object.Up.Y < 0.5f ? 1 : 0;
                // A tank without ground close beneath its own underside gets no target in this
                // step and flies on by itself.
                if (!Probe.Ray(tank.Position + Up * 0.15f, -tank.Object.Up, 0.8f, Layers.Everything, out _))
                    continue;
                // Within 50 m of the middle, the tanks weave, each with its own phase. Farther
                // out, the turn depends on the side on which the middle lies, so that they do not
                // just drive on over the rim.
                var turn = tank.Position.Length() < 50 ? 60 * MathF.Sin((float)Clock.GameTime + i)
                    : Vector3.Dot(tank.Object.Right, tank.Position) < 0 ? 60 : -60;
                tank.MoveTo(tank.Position + tank.Object.Forward * (10 * Clock.PhysicsStep));
                tank.TurnTo(tank.Rotation * Rotations.FromEuler(0, turn * Clock.PhysicsStep, 0));
            }
        });
        Assert.Equal(0, tipped);
    }

    [Fact]
    public void Two_tanks_that_drive_against_each_other_hold_each_other_up_and_a_parked_one_is_pushed_away()
    {
        Floor();
        var a = Tank(new Vector3(0, 0, -10));
        var b = Tank(new Vector3(0, 0, 10));
        Steps(300, () =>
        {
            a.MoveTo(a.Position + Vector3.UnitZ * 0.2f);
            b.MoveTo(b.Position - Vector3.UnitZ * 0.2f);
        });
        Assert.InRange(b.Position.Z - a.Position.Z, 3.5f, 4.5f);
        b.Position = new Vector3(20, 0, 0);
        a.Position = new Vector3(20, 0, -10);
        // Only one tank gets a target now, so the other counts as parked. After 6 m of free way
        // the hulls meet, and the remaining 14 m are spent pushing.
        Steps(100, () => a.MoveTo(a.Position + Vector3.UnitZ * 0.2f));
        Assert.True(b.Position.Z > 5, $"The parked tank is still at {b.Position}.");
    }

    /// <summary>Three tanks begin in almost the same place.</summary>
    [Theory]
    [InlineData(0, 0, false)]
    [InlineData(0, 0, true)]
    [InlineData(0.3f, 30, true)]
    [InlineData(1.5f, 90, true)]
    public void Tanks_that_stand_in_one_another_part_slowly_and_stay_on_the_ground(float aside, float angle, bool areDriven)
    {
        Floor();
        Body[] tanks = [Tank(Vector3.Zero), Tank(new Vector3(aside, 0, 0)), Tank(new Vector3(0, 0, aside))];
        tanks[1].Rotation = Rotations.FromEuler(0, angle, 0);
        foreach (var tank in tanks)
            tank.Object.Require<BoxCollider>().Corners = 0.6f;
        var (fastest, highest) = (0f, 0f);
        for (var step = 0; step < 150; step++)
        {
            var before = Array.ConvertAll(tanks, static tank => tank.Position);
            // A target at the present place makes a tank a driven one without asking it to go
            // anywhere, so any movement comes from the tanks parting.
            foreach (var tank in areDriven ? tanks : [])
                tank.MoveTo(tank.Position);
            Steps(1);
            for (var i = 0; i < tanks.Length; i++)
            {
                fastest = MathF.Max(fastest, Vector3.Distance(before[i], tanks[i].Position) / Clock.PhysicsStep);
                highest = MathF.Max(highest, tanks[i].Position.Y);
            }
        }
        // The tanks are 2.4 metres wide.
        Assert.All([(0, 1), (0, 2), (1, 2)], ((int A, int B) pair) =>
            Assert.True(Vector3.Distance(tanks[pair.A].Position, tanks[pair.B].Position) > 2.3f));
        // The speed limit forbids a burst apart, and the limit on height forbids a way out on top
        // of another tank.
        Assert.InRange(fastest, 0, 4);
        Assert.InRange(highest, -0.1f, 0.2f);
    }

    [Theory]
    [InlineData(1, 4, 40)]
    [InlineData(10, 0, 0.3f)]
    public void A_light_vehicle_pushes_a_parked_tank_of_its_weight_but_hardly_one_that_is_ten_times_as_heavy(
        float weight, float least, float most)
    {
        Floor();
        var parked = Tank(new Vector3(0, 0, 6));
        parked.Mass *= weight;
        var light = Tank(Vector3.Zero);
        Steps(150, () => light.MoveTo(light.Position + Vector3.UnitZ * (10 * Clock.PhysicsStep)));
        // The hulls are 2 m apart at the start, so the light tank has most of its 30 m left for
        // pushing. The difference from z = 6 is how far the parked one was moved.
        Assert.InRange(parked.Position.Z - 6, least, most);
    }

    [Fact]
    public void A_recoil_kicks_a_driving_tank_back_and_then_dies_away()
    {
        Floor();
        // The second tank gets the same targets but no kick. The distance between the two is
        // therefore the effect of the recoil alone.
        var kicked = Tank(Vector3.Zero);
        var other = Tank(new Vector3(10, 0, 0));
        var drive = () =>
        {
            kicked.MoveTo(kicked.Position + Vector3.UnitZ * 0.1f);
            other.MoveTo(other.Position + Vector3.UnitZ * 0.1f);
        };
        Steps(20, drive);
        kicked.Push(new Vector3(0, 0, -6000));
        Steps(100, drive);
        Assert.InRange(other.Position.Z - kicked.Position.Z, 0.5f, 3);
        var distance = other.Position.Z - kicked.Position.Z;
        Steps(20, drive);
        // The gap no longer grows, so the kick has died away, and it does not shrink, so the lost
        // way is not made good either.
        Assert.Equal(distance, other.Position.Z - kicked.Position.Z, 0.01f);
    }

    [Fact]
    public void A_parked_tank_stays_on_a_slope_and_a_driven_one_climbs_it()
    {
        Ground.Make(200, 4, (_, z) => z * 0.3f);
        var tank = Tank(new Vector3(0, 1, 0));
        Steps(100);
        var parked = tank.Position;
        Steps(200);
        AssertNear(parked, tank.Position, 0.05f);
        Steps(100, () => tank.MoveTo(tank.Position + tank.Object.Forward * 0.1f));
        // The forward direction follows the slope, so the 100 steps of 0.1 m are 10 m along the
        // ground: about 9.58 m along z and 2.87 m up.
        AssertNear(parked + Vector3.Normalize(new Vector3(0, 0.3f, 1)) * 10, tank.Position, 0.3f);
    }

    [Fact]
    public void A_move_can_be_bounded_and_a_far_one_is_a_jump_that_hits_nothing_hard()
    {
        Floor();
        var crate = Crate(new Vector3(0, 0.5f, 20), body => body.Mass = 100);
        var tank = Tank(Vector3.Zero);
        Steps(10);
        tank.MoveTo(new Vector3(0, 0, 30), atMost: 0.25f);
        tank.TurnTo(Rotations.FromEuler(0, 90, 0), atMost: 2);
        Steps(1);
        AssertNear(new Vector3(0, 0, 0.25f), tank.Position);
        Assert.Equal(2, Rotations.ToEuler(tank.Rotation).Y, 0.1f);
        // More than 18 m in one step would be over 900 m/s if it counted as a speed. The front of
        // the tank lands in the crate, which must be pushed out without taking on anything like
        // that.
        tank.MoveTo(new Vector3(0, 0, 18.5f));
        Steps(1);
        AssertNear(new Vector3(0, 0, 18.5f), tank.Position, 0.3f);
        Assert.True(crate.Velocity.Length() < 30, $"The crate flies off at {crate.Velocity}.");
    }

    /// <summary>Drives for six seconds and returns the longest way in one step.</summary>
    private static float LongestStep(Body tank, float speed, Func<int, float> wheel)
    {
        var longest = 0f;
        for (var step = 0; step < 300; step++)
        {
            var last = tank.Position;
            // The target starts from where the tank really is, so it stays one step ahead even
            // after long blocking. The wheel gets the number of the step and returns degrees per
            // second.
            tank.MoveTo(last + tank.Object.Forward * (speed * Clock.PhysicsStep));
            tank.TurnTo(tank.Rotation * Rotations.FromEuler(0, wheel(step) * Clock.PhysicsStep, 0));
            Steps(1);
            // The distance includes height, so a leap upwards counts as well.
            longest = MathF.Max(longest, Vector3.Distance(tank.Position, last));
        }
        return longest;
    }

    private static Body Tank(Vector3 at)
    {
        var tank = new SceneObject("tank") { Position = at };
        // The origin of the tank is at the bottom of the hull, so a tank at y = 0 stands on a
        // floor at that height. The hull reaches 1.2 m to the sides and 2 m to the front and back,
        // which the distances in the tests rely on.
        tank.Add(new BoxCollider { Centre = new Vector3(0, 0.6f, 0), Size = new Vector3(2.4f, 1.2f, 4) });
        // The turret is a child object with a collider of its own. Its box begins at a height of
        // 1.2 m, right on top of the hull.
        new SceneObject("turret", tank) { LocalPosition = new Vector3(0, 1.5f, 0) }.Add(new BoxCollider
        {
            Size = new Vector3(1.5f, 0.6f, 2),
        });
        return tank.Add(new Body { Mass = 1500 });
    }
}
