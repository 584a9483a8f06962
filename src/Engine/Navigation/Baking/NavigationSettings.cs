namespace Ironvale.Engine.Navigation;

/// <summary>Defines what is walkable. Lengths are in metres.</summary>
public sealed record NavigationSettings
{
    public static readonly NavigationSettings Default = new();

    /// <summary>
    /// The width of the grid's cells. Passages may be missed if they are narrower than the walker plus about two cells.
    /// </summary>
    public float CellSize { get; init; } = 0.3f;

    /// <summary>The radii of walkers, smallest first. Walkers with another radius use the nearest of these.</summary>
    public float[] Radii { get; init; } = [0.4f, 2];

    /// <summary>The free height that walkable ground needs above it.</summary>
    public float Headroom { get; init; } = 2;

    /// <summary>The highest step that can be climbed.</summary>
    public float Step { get; init; } = 0.4f;

    /// <summary>The steepest walkable slope, in degrees.</summary>
    public float Slope { get; init; } = 40;

    /// <summary>
    /// A surface that isn't connected to other ground, such as a roof, is removed if its area is smaller than this, in square
    /// metres.
    /// </summary>
    public float SmallestIsland { get; init; } = 150;
}
