using Ironvale.Content.Maps.Building;

namespace Ironvale.Content.Maps.Frostmere;

/// <summary>How the ice of the lake is divided into sheets: small ones in the middle, where it is thin, and large ones at the shore.</summary>
internal static class IceField
{
    /// <summary>The height of the ice.</summary>
    public const float Level = 0;

    // Sheets that reach the shore lie on firm ground.
    private const float Firm = 6.5f;

    /// <summary>The middle of each sheet, and whether it can break.</summary>
    public static readonly IReadOnlyList<(Vector2 At, bool IsThin)> Sheets = Divide();

    /// <summary>The corners of a sheet: all that is nearer to its middle than to any other.</summary>
    public static Vector2[] OutlineOf(int sheet)
    {
        const float reach = 14;
        var at = Sheets[sheet].At;
        List<Vector2> corners = [at + new Vector2(-reach), at + new Vector2(-reach, reach), at + new Vector2(reach), at + new Vector2(reach, -reach)];
        for (var other = 0; other < Sheets.Count; other++)
        {
            if (other != sheet && Vector2.Distance(Sheets[other].At, at) < reach * 2)
                CutOff(corners, (Sheets[other].At + at) / 2, Sheets[other].At - at);
        }
        return [.. corners];
    }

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

    /// <summary>Takes away what lies beyond a line.</summary>
    private static void CutOff(List<Vector2> corners, Vector2 through, Vector2 beyond)
    {
        for (var i = corners.Count - 1; i >= 0; i--)
        {
            var here = corners[i];
            var next = corners[(i + 1) % corners.Count];
            var from = Vector2.Dot(here - through, beyond);
            var to = Vector2.Dot(next - through, beyond);
            if (from > 0 != to > 0)
                corners.Insert(i + 1, Vector2.Lerp(here, next, from / (from - to)));
        }
        corners.RemoveAll(corner => Vector2.Dot(corner - through, beyond) > 0.001f);
    }
}
