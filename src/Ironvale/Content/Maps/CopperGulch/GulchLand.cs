using Ironvale.Content.Maps.Building;
using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Maps.CopperGulch;

/// <summary>
/// The land of Copper Gulch: a river in its gorge, the town west of it, and the mine's table mountain in the east.
/// </summary>
internal static class GulchLand
{
    public const float RiverLevel = -2.5f;

    private const float Floor = -2.3f;
    private const float Town = 0.9f;
    private const float Mine = 4;
    private const float Pit = -1.6f;

    public static readonly Way Gorge = new(
        13, new(-34, Floor, -84), new(-28, Floor, -56), new(-14, Floor, -26), new(-15, Floor, 0), new(-2, Floor, 24),
        new(10, Floor, 48), new(14, Floor, 84));

    public static readonly Way River = new(
        4.5f, new(-35, -3.1f, -84), new(-30, -3.1f, -56), new(-13, -3.1f, -30), new(-17, -3.1f, -4), new(-2, -3.1f, 22),
        new(12, -3.1f, 46), new(13, -3.1f, 84));

    /// <summary>The road from the town over the bridge in the middle of the map to the mine.</summary>
    public static readonly Way MainRoad = new(
        6, new(-72, Town, -14), new(-48, Town, -8), new(-30, Town + 0.1f, 1), new(-24, Town + 0.1f, 2),
        new(-4, Town + 0.1f, -2), new(8, Town, -3), new(26, 1, -4), new(46, 1, -10), new(74, 1, -12));

    private static readonly Way HighStreet = new(
        7, new(-42, Town, -50), new(-41, Town, -24), new(-41, Town, 14), new(-38, Town, 44), new(-30, Town, 72));

    // Ramps into the gorge, from both sides.
    private static readonly Way[] GorgeRamps =
    [
        new(6, new(-36, Town, -26), new(-28, -0.8f, -24), new(-19, Floor, -16)),
        new(6, new(12, Town, 14), new(6, -0.6f, 10), new(-6, Floor, 9)),
        new(7, new(-44, Town, -50), new(-37, -0.8f, -53), new(-28, Floor, -50)),
        new(7, new(-6, Town, -48), new(-14, -0.8f, -50), new(-23, Floor, -49)),
        new(7, new(-18, Town, 52), new(-8, -0.8f, 50), new(6, Floor, 48)),
        new(7, new(30, Town, 54), new(22, -0.8f, 53), new(13, Floor, 50)),
    ];

    private static readonly Way[] Ramps =
    [
        .. GorgeRamps,
        // Ramps up to the mine.
        new(6.5f, new(14, Town, -2), new(21, 1.5f, 7), new(31, Mine, 17)),
        new(6.5f, new(53, 1, -7), new(51, 2.2f, 5), new(43, Mine, 15)),
        new(6.5f, new(28, Town, 54), new(33, 2.2f, 48), new(36, Mine, 38)),
        // Ramps down into the quarry.
        new(6.5f, new(10, Town, -40), new(18, -0.2f, -39), new(27, Pit, -37)),
        new(6.5f, new(52, Town, -20), new(47, -0.1f, -26), new(40, Pit, -33)),
    ];

    /// <summary>The upper ends of the ramps out of the gorge and the quarry.</summary>
    public static readonly Vector3[] WaysOut = [.. Ramps.Where(static ramp => ramp.Points[^1].Y < 0).Select(static ramp => ramp.Points[0])];

    /// <summary>The railway from the depot over the northern bridge into the mine.</summary>
    public static readonly Way Railway = new(
        2.6f, new(-56, Town, 58), new(-34, Town, 52), new(-16, Town, 46), new(-4, Town + 0.1f, 39.5f),
        new(16.5f, Town + 0.1f, 29), new(22, Town + 0.1f, 26.2f));

    public static IEnumerable<Way> Roads => [MainRoad, HighStreet, .. Ramps];

    private static readonly PaintedRoads PaintedRoads = new(0xEACDA3, 0xD3AE7E, [.. Roads.Except(GorgeRamps)]);

    // The ramps into the gorge have the colour of river gravel. With a road's colour, the one beside the bridge looked like the way
    // onto the bridge, and without a colour of their own, nobody found them from below.
    private static readonly PaintedRoads PaintedRamps = new(0xC4BDA2, 0x9F977E, GorgeRamps);

    public static Func<Vector3, float>[] Borders => [.. PaintedRoads.Borders, .. PaintedRamps.Borders];

    public static readonly Vector2[] Mesa =
    [
        new(26, 24), new(29, 37), new(41, 42), new(49, 36), new(49.5f, 21), new(45, 10), new(36, 8), new(27, 12),
    ];

    public static readonly Vector2[] Quarry =
    [
        new(22, -28), new(34, -22), new(46, -28), new(46, -44), new(34, -50), new(22, -46),
    ];

    public static readonly HeightField Land = new LandShape()
        .Then(static (_, _) => Town)
        .Hills(0.35f, 34)
        .Plateau(Mine, 2.5f, Mesa)
        .Plateau(Pit, 3, Quarry)
        .Road(Gorge, 2.5f)
        .Road(River, 2)
        .Road(MainRoad, 3)
        .Road(Gorge, 2.2f)
        .Road(River, 2)
        .Roads(3, Ramps)
        .Build(144);

    public static Color ColourAt(Vector3 at, Vector3 normal)
    {
        var waves = 0.5f + 0.5f * MathF.Sin(at.X * 0.21f + MathF.Sin(at.Z * 0.17f) * 2);
        if (normal.Y < 0.8f)
            return Color.FromRgb(0xC58350);
        if (at.Y < -1.2f && LandShape.OutsideOf(Quarry, new Vector2(at.X, at.Z)) < 2)
            return Color.Lerp(Color.FromRgb(0xC9B493), Color.FromRgb(0xA9BBA2), waves);
        if ((PaintedRoads.ColourAt(at) ?? PaintedRamps.ColourAt(at)) is { } road)
            return road;
        if (at.Y < -1.5f)
            return Color.Lerp(Color.FromRgb(0xB38C60), Color.FromRgb(0xC7A273), waves);
        // The earth is red high up on the table mountain, and olive near the river.
        var dry = Color.Lerp(Color.FromRgb(0xCF8F58), Color.FromRgb(0xE0AE70), waves);
        if (at.Y > 2.5f)
            return Color.Lerp(dry, Color.FromRgb(0xC5714A), 0.55f);
        var green = Math.Clamp(1.1f - Gorge.Nearest(at.X, at.Z, 16).Away / 14, 0, 1)
            * (0.3f + 0.5f * MathF.Abs(MathF.Sin(at.X * 0.13f - at.Z * 0.09f)));
        return Color.Lerp(dry, Color.FromRgb(0xB9AE62), green);
    }
}
