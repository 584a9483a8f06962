using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Panels.Campaign;

/// <summary>The picture of a golden star with facets, in two sizes.</summary>
internal static class StarPicture
{
    public static readonly Texture Large = Make(256);
    public static readonly Texture Small = Make(48);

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

    private static Texture Make(int side) => new($"star {side}", side, side, static painter =>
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
    });

    private static Vector2 Corner(Vector2 middle, int i)
    {
        var (sine, cosine) = MathF.SinCos(i * MathF.PI / 5);
        return middle + new Vector2(sine, -cosine) * (i % 2 == 0 ? 0.48f : 0.235f);
    }
}
