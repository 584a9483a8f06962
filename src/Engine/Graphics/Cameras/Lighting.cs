namespace Ironvale.Engine.Graphics;

/// <summary>A camera's light: the sun, the light from sky and ground, and a haze over low places.</summary>
public sealed class Lighting
{
    /// <summary>The direction in which the sunlight travels.</summary>
    public Vector3 SunDirection { get; set; } = Vector3.Normalize(new Vector3(0.9f, -1.15f, -0.25f));

    public Color Sun { get; set; } = new(0.92f, 0.82f, 0.62f);

    /// <summary>Light on surfaces that face up.</summary>
    public Color Sky { get; set; } = new(0.36f, 0.43f, 0.56f);

    /// <summary>Light on surfaces that face down.</summary>
    public Color Earth { get; set; } = new(0.26f, 0.22f, 0.20f);

    /// <summary>
    /// Light that only surfaces with camouflage, wear or soot get, from all sides. At night it lets vehicles stand out from the
    /// ground.
    /// </summary>
    public float VehicleGlow { get; set; }

    /// <summary>The haze's colour. Its opacity applies where the haze is densest.</summary>
    public Color Haze { get; set; } = new(0.93f, 0.88f, 0.80f, 0);

    /// <summary>The height at and below which the haze is densest, and the height at which it ends.</summary>
    public (float Dense, float Clear) HazeHeights { get; set; } = (-7, 0.3f);

    /// <summary>Whether the sun casts shadows, if the quality level allows it.</summary>
    public bool Shadows { get; set; } = true;
}
