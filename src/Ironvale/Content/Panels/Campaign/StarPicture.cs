using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Panels.Campaign;

/// <summary>The pictures of a golden star with facets, in two sizes, of stars that aren't won, and of a coin.</summary>
internal static class StarPicture
{
    public static readonly Texture Large = MakeLarge(320);
    public static readonly Texture Small = Make(48);

    /// <summary>The outline of a small star that can still be won.</summary>
    public static readonly Texture Open = MakeOutline("open star", 0.075f, Color.FromRgb(0xFFD35C));

    /// <summary>A grey, crossed-out small star that can't be won any more.</summary>
    public static readonly Texture Lost = MakeOutline("lost star", 0.06f, Color.FromRgb(0x7C8AA6), static painter => painter
        .Line(new(0.14f), new(0.86f), 0.11f, Color.FromRgb(0xF0624D))
        .Line(new(0.86f, 0.14f), new(0.14f, 0.86f), 0.11f, Color.FromRgb(0xF0624D)));

    /// <summary>
    /// A small, darker golden star. The player keeps the star although its task has failed this time.
    /// </summary>
    public static readonly Texture Kept = Make(48, "kept star", static painter => painter.Polygon(
        Color.FromRgb(0x10151F).WithAlpha(0.55f), [.. Enumerable.Range(0, 10).Select(static i => Corner(new(0.5f, 0.53f), i))]));

    /// <summary>A gold coin with a star.</summary>
    public static readonly Texture Coin = new("flying coin", 64, 64, static painter =>
    {
        var middle = new Vector2(0.5f);
        FillRound(painter, middle, 0.48f, Color.FromRgb(0xB8690F));
        FillRound(painter, middle, 0.42f, Color.FromRgb(0xFFC93C));
        FillRound(painter, middle, 0.33f, Color.FromRgb(0xE89A22));
        for (var i = 0; i < 10; i++)
        {
            var from = middle + (Corner(middle, i) - middle) * 0.6f;
            var to = middle + (Corner(middle, i + 1) - middle) * 0.6f;
            painter.Polygon(Color.FromRgb(0xFFF0B0), middle, from, to);
        }
    });

    private static void FillRound(Painter painter, Vector2 middle, float radius, Color colour) =>
        painter.Polygon(colour, [.. Enumerable.Range(0, 24).Select(i =>
        {
            var (sine, cosine) = MathF.SinCos(i * MathF.Tau / 24);
            return middle + new Vector2(cosine, sine) * radius;
        })]);

    /// <summary>Draws a thick star: its dark side below, and on top ten facets within a bright edge.</summary>
    private static Texture MakeLarge(int side) => new($"star {side}", side, side, static painter =>
    {
        const int layers = 7;
        const float thickness = 0.065f;
        var middle = new Vector2(0.5f, 0.5f);
        for (var layer = layers; layer > 0; layer--)
        {
            var depth = (float)layer / layers;
            painter.Polygon(
                Color.Lerp(Color.FromRgb(0xC8741A), Color.FromRgb(0x8E4A10), depth),
                Outline(middle + new Vector2(0.1f, 1) * thickness * depth, 1));
        }
        painter.Polygon(Color.FromRgb(0xFFE48A), Outline(middle, 1));
        for (var i = 0; i < 10; i++)
        {
            var a = LargeCorner(middle, i, 0.93f);
            var c = LargeCorner(middle, i + 1, 0.93f);
            // The light comes from the upper left.
            var light = Vector2.Dot(Vector2.Normalize((a + c) / 2 - middle), Vector2.Normalize(new Vector2(-0.6f, -0.8f)));
            var side = i % 2 == 0 ? -0.2f : 0.2f;
            var colour = Color.Lerp(
                Color.FromRgb(0xEE9A1E), Color.FromRgb(0xFFDC58), Math.Clamp(0.5f + 0.35f * light + side, 0, 1));
            painter.Polygon(colour, middle, a, c);
        }

        static Vector2[] Outline(Vector2 middle, float size) =>
            [.. Enumerable.Range(0, 10).Select(i => LargeCorner(middle, i, size))];
    });

    private static Vector2 LargeCorner(Vector2 middle, int i, float size)
    {
        var (sine, cosine) = MathF.SinCos(i * MathF.PI / 5);
        return middle + new Vector2(sine, -cosine) * (size * (i % 2 == 0 ? 0.46f : 0.235f));
    }

    private static Texture Make(int side, string name = "star", Action<Painter>? finish = null) =>
        new($"{name} {side}", side, side, painter =>
        {
            var middle = new Vector2(0.5f, 0.53f);
            for (var i = 0; i < 10; i++)
            {
                var a = Corner(middle, i);
                var c = Corner(middle, i + 1);
                // The light comes from the upper left.
                var light = Vector2.Dot(Vector2.Normalize((a + c) / 2 - middle), Vector2.Normalize(new Vector2(-0.7f, -0.7f)));
                var side = i % 2 == 0 ? 0.16f : -0.12f;
                var colour = Color.Lerp(
                    Color.FromRgb(0xE08A1C), Color.FromRgb(0xFFE27A), Math.Clamp(0.55f + 0.3f * light + side, 0, 1));
                painter.Polygon(colour, middle, a, c);
            }
            finish?.Invoke(painter);
        });

    private static Texture MakeOutline(string name, float width, Color colour, Action<Painter>? finish = null) =>
        new(name, 48, 48, painter =>
        {
            var middle = new Vector2(0.5f, 0.53f);
            // The dark rim is visible where the picture has no dark background.
            for (var i = 0; i < 10; i++)
                painter.Line(Place(i), Place(i + 1), width * 2.4f, Color.FromRgb(0x10151F));
            for (var i = 0; i < 10; i++)
                painter.Line(Place(i), Place(i + 1), width, colour);
            finish?.Invoke(painter);

            // The outline is as large as the whole star, so its lines run a little further inside.
            Vector2 Place(int i) => middle + (Corner(middle, i) - middle) * 0.9f;
        });

    private static Vector2 Corner(Vector2 middle, int i)
    {
        var (sine, cosine) = MathF.SinCos(i * MathF.PI / 5);
        return middle + new Vector2(sine, -cosine) * (i % 2 == 0 ? 0.48f : 0.235f);
    }
}
