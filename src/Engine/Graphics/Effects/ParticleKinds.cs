/*
 * Holds shared settings for particle effects, which differ in how they emit and how they are
 * drawn. Looping kinds give a rate per second, while sparks and debris give a burst and a short
 * duration. Smoke and debris have a mesh; the others have none. Static fields are set from top to
 * bottom, so Puff must stay above Smoke, and Smoke above Haze, which copies it. Haze therefore
 * also takes over changes to Smoke's lifetime, speed, spread, radius, spin and acceleration.
 * Debris has a single colour key, which Gradient returns for its whole life.
 */
namespace Ironvale.Engine.Graphics;

/// <summary>
/// Ready-made effects. Variants are made with <c>with</c>: <c>ParticleKinds.Smoke with { Loops = false }</c>.
/// </summary>
public static class ParticleKinds
{
    /// <summary>A ball, one metre wide. Solid-looking smoke consists of many of them.</summary>
    public static readonly Mesh Puff = new MeshBuilder().Painted().Vary(0.04f).Ball(default, 0.5f, 0.12f).Build("puff");

    /// <summary>A solid-looking column of smoke, from something that burns.</summary>
    public static readonly ParticleSettings Smoke = new()
    {
        Loops = true,
        PerSecond = 9,
        Lifetime = new(2.6f, 3.8f),
        Speed = new(1.2f, 1.7f),
        Spread = 10,
        Radius = 0.2f,
        Size = new(0.55f, 0.95f),
        Spin = new(10, 40),
        Acceleration = new(0.35f, 0.15f, 0.1f),
        SizeOverLife = new(new CurveKey(0, 0.3f), new CurveKey(0.2f, 0.9f), new CurveKey(0.6f, 1.25f), new CurveKey(1, 0)),
        ColourOverLife = new((0, Color.FromRgb(0x4A4441)), (0.4f, Color.FromRgb(0x6E6866)), (1, Color.FromRgb(0xB5B0AD))),
        Mesh = Puff,
    };

    /// <summary>Thin, transparent smoke.</summary>
    public static readonly ParticleSettings Haze = Smoke with
    {
        Mesh = null,
        PerSecond = 14,
        Size = new(0.8f, 1.3f),
        SizeOverLife = Curve.Line(0.6f, 2.6f),
        ColourOverLife = new(
            (0, new(0.2f, 0.19f, 0.19f, 0)),
            (0.12f, new(0.25f, 0.24f, 0.24f, 0.6f)),
            (0.5f, new(0.4f, 0.39f, 0.4f, 0.4f)),
            (1, new(0.62f, 0.62f, 0.64f, 0))),
        Region = Sprites.Puff,
    };

    /// <summary>
    /// Flames that rise faster and faster, shrink to 0.15 of their size and turn from yellow to
    /// dark red. The last colour has an alpha of 0, so a particle has faded out when it is removed
    /// instead of vanishing at once. With a lifetime of 0.8 seconds and 0.6 remaining, the age is
    /// 0.25, which lies halfway between the first two colour keys. At 26 particles per second that
    /// live 0.8 seconds at the longest, about 21 exist at a time at the most, so raising either
    /// number raises the drawing cost.
    /// </summary>
    public static readonly ParticleSettings Fire = new()
    {
        Loops = true,
        PerSecond = 26,
        Lifetime = new(0.45f, 0.8f),
        Speed = new(0.8f, 1.6f),
        Spread = 15,
        Radius = 0.3f,
        Size = new(0.6f, 1),
        Spin = new(0, 90),
        Acceleration = new(0, 1.2f, 0),
        SizeOverLife = Curve.Line(1, 0.15f),
        ColourOverLife = new(
            (0, new(1, 0.78f, 0.35f, 0.85f)), (0.5f, new(1, 0.42f, 0.12f, 0.7f)), (1, new(0.7f, 0.12f, 0.03f, 0))),
        Glow = 0.85f,
    };

    /// <summary>Sparks that fly and bounce.</summary>
    public static readonly ParticleSettings Sparks = new()
    {
        Duration = 0.1f,
        Burst = 24,
        Lifetime = new(0.3f, 0.8f),
        Speed = new(3, 9),
        Spread = 70,
        Size = new(0.06f, 0.12f),
        Acceleration = new(0, -9.8f, 0),
        Drag = 1,
        Bounce = 0.4f,
        Stretch = 0.05f,
        ColourOverLife = new((0, new(1, 0.95f, 0.7f)), (0.5f, new(1, 0.6f, 0.2f)), (1, new(0.9f, 0.2f, 0.05f, 0))),
        Glow = 1,
    };

    /// <summary>Dust behind wheels and tracks.</summary>
    public static readonly ParticleSettings Dust = new()
    {
        Loops = true,
        PerSecond = 16,
        Lifetime = new(0.7f, 1.3f),
        Speed = new(0.4f, 1),
        Spread = 50,
        Radius = 0.2f,
        Size = new(0.35f, 0.6f),
        Spin = new(10, 60),
        Acceleration = new(0, 0.3f, 0),
        Drag = 1.5f,
        SizeOverLife = Curve.Line(0.7f, 2),
        ColourOverLife = new(
            (0, new(0.8f, 0.7f, 0.54f, 0)), (0.15f, new(0.82f, 0.72f, 0.56f, 0.55f)), (1, new(0.88f, 0.8f, 0.66f, 0))),
        Region = Sprites.Puff,
    };

    /// <summary>Solid lumps that fly apart, bounce, lie still and shrink away.</summary>
    public static readonly ParticleSettings Debris = new()
    {
        Duration = 0.1f,
        Burst = 14,
        Lifetime = new(1.2f, 2.4f),
        Speed = new(3, 7),
        Spread = 55,
        Radius = 0.3f,
        Size = new(0.1f, 0.3f),
        Spin = new(120, 600),
        Acceleration = new(0, -9.8f, 0),
        Bounce = 0.35f,
        SizeOverLife = new(new CurveKey(0, 1), new CurveKey(0.8f, 1), new CurveKey(1, 0)),
        Mesh = new MeshBuilder().Painted().Vary(0.1f).Box(default, new(1, 0.7f, 0.8f), 0.12f, 0.8f).Build("lump"),
        ColourOverLife = new((0, Color.FromRgb(0x5B4A3C))),
    };
}
