using Ironvale.Content.Maps.Building;
using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Maps.Emberworks;

/// <summary>
/// The land of Emberworks: a canal from west to east, the town north of it, and the furnaces and the railway in the south.
/// </summary>
internal static class EmberLand
{
    public const float Ground = 0.6f;
    public const float WaterLevel = -0.9f;

    // How far the railway's bed reaches beyond the sleepers.
    private const float RailwayBed = 0.9f;

    // The floor is so deep that the sides of the canal are too steep to drive on.
    private const float CanalFloor = -5.4f;

    public static readonly Way Canal = new(
        10, new(-84, Ground, -2), new(-44, Ground, 2), new(-8, Ground, 0), new(26, Ground, 6), new(54, Ground, 4),
        new(84, Ground, 8));

    /// <summary>
    /// The places where bridges cross the canal, with half the width of the gap in the canal's edges there, in metres.
    /// </summary>
    public static readonly (Vector2 At, float Half)[] Crossings =
    [
        (new(-46, 2), 4.6f), (new(-12, 0), 4.6f), (new(20, 5), 4.6f), (new(48, 4.5f), 4.6f),
    ];

    public static readonly Way Railway = new(
        2.6f, new(-84, Ground, -17), new(-40, Ground, -15), new(0, Ground, -16), new(40, Ground, -12), new(84, Ground, -9));

    private static readonly Way MarketStreet = new(
        7, new(-84, Ground, 22), new(-40, Ground, 22), new(0, Ground, 21), new(36, Ground, 25), new(84, Ground, 27));

    private static readonly Way[] Streets =
    [
        MarketStreet,
        new(6.5f, new(-46, Ground, 2), new(-45, Ground, 22), new(-43, Ground, 56), new(-42, Ground, 84)),
        new(6.5f, new(20, Ground, 5), new(21, Ground, 24), new(24, Ground, 56), new(26, Ground, 84)),
        new(6.5f, new(-12, Ground, -84), new(-12, Ground, -40), new(-12, Ground, 22)),
        new(6.5f, new(48, Ground, 4), new(47, Ground, -20), new(44, Ground, -48), new(42, Ground, -84)),
        new(
            6.5f, new(-46, Ground, 2), new(-46, Ground, -16), new(-40, Ground, -44), new(-12, Ground, -48), new(20, Ground, -50),
            new(44, Ground, -48)),
    ];

    private static readonly Vector2[] CastingYard = [new(2, -24), new(2, -44), new(34, -44), new(38, -20), new(20, -21)];

    public static readonly HeightField Land = new LandShape()
        .Then(static (_, _) => Ground)
        .Hills(0.1f, 26)
        // The land rises towards the north-east, so that the far side stays visible to the camera.
        .Then(static (at, below) => below + MathF.Max(0, at.X * 0.5f + at.Y * 0.86f - 62) * 0.16f)
        .Road(Canal, 3)
        .Road(Railway, 3)
        .Roads(3, Streets)
        .Road(
            new Way(0.6f, [.. Canal.Points.Where(static (_, i) => i % 6 == 0).Select(static at => at with { Y = CanalFloor })]),
            5.2f)
        .Build(144);

    public static IEnumerable<Way> Roads => Streets;

    private static readonly PaintedRoads PaintedStreets = new(0x626482, 0x525472, Streets);

    /// <summary>The edges of the streets, of the casting yard and of the railway's bed.</summary>
    public static readonly Func<Vector3, float>[] Borders =
    [
        static at => LandShape.OutsideOf(CastingYard, new Vector2(at.X, at.Z)), .. PaintedStreets.Borders,
        static at => Railway.Nearest(at.X, at.Z).Away - RailwayBed,
    ];

    public static Color ColourAt(Vector3 at, Vector3 normal)
    {
        if (at.Y < WaterLevel + 0.6f)
            return Color.FromRgb(0x2A2E50);
        var blocks = 0.5f + 0.5f * MathF.Sin(MathF.Floor(at.X / 4.8f) * 2.1f + MathF.Floor(at.Z / 4.8f) * 3.7f);
        if (LandShape.OutsideOf(CastingYard, new Vector2(at.X, at.Z)) < 0)
            return Color.Lerp(Color.FromRgb(0x4E4C60), Color.FromRgb(0x58546A), blocks);
        if (PaintedStreets.ColourAt(at) is { } street)
            return street;
        if (Railway.Nearest(at.X, at.Z).Away < RailwayBed)
            return Color.FromRgb(0x565064);
        // Pavement in the town, slag around the works.
        return at.Z > 3
            ? Color.Lerp(Color.FromRgb(0x807890), Color.FromRgb(0x8C849A), blocks)
            : Color.Lerp(Color.FromRgb(0x6C6278), Color.FromRgb(0x766C80), blocks);
    }
}
