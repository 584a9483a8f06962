namespace Ironvale.Engine.Navigation;

/// <summary>What counts as walkable. Lengths are metres.</summary>
public sealed record NavigationSettings
{
    public static readonly NavigationSettings Default = new();

    /// <summary>The grid's width. Passages narrower than a walker and about two cells may be lost.</summary>
    public float CellSize { get; init; } = 0.3f;

    /// <summary>The sizes of walkers, smallest first. Others move like the nearest one of these.</summary>
    public float[] Radii { get; init; } = [0.4f, 2];

    /// <summary>The free height that a floor needs above it.</summary>
    public float Headroom { get; init; } = 2;

    /// <summary>The highest edge that can be climbed.</summary>
    public float Step { get; init; } = 0.4f;

    /// <summary>The steepest ground in degrees.</summary>
    public float Slope { get; init; } = 40;

    /// <summary>Square metres: smaller surfaces that nothing leads to, such as roofs, are left out.</summary>
    public float SmallestIsland { get; init; } = 150;
}
