using Ironvale.Content.Maps.Building;
using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Maps.LanternBay;

/// <summary>
/// The land of Lantern Bay: shallow sea in the west, the village around the harbour, the mill's hill, fields and woods.
/// </summary>
internal static class BayLand
{
    public const float SeaLevel = -0.55f;

    private const float Seabed = -1.15f;
    private const float Shore = 0.6f;
    private const float Hill = 4;
    private const float Rock = 2.6f;

    // Sand lies below this height.
    private const float Beach = 0.05f;

    private static readonly Vector2[] Sea =
        [
            new(-100, 100), new(-30, 100), new(-33, 62), new(-31, 40), new(-36, 24), new(-28, 14), new(-17, 8), new(-15, -10),
            new(-21, -24), new(-15, -40), new(-6, -54), new(-2, -100), new(-100, -100),
        ];

    public static readonly Vector2[] MillHill =
    [
        new(20, 30), new(24, 44), new(38, 48), new(49, 42), new(50, 26), new(40, 18), new(26, 20),
    ];

    public static readonly Vector2[] Promontory =
    [
        new(-52, 38), new(-50, 49), new(-40, 51), new(-34, 44), new(-36, 34), new(-45, 31),
    ];

    public static readonly Way Stream = new(
        2.6f, new(84, -0.6f, 6), new(60, -0.6f, 8), new(38, -0.7f, 4), new(22, -0.8f, -8), new(6, -0.9f, -17),
        new(-8, -1, -18), new(-22, Seabed, -16));

    /// <summary>The road along the coast, through the village square.</summary>
    public static readonly Way CoastRoad = new(
        6, new(10, Shore, -84), new(8, Shore, -58), new(2, Shore, -38), new(4, Shore + 0.1f, -24), new(5, Shore + 0.1f, -10),
        new(4, Shore, 4), new(-6, Shore, 18), new(-14, Shore, 34), new(-12, Shore, 54), new(-10, Shore, 84));

    public static readonly Way FarmRoad = new(
        5.5f, new(4, Shore, 2), new(18, Shore, 3), new(34, Shore, -14), new(50, Shore, -20), new(84, Shore, -22));

    private static readonly Way[] Ramps =
    [
        // The ramps up to the mill.
        new(6.5f, new(-2, Shore, 14), new(10, 1.8f, 22), new(25, Hill, 30)),
        new(6.5f, new(34, Shore, 2), new(36, 2, 11), new(37, Hill, 23)),
        new(6.5f, new(56, Shore, 52), new(54, 2, 42), new(45, Hill, 36)),
        // A dam to the lighthouse, and a ramp from the shallows up the southern side of its rock.
        new(6, new(-16, Shore, 42), new(-28, 1.2f, 43), new(-39, Rock, 42)),
        new(7, new(-44, -0.7f, 17), new(-44, 1.5f, 27), new(-43, Rock, 35)),
    ];

    /// <summary>The ways from the ramps to the mill's door.</summary>
    private static readonly Way[] MillYard =
    [
        new(7, new(37, Hill, 21), new(36, Hill, 27)),
        new(6, new(23, Hill, 29), new(36, Hill, 27), new(46, Hill, 36.5f)),
    ];

    public static readonly HeightField Land = new LandShape()
        .Then(static (_, _) => Shore)
        .Hills(0.3f, 30)
        // The camera looks to the north-east. The land rises in that direction, so that its far side can be seen.
        .Then(static (at, below) => below + MathF.Max(0, at.X * 0.56f + at.Y * 0.83f - 62) * 0.16f)
        .Plateau(Seabed, 8, Sea)
        .Then(static (at, below) => below < -1 ? below - MathF.Max(0, MathF.Max(-at.X - 58, -at.Y - 58)) * 0.12f : below)
        // Sandbanks.
        .Mound(new(-49, -43), 4.5f, 0, 7)
        .Mound(new(-52, -10), 4, 0, 7)
        .Mound(new(-52, 17), 4, 0, 7)
        .Mound(new(-31, -50), 3.5f, -0.1f, 6)
        .Plateau(Hill, 2.5f, MillHill)
        .Plateau(Rock, 2.5f, Promontory)
        .Road(Stream, 3.5f)
        .Road(CoastRoad, 4)
        .Road(FarmRoad, 4)
        .Road(Stream, 3)
        .Roads(3, Ramps)
        .Build(144);

    public static IEnumerable<Way> Roads => [CoastRoad, FarmRoad, .. Ramps];

    private static readonly PaintedRoads PaintedRoads = new(0xDDC28F, 0xC6A873, [.. Roads, .. MillYard]);

    /// <summary>The edges of the roads, of the square, of the fields and of the beaches.</summary>
    public static readonly Func<Vector3, float>[] Borders =
    [
        static at => at.Y - Beach, static at => LandShape.OutsideOf(Square, new Vector2(at.X, at.Z)), .. PaintedRoads.Borders,
        static at => FieldAt(at.X, at.Z) > 0 ? -1 : 1,
    ];

    public static Color ColourAt(Vector3 at, Vector3 normal)
    {
        var waves = 0.5f + 0.5f * MathF.Sin(at.X * 0.23f + MathF.Sin(at.Z * 0.19f) * 1.7f);
        if (at.Y < Beach)
            return Color.Lerp(Color.FromRgb(0xE6D2A0), Color.FromRgb(0xF0DFB4), waves);
        if (normal.Y < 0.8f)
            return Color.FromRgb(0x8F9A5C);
        if (LandShape.OutsideOf(Square, new Vector2(at.X, at.Z)) < 0)
            return Color.Lerp(Color.FromRgb(0xC4B9A6), Color.FromRgb(0xD3C9B5), ((int)(at.X + 100) + (int)(at.Z + 100)) % 2);
        if (PaintedRoads.ColourAt(at) is { } road)
            return road;
        var field = FieldAt(at.X, at.Z);
        if (field > 0)
            return Color.Lerp(Color.FromRgb(field), Color.Black, MathF.Floor(at.X + at.Z * 0.4f) % 2 == 0 ? 0.07f : 0);
        var meadow = Color.Lerp(Color.FromRgb(0x7EB04F), Color.FromRgb(0xA4C162), waves);
        return at.Y < 0.3f ? Color.Lerp(meadow, Color.FromRgb(0xDACB92), 0.5f) : meadow;
    }

    public static readonly Vector2[] Square = [new(-5, -3), new(-3, 9), new(8, 11), new(13, 3), new(11, -6), new(2, -8)];

    /// <summary>Returns the colour of the field at a place, or 0 where there is none.</summary>
    public static int FieldAt(float x, float z)
    {
        if (FarmRoad.Nearest(x, z).Away < 1.5f || Stream.Nearest(x, z).Away < 2.5f)
            return 0;
        return (x, z) switch
        {
            (> 20 and < 36, > -50 and < -30) => 0xDDBB5A,
            (> 38 and < 56, > -54 and < -36) => 0x8F6F4A,
            (> 40 and < 57, > -14 and < 0) => 0x9DBB4E,
            _ => 0,
        };
    }
}
