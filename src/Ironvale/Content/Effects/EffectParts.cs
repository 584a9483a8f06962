using Ironvale.Combat.Damage;
using Ironvale.Engine.Audio;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Pooling;
using Ironvale.Net;

namespace Ironvale.Content.Effects;

/// <summary>
/// Builds the template of an effect that plays once and then returns to its pool:
/// <code>
/// public static readonly Template Spark = EffectParts.Template("Spark", parts =>
/// parts.Add(ParticleKinds.Sparks).Light(Color.White, 2, 3, 0.1f));
/// </code>
/// The particles fly in the effect's forward direction.
/// </summary>
public sealed class EffectParts
{
    private readonly SceneObject effect;
    private readonly EfectionFX player;

    private EffectParts(SceneObject effect)
    {
        this.effect = effect;
        player = effect.Add<EfectionFX>();
        // This particle system shows nothing itself. Starting it also starts those of the effect's child objects.
        player.particleSystemEplosion = effect.Add(new ParticleSystem
        {
            Settings = new ParticleSettings { Duration = 0 },
            PlaysWhenEnabled = false,
        });
        player.duration = 0;
    }

    public static Template Template(string name, Action<EffectParts> build) =>
        new(name, effect => build(new EffectParts(effect)));

    /// <summary>Makes an effect whose particles always fly upwards.</summary>
    public static Template UprightTemplate(string name, Action<EffectParts> build) => new(name, effect =>
    {
        effect.Add<Upright>();
        build(new EffectParts(effect));
    });

    /// <summary>Plays an effect on this device only. Does nothing without a pool, as in menus.</summary>
    public static void Play(Template effect, Vector3 at, Quaternion turned)
    {
        if (Pool.Find(Util.k_Pool) is not { } pool)
            return;
        var player = pool.Take(effect, at, turned).Require<EfectionFX>();
        player.Play();
        if (player.Object.Get<AudioSource>() is { } sound)
            sound.PlayOnce(sound.Clip);
        pool.GiveBack(player.Object, player.duration);
    }

    public EffectParts Add(params ReadOnlySpan<ParticleSettings> kinds) => AddAt(default, kinds);

    /// <summary>Adds particles at a place in the effect's space. Bouncing particles bounce at the height of that place.</summary>
    public EffectParts AddAt(Vector3 place, params ReadOnlySpan<ParticleSettings> kinds)
    {
        foreach (var kind in kinds)
        {
            new SceneObject("Particles", effect) { LocalPosition = place }
                .Add(new ParticleSystem { Settings = kind, PlaysWhenEnabled = false });
            player.duration = MathF.Max(player.duration, kind.Duration + kind.Lifetime.Max);
        }
        return this;
    }

    /// <summary>Adds a sound that plays with the effect.</summary>
    public EffectParts Sound(AudioClip clip)
    {
        effect.Add(new AudioSource { Clip = clip, Group = GameMixer.Field });
        return this;
    }

    /// <summary>Adds a light that fades within the given time.</summary>
    public EffectParts Light(Color colour, float intensity, float range, float seconds)
    {
        new SceneObject("Light", effect).Add(new FadingLight
        {
            Colour = colour,
            Intensity = intensity,
            Range = range,
            Seconds = seconds,
        });
        return this;
    }
}
