using Ironvale.Combat.Damage;
using Ironvale.Content.Sounds;
using Ironvale.Engine.Audio;
using Ironvale.Engine.Graphics;
using Ironvale.Net;

namespace Ironvale.Content.Effects;

/// <summary>What explosions and heavy things leave on the ground. They fade when the battle has moved on.</summary>
public static class Craters
{
    private static readonly TextureAtlas Atlas = new("craters", 256, ("crater", Paint));

    public static readonly Template Earth = Make("EarthCrater", Color.White);

    public static readonly Template Sand = Make("SandCrater", Color.FromRgb(0xF0D9B0));

    /// <summary>Ringed by what was thrown up, which soon settles again.</summary>
    public static readonly Template Snow = Make("SnowCrater", Color.FromRgb(0xB9C4D6), static crater =>
    {
        var burnt = crater.Require<GroundMark>();
        (burnt.FadeAfter, burnt.FadeTime) = (4, 6);
        crater.Add(new MeshRenderer { Mesh = HeapSnow(), CastsShadow = false });
        crater.Add<CraterHide>();
    });

    /// <summary>Where something heavy came down, with its thud.</summary>
    public static readonly Template Landing = new("LandingCrater", static dent =>
    {
        dent.Add(new GroundMark
        {
            Texture = new Texture("landing", 64, 64, static painter => painter
                .Disc(new(0.5f), 0.48f, new Color(0.3f, 0.23f, 0.16f, 0.4f), 0.2f)),
            Region = new Rect(0, 0, 1, 1),
            Size = new Vector2(4),
            FadeAfter = 20,
            FadeTime = 10,
        });
        dent.Add<DecalPool>();
        dent.Add(new AudioSource { Clip = ItemSounds.CrateLands, Group = GameMixer.InGameSounds });
        dent.Add<SoundsWhenShown>();
    });

    private static Template Make(string name, Color colour, Action<SceneObject>? load = null) => new(name, crater =>
    {
        crater.Add(new GroundMark
        {
            // The burnt part is as wide as the blast; single rays reach farther.
            Texture = Atlas.Texture,
            Region = Atlas[0],
            Size = new Vector2(1.25f),
            Colour = colour,
            FadeAfter = 40,
            FadeTime = 10,
        });
        crater.Add<DecalPool>();
        load?.Invoke(crater);
    });

    // As wide as its crater.
    private static Mesh HeapSnow()
    {
        var b = new MeshBuilder().Vary(0.04f).Plain(0xF2F6FB);
        const int heaps = 13;
        for (var i = 0; i < heaps; i++)
        {
            var (sine, cosine) = MathF.SinCos(i * MathF.Tau / heaps);
            var size = 0.075f + 0.025f * MathF.Sin(i * 2.3f);
            b.Ball(new Vector3(sine, 0, cosine) * (0.5f - size), size, dents: 0.2f, isFine: false, squash: 0.45f);
        }
        return b.Build("thrown snow");
    }

    private sealed class SoundsWhenShown : Component
    {
        protected override void OnEnabled() => Object.Require<AudioSource>().Play();
    }

    private static void Paint(Painter painter)
    {
        painter.Fill(static at =>
        {
            var from = at - new Vector2(0.5f);
            var distance = from.Length() * 2;
            var angle = MathF.Atan2(from.Y, from.X);
            var edge = 0.58f + 0.05f * MathF.Sin(angle * 5 + 1) + 0.04f * MathF.Sin(angle * 9) + 0.05f * MathF.Sin(angle * 3 + 2);
            // Earth thrown out in a few strokes of uneven length.
            var strokes = (0.12f + 0.1f * MathF.Sin(angle * 4 + 0.7f))
                * MathF.Pow(MathF.Abs(MathF.Sin(angle * 5.5f + 1.9f * MathF.Sin(angle * 2))), 3);
            var scorch = Math.Clamp((edge + strokes - distance) * 2.6f, 0, 1);
            var rim = Math.Clamp(1 - MathF.Abs(distance - 0.44f) * 6, 0, 1);
            return Color.Lerp(new Color(0.3f, 0.23f, 0.16f), new Color(0.66f, 0.52f, 0.36f), rim).WithAlpha(scorch * 0.66f);
        });
        painter.Disc(new(0.5f), 0.17f, new Color(0.16f, 0.12f, 0.09f, 0.75f), 0.12f);
    }
}
