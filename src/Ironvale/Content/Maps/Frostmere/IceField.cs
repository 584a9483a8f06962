using Ironvale.Content.Maps.Building;

namespace Ironvale.Content.Maps.Frostmere;

/// <summary>
/// Divides the ice of the lake into sheets. Those in the middle are thin and can break; those at the shore can't.
/// </summary>
internal static class IceField
{
    /// <summary>The height of the ice's surface.</summary>
    public const float Level = 0;

    // The distance from the shore within which sheets lie on firm ground, in metres.
    private const float Firm = 6.5f;

    /// <summary>The middle of each sheet, and whether the sheet can break.</summary>
    public static readonly IReadOnlyList<(Vector2 At, bool IsThin)> Sheets = Divide();

    private static readonly Vector2[] Middles = [.. Sheets.Select(static sheet => sheet.At)];

    /// <summary>
    /// Returns the corners of a sheet. A sheet covers all points that are nearer to its middle than to that of any other.
    /// </summary>
    public static Vector2[] OutlineOf(int sheet) => Cells.OutlineOf(Middles, sheet, reach: 14);

    private static (Vector2, bool)[] Divide()
    {
        var random = new RandomSource(12);
        var found = new List<Vector2>();
        for (var i = 0; i < 4000; i++)
        {
            var at = new Vector2(random.Between(-40, 46), random.Between(-40, 36));
            var outside = LandShape.OutsideOf(FrostLand.Lake, at);
            var room = 5.2f + 3.6f * Math.Clamp(1 + outside / 16, 0, 1);
            if (outside < 4 && found.TrueForAll(other => Vector2.Distance(other, at) > room))
                found.Add(at);
        }
        return [.. found.Select(static at => (at, LandShape.OutsideOf(FrostLand.Lake, at) < -Firm))];
    }
}
