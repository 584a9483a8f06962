using Ironvale.Content.Maps.Building;
using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Maps.Frostmere;

/// <summary>
/// The land of Frostmere: a frozen lake in the middle, the village west of it, and the radio station on its hill.
/// </summary>
internal static class FrostLand
{
    public const float WaterLevel = -0.42f;

    private const float Bed = -3.2f;
    private const float Shore = 0.55f;
    private const float Hill = 4;
    private const float Camp = 2.6f;

    public static readonly Vector2[] Lake =
    [
        new(-27, -6), new(-25, 12), new(-12, 23), new(6, 25), new(20, 17), new(30, 4), new(36, -14), new(26, -31),
        new(8, -36), new(-8, -30), new(-20, -22),
    ];

    /// <summary>The outline of the hill with the radio station.</summary>
    public static readonly Vector2[] StationHill =
    [
        new(26, 30), new(28, 46), new(40, 52), new(52, 46), new(64, 45), new(64, 29), new(53, 30), new(44, 21), new(33, 22),
    ];

    /// <summary>The outline of the hill with the sawmill.</summary>
    public static readonly Vector2[] MillHill =
    [
        new(-47, -46), new(-48, -34), new(-41, -27), new(-31, -31), new(-28, -44), new(-36, -49),
    ];

    /// <summary>The road from the southern valley through the village to the pass in the north.</summary>
    public static readonly Way ValleyRoad = new(
        6, new(-14, Shore, -84), new(-14, Shore, -60), new(-24, Shore, -32), new(-35, Shore, -14), new(-36, Shore, 6),
        new(-32, Shore, 24), new(-20, Shore, 38), new(-14, Shore, 58), new(-10, Shore, 84));

    public static readonly Way EastRoad = new(
        5.5f, new(-18, Shore, 36), new(2, Shore, 38), new(18, Shore, 34), new(32, Shore, 14), new(44, Shore, 0),
        new(46, Shore, -22), new(36, Shore, -42), new(16, Shore, -50), new(-12, Shore, -54));

    private static readonly Way[] Ramps =
    [
        new(6.5f, new(12, Shore, 37), new(19, 1.6f, 38), new(31, Hill, 38)),
        new(6.5f, new(57, Shore, 14), new(54, 1.6f, 22), new(46, Hill, 33)),
        new(6.5f, new(-28, Shore, -27), new(-34, 1.2f, -32), new(-41, Camp, -38)),
        new(6.5f, new(-22, Shore, -54), new(-29, 1.2f, -48), new(-38, Camp, -43)),
    ];

    public static readonly HeightField Land = new LandShape()
        .Then(static (_, _) => Shore)
        .Hills(0.28f, 30)
        // The camera looks to the north-east. The land rises in that direction, so that its far side can be seen.
        .Then(static (at, below) => below + MathF.Max(0, at.X * 0.56f + at.Y * 0.83f - 64) * 0.18f)
        .Plateau(Hill, 2.5f, StationHill)
        .Plateau(Camp, 2.5f, MillHill)
        .Road(ValleyRoad, 4).Road(EastRoad, 4)
        .Roads(3, Ramps)
        .Plateau(Bed, 5.5f, Inside(4.5f))
        .Build(144);

    public static IEnumerable<Way> Roads => [ValleyRoad, EastRoad, .. Ramps];

    private static readonly PaintedRoads PaintedRoads = new(0xC8CAD4, 0xB2B6C4, [.. Roads]);

    public static Func<Vector3, float>[] Borders => PaintedRoads.Borders;

    public static Color ColourAt(Vector3 at, Vector3 normal)
    {
        if (at.Y < IceField.Level - 0.5f)
            return Color.FromRgb(0x2A5A80);
        if (normal.Y < 0.8f)
            return Color.FromRgb(0xB7C6DE);
        if (PaintedRoads.ColourAt(at) is { } road)
            return road;
        var drifts = 0.5f + 0.5f * MathF.Sin(at.X * 0.11f + MathF.Sin(at.Z * 0.13f) * 1.8f);
        return Color.Lerp(Color.FromRgb(0xE6EEF8), Color.FromRgb(0xF4F8FD), drifts);
    }

    /// <summary>Returns the lake's outline, moved inwards by the given number of metres.</summary>
    public static Vector2[] Inside(float by)
    {
        var middle = Lake.Aggregate(Vector2.Add) / Lake.Length;
        return Array.ConvertAll(Lake, corner => corner + Vector2.Normalize(middle - corner) * by);
    }
}
