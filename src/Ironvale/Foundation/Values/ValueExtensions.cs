namespace Ironvale.Foundation;

/// <summary>
/// Compares numbers with a tolerance, and rounds them to multiples. The methods for whole numbers cut off the fraction of their
/// result.
/// </summary>
public static class ValueExtensions
{
    /// <summary>Whether the numbers are equal, or differ by the smallest positive number that a float can hold.</summary>
    public static bool AlmostEquals(this float a, float b) => MathF.Abs(a - b) <= float.Epsilon;

    public static bool IsSimiliar(this float a, float b, float precision) => MathF.Abs(a - b) <= precision;

    public static bool IsDifferanceLessThan(this float a, float b, float precision) => MathF.Abs(a - b) < precision;

    public static bool IsDifferanceBiggerThan(this float a, float b, float precision) => MathF.Abs(a - b) > precision;

    /// <summary>Rounds to the nearest multiple; halves go away from zero.</summary>
    public static float RoundToMultiple(this float x, float multiple) => x >= 0
        ? MathF.Floor((x + multiple / 2) / multiple) * multiple
        : MathF.Ceiling((x - multiple / 2) / multiple) * multiple;

    public static int RoundToMultiple(this int x, float multiple) => (int)RoundToMultiple((float)x, multiple);

    public static float FloorToMultiple(this float x, float multiple) => MathF.Floor(x / multiple) * multiple;

    public static int FloorToMultiple(this int x, float multiple) => (int)FloorToMultiple((float)x, multiple);

    public static float CeilToMultiple(this float x, float multiple) => MathF.Ceiling(x / multiple) * multiple;

    public static int CeilToMultiple(this int x, float multiple) => (int)CeilToMultiple((float)x, multiple);
}
