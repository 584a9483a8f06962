namespace Ironvale.Engine.Graphics;

public enum ShadowQuality { Off, Hard, Soft }

/// <summary>The settings of one quality level.</summary>
/// <param name="Shadows">
/// The kind of the sun's shadows. Without them, soft dark spots can be drawn below vehicles instead.
/// </param>
/// <param name="ShadowPixels">Width and height of the shadow map.</param>
/// <param name="GroundPixels">Width and height of the texture with the marks on the ground.</param>
/// <param name="Samples">
/// Samples per pixel, which smooth the edges. The graphics card's maximum is used if it is lower.
/// </param>
/// <param name="HalfTextures">Whether large textures are kept at half their resolution.</param>
public sealed record QualityLevel(
    ShadowQuality Shadows, int ShadowPixels, int GroundPixels, int Samples, bool HalfTextures = false);

/// <summary>The graphics quality. Changes take effect when the next frame is drawn.</summary>
public static class Quality
{
    public const int Highest = 5;

    private static readonly QualityLevel[] Levels =
    [
        new(ShadowQuality.Off, 0, 512, 1, true),
        new(ShadowQuality.Hard, 1024, 512, 1),
        new(ShadowQuality.Soft, 1024, 1024, 1),
        new(ShadowQuality.Soft, 1024, 1024, 2),
        new(ShadowQuality.Soft, 2048, 2048, 4),
        new(ShadowQuality.Soft, 2048, 2048, 8),
    ];

    /// <summary>The level, from 0, the fastest, to <see cref="Highest"/>. Values outside this range are clamped.</summary>
    public static int Level { get; set => field = Math.Clamp(value, 0, Highest); } = 4;

    public static QualityLevel Current => Levels[Level];

    /// <summary>Whether large textures are kept at half their resolution on every level.</summary>
    public static bool HalfTextures { get; set; }

    internal static bool HalvesTextures => HalfTextures || Current.HalfTextures;
}
