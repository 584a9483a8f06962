/*
 * Describes what a single bullet throws up on ground, metal, water and cloth. Each template takes
 * particle settings that other effects share and copies them with small bursts and short
 * lifetimes, and none adds a light or a sound.
 */
using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Effects;

/// <summary>Hits of bullets. They are small, because there can be many in a second.</summary>
public static class BulletHits
{
    /// <summary>
    /// No particle lives longer than 0.6 seconds, so ten hits a second keep at most about 36 of
    /// them alive.
    /// </summary>
    public static readonly Template BulletInGround = EffectParts.UprightTemplate("BulletInGround", static parts => parts
        .Add(Clouds.Earth with
        {
            Burst = 6,
            Size = new(0.2f, 0.42f),
            Speed = new(1.5f, 5),
            Spread = 22,
            Radius = 0.08f,
            Lifetime = new(0.35f, 0.6f),
        }));

    /// <summary>
    /// The layers end one after another: the flash after 0.07 seconds, the fire by 0.18 and the
    /// sparks by 0.4.
    /// </summary>
    public static readonly Template BulletOnMetal = EffectParts.UprightTemplate("BulletOnMetal", static parts => parts
        .Add(ParticleKinds.Sparks with { Burst = 8, Lifetime = new(0.15f, 0.4f), Speed = new(4, 10) })
        .Add(Clouds.Fireball with
        {
            Burst = 3, Size = new(0.25f, 0.45f), Speed = new(0.5f, 2), Radius = 0.1f, Lifetime = new(0.1f, 0.18f),
        })
        .Add(Clouds.Flash with { Burst = 1, Size = new(1, 1.4f), Lifetime = 0.07f }));

    /// <summary>
    /// The colours are those of Blasts.Splash. A spread of 10 instead of the 22 on ground makes a
    /// narrow jet.
    /// </summary>
    public static readonly Template BulletInWater = EffectParts.UprightTemplate("BulletInWater", static parts => parts
        .Add(Clouds.Earth with
        {
            Burst = 6, Size = new(0.16f, 0.34f), Speed = new(2.5f, 5.5f), Spread = 10, Radius = 0.05f, Lifetime = new(0.3f, 0.5f),
            ColourOverLife = new((0, Color.FromRgb(0xEAF6FB)), (1, Color.FromRgb(0x9CCBDD))),
        }));

    /// <summary>A hit on a soldier shows only dust.</summary>
    public static readonly Template BulletOnCloth = EffectParts.UprightTemplate("BulletOnCloth", static parts => parts
        .Add(ParticleKinds.Dust with
        {
            Loops = false,
            PerSecond = 0,
            Duration = 0.05f,
            Burst = 4,
            Size = new(0.15f, 0.3f),
            Lifetime = new(0.25f, 0.4f),
        }));
}
