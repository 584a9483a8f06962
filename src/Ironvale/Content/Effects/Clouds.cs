using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Effects;

/// <summary>
/// The parts of explosions, for a blast with a radius of about one metre. <see cref="Scaled"/> makes larger ones.
/// </summary>
public static class Clouds
{
    private static readonly Material Glowing = new("fireball") { Emission = 0.85f };

    /// <summary>A very short white flash.</summary>
    public static readonly ParticleSettings Flash = new()
    {
        Duration = 0.05f,
        Burst = 2,
        Lifetime = 0.13f,
        Size = new(1.5f, 2),
        SizeOverLife = Curve.Line(1, 0.4f),
        Glow = 0.9f,
        Region = Sprites.Star,
        ColourOverLife = new((0, new(1, 0.97f, 0.85f)), (1, new(1, 0.7f, 0.3f, 0))),
    };

    /// <summary>Puffs of fire that turn to smoke.</summary>
    public static readonly ParticleSettings Fireball = new()
    {
        Duration = 0.1f,
        Burst = 16,
        Lifetime = new(0.3f, 0.6f),
        Speed = new(0.8f, 3.6f),
        Spread = 85,
        Radius = 0.25f,
        Drag = 4,
        Size = new(0.25f, 0.6f),
        Spin = new(0, 90),
        Acceleration = new(0, 0.8f, 0),
        Mesh = ParticleKinds.Puff,
        Material = Glowing,
        SizeOverLife = new(new CurveKey(0, 0.4f), new CurveKey(0.2f, 1), new CurveKey(0.6f, 0.85f), new CurveKey(1, 0)),
        ColourOverLife = new(
            (0, Color.FromRgb(0xFFF3B8)),
            (0.3f, Color.FromRgb(0xFFC04A)),
            (0.65f, Color.FromRgb(0xF0692A)),
            (1, Color.FromRgb(0x6E3424))),
    };

    /// <summary>Grey puffs that rise, become lighter in colour and last longer than the fire.</summary>
    public static readonly ParticleSettings Smoke = Fireball with
    {
        Burst = 14,
        Lifetime = new(0.8f, 1.7f),
        Speed = new(0.6f, 3),
        Size = new(0.25f, 0.6f),
        Acceleration = new(0.3f, 0.9f, 0.1f),
        Material = Material.Plain,
        ColourOverLife = new((0, Color.FromRgb(0x5E5550)), (1, Color.FromRgb(0xB8B0A8))),
    };

    /// <summary>Earth that is thrown up and falls again.</summary>
    public static readonly ParticleSettings Earth = new()
    {
        Duration = 0.08f,
        Burst = 18,
        Lifetime = new(0.5f, 1),
        Speed = new(2, 6),
        Spread = 35,
        Radius = 0.3f,
        Drag = 0.6f,
        Size = new(0.2f, 0.5f),
        Spin = new(0, 120),
        Acceleration = new(0, -9, 0),
        Mesh = ParticleKinds.Puff,
        SizeOverLife = new(new CurveKey(0, 0.5f), new CurveKey(0.2f, 1), new CurveKey(0.7f, 0.9f), new CurveKey(1, 0)),
        ColourOverLife = new((0, Color.FromRgb(0x6B5138)), (1, Color.FromRgb(0xA58E6C))),
    };

    /// <summary>A ring that spreads from the middle of the explosion.</summary>
    public static readonly ParticleSettings Ring = new()
    {
        Duration = 0.05f,
        Burst = 1,
        Lifetime = 0.28f,
        Size = 1,
        SizeOverLife = Curve.Line(0.6f, 4),
        Glow = 0.5f,
        Region = Sprites.Ring,
        ColourOverLife = new((0, new(1, 0.9f, 0.7f, 0.55f)), (1, new(1, 0.85f, 0.65f, 0))),
    };

    /// <summary>A warm glow around the fire.</summary>
    public static readonly ParticleSettings Halo = new()
    {
        Duration = 0.1f,
        Burst = 2,
        Lifetime = new(0.3f, 0.45f),
        Size = new(2.2f, 2.8f),
        SizeOverLife = Curve.Line(1, 0.7f),
        Glow = 0.8f,
        ColourOverLife = new((0, new(1, 0.7f, 0.35f, 0.5f)), (1, new(1, 0.4f, 0.15f, 0))),
    };

    /// <summary>Makes the same cloud larger. A larger cloud also lasts longer, which makes it look heavier.</summary>
    public static ParticleSettings Scaled(this ParticleSettings kind, float by)
    {
        var root = MathF.Sqrt(by);
        return kind with
        {
            Size = Times(kind.Size, by),
            Speed = Times(kind.Speed, root),
            Radius = kind.Radius * by,
            Lifetime = Times(kind.Lifetime, root),
            Burst = (int)MathF.Ceiling(kind.Burst * root),
        };
    }

    private static ValueRange Times(ValueRange range, float by) => new(range.Min * by, range.Max * by);
}
