using Ironvale.Engine.Graphics;

namespace Ironvale.Engine.Tests.Graphics;

public class EffectTests : World
{
    private static readonly ParticleSettings Coins = new() { Duration = 0.5f, Burst = 3, Lifetime = 2, Capacity = 5 };

    [Fact]
    public void Particles_that_code_steers_fly_without_a_window()
    {
        var system = new SceneObject("coins").Add(new ParticleSystem { Settings = Coins });
        Assert.Empty(system.Particles.ToArray());
        GameLoop.Step();
        Assert.Equal(3, system.Particles.Length);
        system.Emit(10);
        Assert.Equal(5, system.Particles.Length);
        system.Particles[4].Velocity = new Vector3(0, 0, 6);
        system.Particles[4].Remaining = 5;
        GameLoop.StepFor(1);
        Assert.Equal(6, system.Particles[4].Position.Z, 0.01f);
        GameLoop.StepFor(2);
        Assert.Equal(12 + 6, system.Particles.ToArray().Single().Position.Z, 0.01f);
    }

    [Fact]
    public void Playing_and_stopping_include_the_active_systems_below()
    {
        var blast = new SceneObject("blast").Add(new ParticleSystem { Settings = Coins, PlaysWhenEnabled = false });
        var below = new SceneObject("fire", new SceneObject("joint", blast.Object)).Add(new ParticleSystem
        {
            Settings = Coins,
            PlaysWhenEnabled = false,
        });
        var resting = new SceneObject("smoke", blast.Object, active: false).Add(new ParticleSystem
        {
            PlaysWhenEnabled = false,
        });
        blast.Play();
        Assert.True(blast.IsPlaying && below.IsPlaying && !resting.IsPlaying);
        GameLoop.StepFor(2.6);
        Assert.False(below.IsPlaying);
        blast.Play();
        blast.Stop();
        Assert.False(below.IsPlaying);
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
        smoke.Stop();
        GameLoop.StepFor(0.5);
        Assert.Equal(10, smoke.Particles.Length);
        GameLoop.StepFor(1.6);
        Assert.Equal(0, smoke.Particles.Length);

        smoke.Play();
        GameLoop.StepFor(0.5);
        smoke.Object.Active = false;
        Assert.Equal(0, smoke.Particles.Length);
    }
}
