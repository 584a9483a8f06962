using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Effects;

/// <summary>Hits of bullets. They are small, because there can be many in a second.</summary>
public static class BulletHits
{
    public static readonly Template BulletInGround = EffectParts.UprightTemplate("BulletInGround", static parts => parts
        .Add(Clouds.Earth with
        {
            Burst = 5,
            Size = new(0.1f, 0.22f),
            Speed = new(1, 3.5f),
            Spread = 20,
            Radius = 0.05f,
            Lifetime = new(0.3f, 0.5f),
        }));

    public static readonly Template BulletOnMetal = EffectParts.UprightTemplate("BulletOnMetal", static parts => parts
        .Add(ParticleKinds.Sparks with { Burst = 7, Lifetime = new(0.12f, 0.35f), Speed = new(3, 8) })
        .Add(Clouds.Flash with { Burst = 1, Size = new(0.5f, 0.7f), Lifetime = 0.06f }));

    public static readonly Template BulletInWater = EffectParts.UprightTemplate("BulletInWater", static parts => parts
        .Add(Clouds.Earth with
        {
            Burst = 6, Size = new(0.08f, 0.18f), Speed = new(2, 4.5f), Spread = 10, Radius = 0.05f, Lifetime = new(0.3f, 0.5f),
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
