using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Panels.Campaign;

/// <summary>The picture of a golden star with facets, in two sizes.</summary>
internal static class StarPicture
{
    public static readonly Texture Large = Make(256);
    public static readonly Texture Small = Make(48);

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
