using Ironvale.Combat.Damage;
using Ironvale.Content.Sounds;
using Ironvale.Engine.Audio;
using Ironvale.Engine.Graphics;
using Ironvale.Net;

namespace Ironvale.Content.Effects;

/// <summary>The marks that explosions and falling crates leave on the ground. They fade after a while.</summary>
public static class Craters
{
    private static readonly TextureAtlas Atlas = new("craters", 256, ("crater", Paint));

    public static readonly Template Earth = Make("EarthCrater", Color.White);

    public static readonly Template Sand = Make("SandCrater", Color.FromRgb(0xF0D9B0));

    /// <summary>A crater with a ring of thrown-up snow. The ring soon sinks into the ground.</summary>
    public static readonly Template Snow = Make("SnowCrater", Color.FromRgb(0xB9C4D6), static crater =>
    {
        var burnt = crater.Require<GroundMark>();
        (burnt.FadeAfter, burnt.FadeTime) = (4, 6);
        crater.Add(new MeshRenderer { Mesh = Template.Share(HeapSnow), CastsShadow = false });
        crater.Add<CraterHide>();
    });

    /// <summary>
    /// The earth that a landing crate throws up, with the sound of the landing. It fades soon. Where a crate has burst, a dark spot
    /// would look like the shadow of something invisible.
    /// </summary>
    public static readonly Template Landing = new("LandingCrater", static dent =>
    {
        dent.Add(new GroundMark
        {
            Texture = Template.Share(static () => new Texture("landing", 128, 128, static painter => painter
                .Polygon(new Color(0.64f, 0.5f, 0.35f, 0.5f), Ring(13, 0.48f, 0.34f, unrest: 0.2f)))),
            Region = new Rect(0, 0, 1, 1),
            Size = new Vector2(4),
            FadeAfter = 2,
            FadeTime = 4,
        });
        dent.Add<DecalPool>();
        dent.Add(new AudioSource { Clip = ItemSounds.CrateLands, Group = GameMixer.InGameSounds });
        dent.Add<SoundsWhenShown>();
    });

    private static Template Make(string name, Color colour, Action<SceneObject>? load = null) => new(name, crater =>
    {
        crater.Add(new GroundMark
        {
            // A mark with a size of 1 would be as wide as the explosion. This one is a little larger, because the star that is
            // painted in it doesn't reach its edges.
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

    // The ring of snow is one unit wide, and is scaled with its crater.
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

    // The crater is drawn with flat facets, like the land.
    private static void Paint(Painter painter)
    {
        painter.Polygon(new Color(0.3f, 0.22f, 0.15f, 0.3f), Ring(14, 0.46f, 0.3f, unrest: 0.2f));
        painter.Polygon(new Color(0.64f, 0.5f, 0.35f, 0.7f), Ring(11, 0.28f, 0.25f));
        painter.Polygon(new Color(0.27f, 0.2f, 0.14f, 0.85f), Ring(9, 0.21f, 0.19f));
        painter.Polygon(new Color(0.13f, 0.1f, 0.08f, 0.85f), Ring(7, 0.13f, 0.11f));
    }

    /// <summary>Returns the corners of a star whose rays differ a little in length.</summary>
    private static Vector2[] Ring(int corners, float far, float near, float unrest = 0.06f) =>
        [.. Enumerable.Range(0, corners).Select(i =>
        {
            var (sine, cosine) = MathF.SinCos((i + 0.3f * MathF.Sin(i * 4.1f)) * MathF.Tau / corners);
            var reach = (i % 2 == 0 ? far : near) * (1 - unrest * (0.5f + 0.5f * MathF.Sin(i * 2.7f)));
            return new Vector2(0.5f) + new Vector2(sine, cosine) * reach;
        })];
}
