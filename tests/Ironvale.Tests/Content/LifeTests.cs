/*
 * Places single moving scripts on bare scene objects, advances the game loop and compares poses
 * from one step to the next. The land is a plain slope whose height follows from x alone, so the
 * right height of a ground object can be worked out without a map. A step without an argument
 * lasts a sixtieth of a second, which turns counts of steps into seconds and moves per step into
 * speeds. Limits are loose where a script has a rhythm of its own and tight where the speed was
 * asked for.
 */
using Ironvale.Combat.Scenery;
using Ironvale.Content.Maps.Life;
using Ironvale.Engine.Graphics;

namespace Ironvale.Tests.Content;

/// <summary>Tests the birds, patrols and other things that move on a map.</summary>
public class LifeTests : GameTest
{
    private static readonly HeightField Slope = new(120, 120, 2.4f, static (x, z) => 0.1f * x);

    [Fact]
    public void Birds_and_patrols_go_round_as_fast_as_asked_and_look_ahead()
    {
        var bird = new SceneObject("bird") { Position = new Vector3(0, 20, 0) };
        bird.Add(new Circling { Radius = 12, Speed = 5, Rise = 0 });
        var car = new SceneObject("car");
        car.Add(new Patrolling { Land = Slope, Radius = 20, Speed = 6 });
        // The first step puts both objects on their circles. Without it, the first measured move
        // could be the jump from the starting position to the circle.
        GameLoop.Step();
        for (var i = 0; i < 600; i++)
        {
            var (birdBefore, carBefore) = (bird.Position, car.Position);
            GameLoop.Step();
            Check(bird, birdBefore, radius: 12, speed: 5);
            Check(car, carBefore, radius: 20, speed: 6);
            Assert.Equal(0.1f * car.Position.X, car.Position.Y, 0.01f);
        }

        static void Check(SceneObject what, Vector3 before, float radius, float speed)
        {
            // The car also climbs and descends the slope, so height is left out and the speed is
            // the one along the ground. At speed 5, one step covers 5 / 60, or about 0.083 metres.
            var way = (what.Position - before) with { Y = 0 };
            Assert.Equal(radius, new Vector2(what.Position.X, what.Position.Z).Length(), 0.01f);
            Assert.Equal(speed, way.Length() * 60, 0.05f);
            Assert.True(Vector3.Dot(Vector3.Normalize(way), what.Forward) > 0.95f, $"{what.Name} moves backwards");
        }
    }

    [Fact]
    public void A_ball_of_twigs_rolls_along_its_way_again_and_again()
    {
        var ball = new SceneObject("ball");
        ball.Add(new Tumbling { Land = Slope, Path = (new Vector2(-10, 3), new Vector2(10, 3)) });
        var starts = 0;
        // With infinity as the last position, the first step already counts as a start. Later, x
        // falls only when the ball goes back to the beginning of its path, so 30 seconds at 7
        // seconds a run give five starts.
        var last = float.PositiveInfinity;
        for (var i = 0; i < 1800; i++)
        {
            GameLoop.Step();
            Assert.InRange(ball.Position.X, -10, 10);
            starts += ball.Position.X < last ? 1 : 0;
            last = ball.Position.X;
        }
        // The way of 20 metres takes about 7 seconds, and the ball has rolled for 30.
        Assert.InRange(starts, 4, 6);
    }

    [Fact]
    public void Each_part_of_a_flag_follows_the_one_before_it()
    {
        var first = new SceneObject("first");
        first.Add(new Waving { MostDegrees = 16 });
        var second = new SceneObject("second");
        second.Add(new Waving { MostDegrees = 16, Delay = 1 });
        GameLoop.Step(1);
        var before = first.Rotation;
        GameLoop.Step(0.25);
        // The second flag part now stands where the first stood a quarter of a second ago. The
        // next check makes sure that they do not simply hang still or swing together.
        Assert.InRange(Rotations.Angle(before, second.Rotation), 0, 0.2f);
        Assert.True(Rotations.Angle(first.Rotation, second.Rotation) > 3);
    }

    [Fact]
    public void A_boat_rolls_gently_and_the_sails_of_a_mill_turn_at_their_speed()
    {
        var boat = new SceneObject("boat") { Rotation = Rotations.FromEuler(0, 70, 0) };
        boat.Add(new SimpleBoatScript { rollingIntensity = 3 });
        var mill = new SceneObject("mill");
        mill.Add(new WindmillRotation { rotationSpeed = 60 });
        GameLoop.Step();
        for (var i = 0; i < 1200; i++)
        {
            var (boatBefore, millBefore) = (boat.Rotation, mill.Rotation);
            GameLoop.Step();
            Assert.InRange(Rotations.Angle(boatBefore, boat.Rotation), 0, 0.1f);
            // Two tilts of 3 degrees at right angles add up to about 4.24 degrees, which the limit
            // of 4.3 still admits.
            Assert.InRange(Rotations.Angle(boat.Up, Vector3.UnitY), 0, 4.3f);
            // 60 degrees a second make one degree in a step.
            Assert.Equal(1, Rotations.Angle(millBefore, mill.Rotation), 0.05f);
        }
        Assert.Equal(70, Rotations.ToEuler(boat.Rotation).Y, 0.5f);
    }

    [Fact]
    public void Snow_falls_where_the_camera_looks()
    {
        var camera = new SceneObject("camera").Add<Camera>();
        camera.Object.SetPose(new Vector3(30, 40, -20), Rotations.FromEuler(42, 34, 0));
        var sky = new SceneObject("sky");
        sky.Add<Snowfall>();
        GameLoop.Step();
        // The snow must lie on the camera's line of sight at height 8, which puts it in the middle
        // of a picture of 1280 by 720. A point behind the camera could land on the same pixel,
        // hence the check of the depth.
        var pixel = camera.WorldToScreen(sky.Position);
        Assert.Equal(8, sky.Position.Y, 0.01f);
        Assert.InRange(Vector2.Distance(new Vector2(640, 360), new Vector2(pixel.X, pixel.Y)), 0, 1);
        Assert.True(pixel.Z > 0);
    }
}
