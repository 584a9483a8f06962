namespace Ironvale.Engine.Graphics;

public enum ShadowQuality { Off, Hard, Soft }

/// <summary>What one quality level costs and gives.</summary>
/// <param name="Shadows">Real shadows of the sun; without them, blob shadows stand in.</param>
/// <param name="ShadowPixels">Width and height of the shadow map.</param>
/// <param name="GroundPixels">Width and height of the picture with the marks on the ground.</param>
/// <param name="Samples">Per pixel, for smooth edges; a graphics card that has fewer does what it can.</param>
/// <param name="HalfTextures">Keeps large textures at half their resolution.</param>
public sealed record QualityLevel(
    ShadowQuality Shadows, int ShadowPixels, int GroundPixels, int Samples, bool HalfTextures = false);

/// <summary>How much the graphics card is asked to do. Changes show in the next frame.</summary>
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

    /// <summary>From 0, the fastest, to <see cref="Highest"/>. Other values are taken to the nearest level.</summary>
    public static int Level { get; set => field = Math.Clamp(value, 0, Highest); } = 4;

    public static QualityLevel Current => Levels[Level];

    /// <summary>Keeps large textures at half their resolution on every level, for machines with little memory.</summary>
    public static bool HalfTextures { get; set; }

    internal static bool HalvesTextures => HalfTextures || Current.HalfTextures;
}
