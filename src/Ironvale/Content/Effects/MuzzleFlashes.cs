/*
 * Builds one-shot effects for shots by layering changed copies of shared particle settings with a
 * short light. Two helpers supply the flames and the drifting smoke, and a template may override
 * their values again. The effect's forward direction has to point along the shot.
 */
using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Effects;

/// <summary>The fire and smoke of shots.</summary>
public static class MuzzleFlashes
{
    private static readonly Color Light = new(1, 0.78f, 0.45f);

    public static readonly Template CannonFlash = EffectParts.Template("CannonFlash", static parts => parts
        .Add(Clouds.Halo with { Size = new(2.4f, 3), Lifetime = 0.14f })
        .Add(Clouds.Flash with { Size = new(1.6f, 2.1f), Lifetime = 0.1f })
        // A tongue of fire ahead, and smaller flames from the muzzle brake on all sides.
        .Add(Tongue(22, 4, 17), Tongue(8, 85, 7))
        .Add(Wisps(14, 0.65f))
        .Light(Light, 3.5f, 7, 0.16f));

    /// <summary>
    /// Without wisps the longest part is the tongue, so the duration is 0.1 + 0.09 = 0.19 seconds,
    /// against 1.2 for the cannon.
    /// </summary>
    public static readonly Template GunFlash = EffectParts.Template("GunFlash", static parts => parts
        .Add(Clouds.Flash with { Burst = 1, Size = new(1.1f, 1.6f), Lifetime = 0.06f })
        .Add(Tongue(5, 7, 16) with { Size = new(0.24f, 0.42f), Lifetime = new(0.06f, 0.09f) })
        .Light(Light, 1.8f, 4, 0.06f));

    public static readonly Template RocketFlash = EffectParts.Template("RocketFlash", static parts => parts
        .Add(Clouds.Flash with { Size = new(1, 1.4f), Lifetime = 0.1f })
        .Add(Wisps(16, 0.7f) with { Spread = 60, Speed = new(0.5f, 3) })
        .Light(Light, 2.2f, 5, 0.2f));

    /// <summary>
    /// The speed given is the highest: 17 yields 3.4 to 17, which draws the burst out lengthwise.
    /// Zero acceleration removes the fireball's upward pull.
    /// </summary>
    private static ParticleSettings Tongue(int burst, float spread, float speed) => Clouds.Fireball with
    {
        Burst = burst,
        Spread = spread,
        Speed = new(speed * 0.2f, speed),
        Drag = 9,
        Radius = 0.06f,
        Size = new(0.22f, 0.48f),
        Lifetime = new(0.1f, 0.24f),
        Acceleration = default,
    };

    /// <summary>
    /// With no particles per second, the burst supplies all the smoke. The size given is the
    /// largest.
    /// </summary>
    private static ParticleSettings Wisps(int burst, float size) => ParticleKinds.Dust with
    {
        Loops = false,
        PerSecond = 0,
        Duration = 0.1f,
        Burst = burst,
        Spread = 20,
        Speed = new(0.6f, 5),
        Drag = 3.5f,
        Lifetime = new(0.5f, 1.1f),
        Size = new(size * 0.6f, size),
        ColourOverLife = new((0, new(0.95f, 0.92f, 0.86f, 0.65f)), (1, new(0.92f, 0.9f, 0.88f, 0))),
    };
}
