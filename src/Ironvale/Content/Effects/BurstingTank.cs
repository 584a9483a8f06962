using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Effects;

/// <summary>
/// The layers of the fireball in which a destroyed vehicle bursts. From the middle to the outside: a white-hot core, flames,
/// lumps of burnt fuel that cover some of the flames, and glowing splinters. The fireball is about five metres wide and lasts
/// about one and a half seconds. It burns above the hull, which stays visible.
/// </summary>
internal static class BurstingTank
{
    private static readonly Material Hot = new("hot core") { Emission = 0.34f };

    // Flames are partly lit by the sun, so that their lumps look solid.
    private static readonly Material Burning = new("flames") { Emission = 0.3f };

    private static readonly Mesh Lump = new MeshBuilder().Painted().Vary(0.12f).Ball(default, 0.5f, 0.3f).Build("lump of fire");

    public static readonly ParticleSettings Core = Clouds.Fireball with
    {
        Burst = 14,
        Lifetime = new(1.4f, 1.9f),
        Speed = new(0.5f, 2.4f),
        Radius = 0.9f,
        Size = new(1.9f, 2.8f),
        Acceleration = new(0, 2, 0),
        Mesh = Lump,
        Material = Hot,
        ColourOverLife = new(
            (0, Color.FromRgb(0xFFFBE0)),
            (0.25f, Color.FromRgb(0xFFDC58)),
            (0.55f, Color.FromRgb(0xFFAE30)),
            (0.8f, Color.FromRgb(0xE8691E)),
            (1, Color.FromRgb(0x7A3A22))),
    };

    public static readonly ParticleSettings Flames = Clouds.Fireball with
    {
        Burst = 14,
        Lifetime = new(1.2f, 1.9f),
        Speed = new(2.5f, 6.5f),
        Spread = 80,
        Radius = 0.8f,
        Drag = 4.5f,
        Size = new(0.9f, 1.9f),
        Acceleration = new(0, 2.4f, 0),
        Mesh = Lump,
        Material = Burning,
        ColourOverLife = new(
            (0, Color.FromRgb(0xFFF0A0)),
            (0.25f, Color.FromRgb(0xFFCB45)),
            (0.5f, Color.FromRgb(0xFF9430)),
            (0.85f, Color.FromRgb(0xC24A1F)),
            (1, Color.FromRgb(0x3E2A26))),
    };

    /// <summary>The outer flames, which have cooled down to red.</summary>
    public static readonly ParticleSettings Tongues = Flames with
    {
        Burst = 6,
        Lifetime = new(0.7f, 1.2f),
        Speed = new(6, 9),
        Size = new(0.6f, 1.2f),
        ColourOverLife = new(
            (0, Color.FromRgb(0xFFB63A)),
            (0.25f, Color.FromRgb(0xFF8A26)),
            (0.6f, Color.FromRgb(0xD94E1C)),
            (1, Color.FromRgb(0x3E2A26))),
    };

    public static readonly ParticleSettings Crust = Clouds.Smoke with
    {
        Burst = 9,
        Lifetime = new(0.9f, 1.5f),
        Speed = new(3, 7.5f),
        Spread = 80,
        Drag = 4,
        Mesh = Lump,
        Size = new(0.9f, 1.5f),
        Acceleration = new(0.3f, 2, 0.1f),
        ColourOverLife = new(
            (0, Color.FromRgb(0x9A5428)),
            (0.4f, Color.FromRgb(0x6A3B28)),
            (0.7f, Color.FromRgb(0x4E4542)),
            (1, Color.FromRgb(0xA39B95))),
    };

    /// <summary>The light that the fire throws into the smoke and dust around it.</summary>
    public static readonly ParticleSettings Glow = Clouds.Halo with
    {
        Burst = 2,
        Lifetime = new(1.5f, 1.7f),
        Size = new(10, 12),
        SizeOverLife = Curve.Line(0.8f, 1.1f),
        ColourOverLife = new((0, new(1, 0.7f, 0.3f, 0.6f)), (0.4f, new(1, 0.55f, 0.2f, 0.2f)), (1, new(1, 0.35f, 0.1f, 0))),
    };

    /// <summary>A soft light over the lumps in the middle, which makes them look like one fire.</summary>
    public static readonly ParticleSettings Heart = Clouds.Halo with
    {
        Burst = 3,
        Lifetime = new(1.3f, 1.6f),
        Radius = 0.6f,
        Speed = new(0, 1.5f),
        Size = new(4, 5.5f),
        SizeOverLife = Curve.Line(0.8f, 1),
        ColourOverLife = new((0, new(1, 0.85f, 0.4f, 0.5f)), (0.4f, new(1, 0.55f, 0.18f, 0.12f)), (1, new(1, 0.3f, 0.05f, 0))),
    };

    public static readonly ParticleSettings Splinters = ParticleKinds.Sparks with
    {
        Burst = 80,
        Lifetime = new(0.7f, 1.7f),
        Speed = new(7, 19),
        Spread = 80,
        Drag = 1.6f,
        Size = new(0.14f, 0.28f),
        Stretch = 0.1f,
        Glow = 0.5f,
    };

    /// <summary>Sparks that the fire goes on throwing out while it burns.</summary>
    public static readonly ParticleSettings Crackle = ParticleKinds.Sparks with
    {
        Duration = 1.1f,
        Burst = 0,
        PerSecond = 110,
        Lifetime = new(0.4f, 0.8f),
        Speed = new(8, 15),
        Spread = 85,
        Radius = 1.2f,
        Drag = 1,
        Bounce = null,
        ColourOverLife = new((0, Color.FromRgb(0xFFF6C0)), (0.7f, Color.FromRgb(0xFFB63A)), (1, new(1, 0.4f, 0.1f, 0))),
        Size = new(0.16f, 0.28f),
        Stretch = 0.12f,
        Glow = 0.35f,
    };
}
