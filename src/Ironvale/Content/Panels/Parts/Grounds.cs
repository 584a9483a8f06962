using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Panels.Parts;

/// <summary>The background pictures of menus.</summary>
internal static class Grounds
{
    private const int Width = 960;
    private const int Height = 540;

    /// <summary>A clearing at night, with a light in the middle and firs along the lower edge.</summary>
    public static readonly Texture Night = new("menu ground", Width, Height, static painter => painter.Fill(static at =>
    {
        var ground = Color.Lerp(Sky(at), Color.FromRgb(0x17223A), Firs(at, 27, 0.86f, 0.22f));
        return Color.Lerp(ground, Color.FromRgb(0x101829), Firs(at, 15, 1, 0.32f)).WithAlpha(1);
    }));

    /// <summary>Open water, for the island of the campaign.</summary>
    public static readonly Texture Sea = new("campaign sea", Width, Height, static painter => painter.Fill(static at =>
    {
        var water = Color.Lerp(Color.FromRgb(0x355678), Color.FromRgb(0x1B2A42), at.Y * 0.8f + at.X * 0.2f);
        // The water consists of triangles of slightly different brightness.
        var x = at.X * 9 + at.Y * 3;
        var y = at.Y * 7 - at.X * 2 + 2;
        var half = x % 1 + y % 1 > 1 ? 1 : 0;
        var shade = MathF.Sin(MathF.Floor(x) * 2.4f + MathF.Floor(y) * 4.1f + half * 1.9f);
        return Color.Lerp(water, shade > 0 ? Color.FromRgb(0x4A7696) : Color.FromRgb(0x101A30), 0.06f * MathF.Abs(shade))
            .WithAlpha(1);
    }));

    private static Color Sky(Vector2 at)
    {
        var from = (at - new Vector2(0.4f, 0.44f)) * new Vector2(1.15f, 1.1f);
        var light = MathF.Exp(-from.LengthSquared() * 5);
        var ground = Color.Lerp(Color.FromRgb(0x22304C), Color.FromRgb(0x0D1320), at.Y);
        return Color.Lerp(ground, Color.FromRgb(0x486089), 0.62f * light);
    }

    /// <summary>
    /// Returns how much of a point is covered by firs on a low hill. Only the firs nearest to the point are checked. With the
    /// painter's own shapes, each fir would be compared with every pixel, which takes seconds.
    /// </summary>
    private static float Firs(Vector2 at, int count, float foot, float height)
    {
        const int tiers = 3;
        if (at.Y > Hill(at.X) - 0.05f)
            return 1;
        var cover = 0f;
        var nearest = (int)MathF.Round(at.X * count);
        for (var fir = nearest - 2; fir <= nearest + 2 && at.Y > foot - height; fir++)
        {
            var middle = (fir + 0.3f * MathF.Sin(fir * 2.7f)) / count;
            var tall = height * (0.7f + 0.3f * MathF.Sin(fir * 5.3f));
            for (var tier = 0; tier < tiers; tier++)
            {
                // The way from the tip of this layer of branches to its lower edge, from 0 to 1.
                var down = (at.Y - Hill(middle) + tall * (1 - 0.24f * tier)) / (tall * 0.46f);
                var inside = tall * (0.11f + 0.03f * tier) * down - MathF.Abs(at.X - middle);
                if (down < 1)
                    cover = MathF.Max(cover, Math.Clamp(inside * Width + 0.5f, 0, 1));
            }
        }
        return cover;

        float Hill(float x) => foot + 0.16f * MathF.Pow(x - 0.5f, 2);
    }
}
