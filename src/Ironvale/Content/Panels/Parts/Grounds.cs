using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Panels.Parts;

/// <summary>What menus stand on, where nothing else lies behind them.</summary>
internal static class Grounds
{
    /// <summary>Night, with a light over the stage.</summary>
    public static readonly Texture Night = new("menu ground", 320, 180, static painter => painter.Fill(static at =>
    {
        var from = (at - new Vector2(0.4f, 0.44f)) * new Vector2(1.15f, 1.1f);
        var light = MathF.Exp(-from.LengthSquared() * 5);
        var ground = Color.Lerp(Color.FromRgb(0x22304C), Color.FromRgb(0x0D1320), at.Y);
        return Color.Lerp(ground, Color.FromRgb(0x486089), 0.62f * light).WithAlpha(1);
    }));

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
