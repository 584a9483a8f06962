using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Effects;

/// <summary>
/// The dust that vehicles raise, and the tracks that they leave on the ground. Each map uses one of the templates.
/// </summary>
public static class TerrainDust
{
    /// <summary>
    /// The part of the texture with the bars that a tank's track leaves. <see cref="TyreMark"/> has the slanting blocks of a
    /// tyre.
    /// </summary>
    public static readonly Rect TrackMark = new(0, 0, 0.5f, 1);

    public static readonly Rect TyreMark = new(0.5f, 0, 0.5f, 1);

    private static readonly Texture Earth = Tread("tread", Color.FromRgb(0x382413));

    public static readonly Template Grass = Make("GrassDust", Color.FromRgb(0xB9A97A), Earth);

    public static readonly Template Sand = Make("SandDust", Color.FromRgb(0xE6CC94), Earth);

    public static readonly Template Snow = Make(
        "SnowDust", Color.FromRgb(0xF4F7FA), Tread("tread in snow", Color.FromRgb(0x4A679C)));

    public static readonly Template Paving = Make(
        "SootDust", Color.FromRgb(0x8C88A0), Tread("tread on stone", Color.FromRgb(0x1E1C2C)));

    /// <param name="name">The name of the texture.</param>
    /// <param name="ground">The colour of the pressed ground.</param>
    private static Texture Tread(string name, Color ground)
    {
        var pressed = ground.WithAlpha(0.28f);
        var dent = Color.Lerp(ground, Color.Black, 0.2f).WithAlpha(0.5f);
        return new Texture(name, 64, 32, painter => painter
            .Fill(ground.WithAlpha(0))
            .Box(new Rect(0.02f, 0, 0.46f, 1), pressed)
            .Box(new Rect(0.03f, 0.2f, 0.44f, 0.45f), dent, 0.05f)
            .Box(new Rect(0.55f, 0, 0.4f, 1), pressed)
            .Polygon(dent, new(0.56f, 0.1f), new(0.74f, 0.4f), new(0.74f, 0.75f), new(0.56f, 0.45f))
            .Polygon(dent, new(0.94f, 0.1f), new(0.76f, 0.4f), new(0.76f, 0.75f), new(0.94f, 0.45f))) { Repeats = true };
    }

    private static Template Make(string name, Color colour, Texture tread) => new(name, dust =>
    {
        // The dust flies in the forward direction of this object, which points up and backwards from the vehicle.
        dust.Add(new ParticleSystem
        {
            PlaysWhenEnabled = false,
            Settings = ParticleKinds.Dust with
            {
                PerSecond = 14,
                Size = new(0.5f, 0.9f),
                ColourOverLife = new((0, colour.WithAlpha(0)), (0.15f, colour.WithAlpha(0.5f)), (1, colour.WithAlpha(0))),
            },
        });
        var track = new SceneObject("Track", dust);
        track.Add(new Trail
        {
            IsOnGround = true,
            Width = 0.6f,
            Time = 0,
            Texture = tread,
            Region = TrackMark,
            Repeat = 0.36f,
        });
        dust.Add(new VehicleDust { Dust = dust.Require<ParticleSystem>(), Track = track.Require<Trail>() });
        dust.Add<PerformaceRegister>(register =>
        {
            register.m_DustTerrain.Add(dust.Require<ParticleSystem>());
            register.m_TrailTerrain.Add(track.Require<Trail>());
        });
    });
}
