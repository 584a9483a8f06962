/*
 * Plays the same blast twice from one pool and follows its light, its direction and its return
 * over simulated time. The second round shows that a reused effect starts afresh.
 */
using Ironvale.Content.Effects;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Pooling;
using Ironvale.Net;

namespace Ironvale.Tests.Combat;

public class EffectTests : GameTest
{
    private static readonly Template Blast = EffectParts.UprightTemplate("blast of a test", static parts => parts
        .Add(new ParticleSettings { Duration = 0.5f, Lifetime = new(1, 2) })
            .Light(Color.White, intensity: 4, range: 9, seconds: 1));

    /// <summary>The pool reuses effects, so their lights must shine and go out each time.</summary>
    [Fact]
    public void A_blast_shines_points_upwards_and_goes_back_to_its_pool_after_its_last_particle()
    {
        var pool = new SceneObject(Util.k_Pool).Add<Pool>();
        SceneObject? first = null;
        for (var times = 0; times < 2; times++)
        {
            EffectParts.Play(Blast, new Vector3(3, 0, 0), Rotations.FromEuler(0, 70, 0));
            var light = Scenes.FindFirst<PointLight>()!;
            var blast = light.Object.Root;
            // The first round only stores the blast; the second fails unless the pool hands out
            // the same object.
            Assert.Same(first ??= blast, blast);
            Assert.True(Vector3.Distance(Vector3.UnitY, blast.Forward) < 0.001f);
            Assert.Equal((true, 4f), (light.Enabled, light.Intensity));
            // The light fades from 4 over one second, so it is at 2 halfway and out by 1.2
            // seconds.
            GameLoop.StepFor(0.5);
            Assert.Equal(2, light.Intensity, 0.1f);
            GameLoop.StepFor(0.7);
            Assert.False(light.Enabled);
            // Particles can live until 0.5 + 2 = 2.5 seconds; the checks fall at 2.4 and 2.6.
            GameLoop.StepFor(1.2);
            Assert.True(pool.IsTaken(blast));
            GameLoop.StepFor(0.2);
            Assert.False(pool.IsTaken(blast));
        }
    }
}
