using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Panels.Parts;

/// <summary>What menus stand on, where nothing else lies behind them.</summary>
internal static class Grounds
{
    /// <summary>A clearing at night, with a light over the stage and firs along the lower edge.</summary>
    public static readonly Texture Night = new("menu ground", 960, 540, static painter =>
    {
        painter.Fill(Sky);
        AddFirs(painter, 29, 0.84f, 0.2f, Color.FromRgb(0x17223A));
        AddFirs(painter, 17, 0.98f, 0.3f, Color.FromRgb(0x101829));
    });

    private static Color Sky(Vector2 at)
    {
        var from = (at - new Vector2(0.4f, 0.44f)) * new Vector2(1.15f, 1.1f);
        var light = MathF.Exp(-from.LengthSquared() * 5);
        var ground = Color.Lerp(Color.FromRgb(0x22304C), Color.FromRgb(0x0D1320), at.Y);
        return Color.Lerp(ground, Color.FromRgb(0x486089), 0.62f * light).WithAlpha(1);
    }

    // Unequal ones, side by side on a flat hill.
    private static void AddFirs(Painter painter, int count, float foot, float height, Color colour)
    {
        const int tiers = 3;
        for (var i = 0; i <= count; i++)
        {
            var x = (i + 0.3f * MathF.Sin(i * 2.7f)) / count;
            var tall = height * (0.7f + 0.3f * MathF.Sin(i * 5.3f));
            for (var tier = 0; tier < tiers; tier++)
            {
                var top = Hill(x) - tall * (1 - 0.24f * tier);
                var half = tall * (0.1f + 0.04f * tier);
                painter.Polygon(colour, new(x, top), new(x - half, top + tall * 0.46f), new(x + half, top + tall * 0.46f));
            }
        }
        var edge = Enumerable.Range(0, 25).Select(i => new Vector2(i / 24f, Hill(i / 24f) - 0.05f));
        painter.Polygon(colour, [.. edge, Vector2.One, Vector2.UnitY]);

        float Hill(float x) => foot + 0.16f * MathF.Pow(x - 0.5f, 2);
    }

    /// <summary>Open water, for the campaign's island.</summary>
    public static readonly Texture Sea = new("campaign sea", 960, 540, static painter => painter.Fill(static at =>
    {
        var water = Color.Lerp(Color.FromRgb(0x355678), Color.FromRgb(0x1B2A42), at.Y * 0.8f + at.X * 0.2f);
        // Facets of unequal size, like those of the land.
        var x = at.X * 9 + at.Y * 3;
        var y = at.Y * 7 - at.X * 2 + 2;
        var half = x % 1 + y % 1 > 1 ? 1 : 0;
        var shade = MathF.Sin(MathF.Floor(x) * 2.4f + MathF.Floor(y) * 4.1f + half * 1.9f);
        return Color.Lerp(water, shade > 0 ? Color.FromRgb(0x4A7696) : Color.FromRgb(0x101A30), 0.09f * MathF.Abs(shade))
            .WithAlpha(1);
    }));
}
