using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Panels.Campaign;

/// <summary>The light and the shade between the battlefield and the stars of a level's result.</summary>
internal static class ResultPictures
{
    private const int RayCount = 12;

    /// <summary>Darkens the top and the sides, and leaves the place of the winner's tank free.</summary>
    public static readonly Texture Dusk = new("level end dusk", 128, 72, static painter => painter.Fill(static at =>
    {
        var from = (at - new Vector2(0.34f, 0.66f)) * new Vector2(1.5f, 1.35f);
        var far = Smooth(Math.Clamp((from.Length() - 0.22f) / 0.62f, 0, 1));
        return Color.FromRgb(0x0C1730).WithAlpha(0.02f + 0.4f * far);
    }));

    /// <summary>Wide rays that grow softer towards their ends.</summary>
    public static readonly Texture Rays = new("turning light", 512, 512, static painter => painter.Fill(static at =>
    {
        var from = at - new Vector2(0.5f);
        var wave = 0.5f + 0.5f * MathF.Sin(MathF.Atan2(from.Y, from.X) * RayCount);
        var ray = Smooth(Math.Clamp((wave - 0.35f) / 0.4f, 0, 1));
        var near = Math.Clamp(1 - from.Length() * 2, 0, 1);
        return Color.FromRgb(0xFFD98A).WithAlpha(ray * near * near * 0.6f);
    }));

    /// <summary>A soft light around the stars.</summary>
    public static readonly Texture Halo = new("halo", 128, 128, static painter => painter.Fill(static at =>
    {
        var near = Math.Clamp(1 - Vector2.Distance(at, new Vector2(0.5f)) * 2, 0, 1);
        return Color.FromRgb(0xFFC45A).WithAlpha(near * near * 0.5f);
    }));

    private static float Smooth(float share) => share * share * (3 - 2 * share);
}
