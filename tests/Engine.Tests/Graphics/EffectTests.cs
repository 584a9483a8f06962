/*
 * Checks how particle systems emit, move, age and draw, how a gradient mixes colours and how
 * effects are collected as quads. A particle test adds a system to a scene object, finds it empty,
 * steps the game loop and compares the particles with values worked out by hand. Bursts and
 * streams come out in the steps, so the first step must precede any look at their particles, while
 * Emit adds particles at once. Tests that draw pass the stepped system a list and measure the
 * corners or instances that land in it.
 */
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Graphics.Drawing;

namespace Ironvale.Engine.Tests.Graphics;

public class EffectTests : World
{
    /// <summary>
    /// The burst fills three of five places, which leaves room for two more. Emission ends after
    /// 0.5 s but a coin lives for 2 s, so the system outlasts its own duration.
    /// </summary>
    private static readonly ParticleSettings Coins = new() { Duration = 0.5f, Burst = 3, Lifetime = 2, Capacity = 5 };

    [Fact]
    public void Particles_that_code_steers_fly_without_a_window()
    {
        var system = new SceneObject("coins").Add(new ParticleSystem { Settings = Coins });
        Assert.Empty(system.Particles.ToArray());
        GameLoop.Step();
        Assert.Equal(3, system.Particles.Length);
        // Only two of the ten find room, as 3 + 10 exceeds the capacity of 5. The surplus is
        // dropped without an error.
        system.Emit(10);
        Assert.Equal(5, system.Particles.Length);
        // Writing through the index changes the live particle, not a copy, so the next steps move
        // it at the new speed.
        system.Particles[4].Velocity = new Vector3(0, 0, 6);
        system.Particles[4].Remaining = 5;
        GameLoop.StepFor(1);
        Assert.Equal(6, system.Particles[4].Position.Z, 0.01f);
        GameLoop.StepFor(2);
        // Two more seconds at speed 6 add 12 to the 6 already flown. The other four had a lifetime
        // of 2 s and are gone after 3 s, so Single also proves that only the prolonged one
        // survived.
        Assert.Equal(12 + 6, system.Particles.ToArray().Single().Position.Z, 0.01f);
    }

    /// <summary>
    /// Places after one second. The emitter stands at (1, 2, 3) and is turned so that ahead is +x,
    /// hence 1 + 4 = 5. A particle that moves with its object is given in the object's own space,
    /// where ahead is +z. An acceleration of -2 lowers it by 2 / 2 = 1. Drag shortens the way to 4
    /// × (1 - e^-0.5) / 0.5 = 3.15. With a bounce of 0 it rests half its size above the emitter's
    /// height, at 2 + 0.1, instead of falling by 5.
    /// </summary>
    public static TheoryData<ParticleSettings, Vector3> Flights => new()
    {
        { Spark, new(5, 2, 3) },
        { Spark with { MovesWithObject = true }, new(0, 0, 4) },
        { Spark with { Acceleration = new(0, -2, 0) }, new(5, 1, 3) },
        { Spark with { Drag = 0.5f }, new(4.15f, 2, 3) },
        { Spark with { Speed = 0, Acceleration = new(0, -10, 0), Bounce = 0 }, new(1, 2.1f, 3) },
    };

    /// <summary>
    /// One particle without spread makes the flight predictable, so tests can compare index 0 with
    /// an exact place.
    /// </summary>
    private static ParticleSettings Spark => new() { Burst = 1, Lifetime = 9, Speed = 4, Spread = 0, Size = 0.2f };

    [Theory]
    [MemberData(nameof(Flights))]
    public void A_particle_flies_ahead_of_its_emitter_as_its_settings_say(ParticleSettings settings, Vector3 expected)
    {
        var emitter = new SceneObject("emitter") { Position = new(1, 2, 3), Rotation = Rotations.FromEuler(0, 90, 0) };
        var system = emitter.Add(new ParticleSystem { Settings = settings });
        Assert.Empty(system.Particles.ToArray());
        GameLoop.StepFor(1);
        // The tolerance equals 0.03 s of flight at speed 4, which leaves room for the error of
        // moving in steps.
        Assert.InRange(Vector3.Distance(expected, system.Particles[0].Position), 0, 0.12f);
    }

    [Fact]
    public void Particles_bounce_and_stay_within_their_spread()
    {
        var system = new SceneObject("sparks").Add(new ParticleSystem
        {
            Settings = new() { Burst = 50, Lifetime = 9, Speed = 1, Spread = 60, Size = 0.2f, Bounce = 0.5f },
        });
        Assert.Empty(system.Particles.ToArray());
        GameLoop.Step();
        // The spread is the largest angle from the axis z, so the speed along z lies between cos
        // 60° = 0.5 and 1.
        Assert.All(system.Particles.ToArray(), static spark => Assert.InRange(spark.Velocity.Z, 0.49f, 1));
        // At least one spark must lie more than 53° off the axis, or else a spread that is far too
        // narrow would pass the check above.
        Assert.Contains(system.Particles.ToArray(), static spark => spark.Velocity.Z < 0.6f);
        system.Particles[0].Position = Vector3.UnitY;
        system.Particles[0].Velocity = new Vector3(0, -3, 0);
        GameLoop.StepFor(1);
        // The centre of a spark of size 0.2 turns back at a height of 0.1. It falls 0.9 at speed 3
        // in 0.3 s, then rises for the other 0.7 s at half that speed, to 0.1 + 1.05.
        Assert.Equal(0.1f + 0.7f * 1.5f, system.Particles[0].Position.Y, 0.1f);
        // A particle that begins in the ground comes out of it.
        system.Particles[1].Position = Vector3.Zero;
        // It already moves upwards, so the ground must not take any of its speed: 3 × 0.5 s = 1.5.
        // If this counted as a bounce, it would rise by only 0.75.
        system.Particles[1].Velocity = new Vector3(0, 3, 0);
        GameLoop.StepFor(0.5);
        Assert.Equal(1.5f, system.Particles[1].Position.Y, 0.1f);
    }

    [Fact]
    public void A_fast_emitter_leaves_no_gaps_and_one_that_was_put_elsewhere_starts_there()
    {
        var shell = new SceneObject("shell");
        // A step of 0.1 s makes two particles due. The rate is a little above 20 so that rounding
        // can't push the second one into the next step.
        var smoke = shell.Add(new ParticleSystem { Settings = new() { Loops = true, PerSecond = 20.01f, Lifetime = 9 } });
        Assert.Empty(smoke.Particles.ToArray());
        for (var x = 6; x <= 12; x += 6)
        {
            shell.Position = new Vector3(x, 0, 0);
            GameLoop.Step(0.1);
        }
        // The two particles of a step are spread over the 6 units that the shell moved in it, at
        // the middle and at the end, rather than both at the new place.
        Assert.Equal([3, 6, 9, 12], Places());
        // Switching the object off drops the old particles and forgets the last place. Without
        // that, the jump from 12 to 50 would leave a particle halfway, at 31.
        shell.Active = false;
        shell.Position = new Vector3(50, 0, 0);
        shell.Active = true;
        GameLoop.Step(0.1);
        Assert.Equal([50, 50], Places());

        IEnumerable<float> Places() => smoke.Particles.ToArray().Select(static particle => MathF.Round(particle.Position.X, 2));
    }

    /// <summary>
    /// Time 0 lies before the first key at 0.5 and takes its black. Time 0.75 is halfway between
    /// the keys, which gives a red of 0.5.
    /// </summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(0.5f, 0)]
    [InlineData(0.75f, 0.5f)]
    [InlineData(1, 1)]
    public void A_gradient_holds_its_first_and_last_colour(float time, float red) =>
        Assert.Equal(red, new Gradient((0.5f, Color.Black), (1, Color.White)).At(time).R, 0.001f);

    [Fact]
    public void A_particle_shows_the_picture_of_its_age_and_is_stretched_along_its_way()
    {
        var emitter = new SceneObject("emitter") { Rotation = Rotations.FromEuler(0, 90, 0), LocalScale = new(2, 2, 2) };
        var system = emitter.Add(new ParticleSystem
        {
            Settings = Spark with { Lifetime = 1, Speed = 10, Size = 0.5f, Stretch = 0.2f, Sheet = (2, 2), Region = Rect.One },
        });
        Assert.Empty(system.Particles.ToArray());
        // At 0.6 of its life the particle shows picture 0.6 × 4 = 2.4, rounded down to 2 and
        // counted from 0. In a sheet of two by two that is the left one of the lower row, as the
        // texture coordinates below confirm.
        GameLoop.StepFor(0.6);
        var quads = new QuadList();
        system.Draw(quads, Vector3.UnitX, Vector3.UnitY, Vector3.UnitZ);
        var corners = quads.Corners.ToArray();
        // The height is the size 0.5 times the scale 2. The length along the flight gains speed 10
        // × stretch 0.2 = 2, which makes 3.
        Assert.Equal(3, corners.Max(static c => c.Position.X) - corners.Min(static c => c.Position.X), 0.01f);
        Assert.Equal(1, corners.Max(static c => c.Position.Y) - corners.Min(static c => c.Position.Y), 0.01f);
        Assert.Equal(
            [(0f, 0.5f), (0f, 1f), (0.5f, 0.5f), (0.5f, 1f)],
            corners.Select(static c => (c.TexCoord.X, c.TexCoord.Y)).Distinct().Order());

        // The particle is drawn nearer to the camera than the emitter, so that the ground doesn't cut it.
        Assert.InRange(corners[0].Position.Z, -2, -0.1f);

        // Without stretching, the particle is a square that has its own rotation.
        system.Settings = system.Settings with { Stretch = 0 };
        // Without this, the first corners would still be those of the stretched quad.
        quads.Clear();
        system.Draw(quads, Vector3.UnitX, Vector3.UnitY, Vector3.UnitZ);
        // Measures the sides and not the extent along the axes, because a turned square extends
        // further than its side.
        Assert.Equal(1, Vector3.Distance(quads.Corners[0].Position, quads.Corners[1].Position), 0.01f);
        Assert.Equal(1, Vector3.Distance(quads.Corners[1].Position, quads.Corners[2].Position), 0.01f);
    }

    [Fact]
    public void Playing_and_stopping_include_the_active_systems_below()
    {
        var blast = new SceneObject("blast").Add(new ParticleSystem { Settings = Coins, PlaysWhenEnabled = false });
        // The joint between the two has no system of its own, so this also checks that Play
        // reaches deeper than the direct children.
        var below = new SceneObject("fire", new SceneObject("joint", blast.Object)).Add(new ParticleSystem
        {
            Settings = Coins,
            PlaysWhenEnabled = false,
        });
        var resting = new SceneObject("smoke", blast.Object, active: false).Add(new ParticleSystem
        {
            PlaysWhenEnabled = false,
        });
        Assert.Equal((0, 0), (blast.Particles.Length, below.Particles.Length));
        blast.Play();
        // A second call before the step must not add a second burst: three coins are expected
        // below, not five.
        blast.Play();
        Assert.True(blast.IsPlaying && below.IsPlaying && !resting.IsPlaying);
        GameLoop.Step();
        Assert.Equal((3, 3), (blast.Particles.Length, below.Particles.Length));
        below.IsMuted = true;
        Assert.False(below.IsPlaying);
        below.IsMuted = false;
        // Longer than the duration of 0.5 s and the lifetime of 2 s together, so no coin can be
        // left.
        GameLoop.StepFor(2.6);
        Assert.False(below.IsPlaying);
        blast.Play();
        GameLoop.StepFor(1);
        Assert.True(below.IsPlaying); // its last particles still fly
        // The coins are 1 s old and have another second to live, yet stopping ends the playing at
        // once, for the system below too.
        blast.Stop();
        Assert.False(below.IsPlaying);
    }

    [Fact]
    public void Particles_last_as_differently_as_their_range_allows()
    {
        var sparks = new SceneObject("sparks").Add(new ParticleSystem
        {
            Settings = new() { Burst = 100, Lifetime = new ValueRange(1, 3) },
        });
        Assert.Empty(sparks.Particles.ToArray());
        var left = new List<int>();
        for (var half = 0; half < 3; half++)
        {
            // The looks fall at 0.95, 2.05 and 3 s. The first is before the shortest lifetime, the
            // last at the longest, and the middle one near half of the range.
            GameLoop.StepFor(half == 1 ? 1.1 : 0.95);
            left.Add(sparks.Particles.Length);
        }
        Assert.Equal((100, 0), (left[0], left[2]));
        // Lifetimes are random, so the bounds are wide around the 47 or so that an even spread
        // would leave.
        Assert.InRange(left[1], 30, 70);
    }

    [Theory]
    [InlineData(1, 200, 20)]
    [InlineData(0.5f, 200, 10)]
    [InlineData(1, 7, 7)]
    public void Slow_wheels_raise_less_dust_and_no_cloud_outgrows_its_capacity(float rate, int capacity, int expected)
    {
        var dust = new SceneObject("dust").Add(new ParticleSystem
        {
            Settings = new() { Loops = true, PerSecond = 20.01f, Lifetime = 9, Capacity = capacity },
            Rate = rate,
        });
        Assert.Empty(dust.Particles.ToArray());
        // In one second 20.01 × rate particles are due, so 20 or 10 whole ones. In the last case
        // the capacity of 7 is the limit. None dies meanwhile, as they live for 9 s.
        GameLoop.StepFor(1);
        Assert.Equal(expected, dust.Particles.Length);
    }

    [Fact]
    public void Solid_particles_move_with_their_object_and_fade_as_code_and_age_say()
    {
        var shield = new SceneObject("shield") { Position = new Vector3(100, 0, 0) }.Add(new ParticleSystem
        {
            Settings = new()
            {
                Burst = 1,
                Lifetime = 9,
                Mesh = ParticleKinds.Puff,
                MovesWithObject = true,
                ColourOverLife = new((0, Color.White.WithAlpha(0.5f))),
            },
        });
        Assert.Empty(shield.Particles.ToArray());
        GameLoop.Step();
        shield.Particles[0].Colour = new Rgba(255, 255, 255, 128);
        var meshes = new VisibleMeshes();
        shield.Draw(meshes);
        var drawn = meshes.Instances.ToArray().Single();
        // The particle's own position is relative to the shield, so the 100 can only come from the
        // object. W of the first row holds the shift along x.
        Assert.Equal(100, drawn.X.W, 0.1f);
        // The alpha set by code and that of the gradient are multiplied: 128 / 255 × 0.5 = 0.25.
        Assert.Equal(0.25f, ((Color)drawn.Paint).A, 0.01f);
    }

    [Fact]
    public void An_endless_system_emits_until_it_is_stopped()
    {
        var smoke = new SceneObject("smoke").Add(new ParticleSystem
        {
            Settings = new() { Loops = true, PerSecond = 10, Lifetime = 2 },
        });
        Assert.Equal(0, smoke.Particles.Length);
        GameLoop.StepFor(1.05);
        Assert.Equal(10, smoke.Particles.Length);
        // Stopping ends the emission but lets the particles live out their 2 s. The youngest is
        // about 1 s old in total time, so at 3.15 s all are gone.
        smoke.Stop();
        GameLoop.StepFor(0.5);
        Assert.Equal(10, smoke.Particles.Length);
        GameLoop.StepFor(1.6);
        Assert.Equal(0, smoke.Particles.Length);

        smoke.Play();
        GameLoop.StepFor(0.5);
        smoke.Object.Active = false;
        // No step runs in between: switching the object off removes its particles immediately,
        // unlike Stop.
        Assert.Equal(0, smoke.Particles.Length);
    }

    [Fact]
    public void Effects_that_are_switched_off_are_no_longer_drawn()
    {
        var beam = new SceneObject("beam").Add<Line>();
        beam.Points.AddRange([Vector3.Zero, Vector3.UnitX]);
        new SceneObject("shadow", beam.Object).Add<BlobShadow>();
        var coins = new SceneObject("coins", beam.Object).Add(new ParticleSystem { Settings = Coins });
        Assert.Empty(coins.Particles.ToArray());
        GameLoop.Step();
        var camera = new SceneObject("camera").Add(new Camera { ShowsGroundMarks = false });
        var effects = new EffectCollector();
        // The line and the shadow have one quad each, made of two triangles, and there are three coins.
        Assert.Equal(5 * 6, CountCorners());
        // The shadow and the coins are children of the beam, so this one switch takes out all
        // three effects.
        beam.Object.Active = false;
        Assert.Equal(0, CountCorners());

        int CountCorners()
        {
            // The collector is reused, so the count of 0 also shows that Collect discards the
            // quads of the call before.
            effects.Collect(camera, new CameraView(), new VisibleMeshes());
            return effects.Quads.Corners.Length;
        }
    }
}
