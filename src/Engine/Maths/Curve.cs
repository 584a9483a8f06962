namespace Ironvale.Engine.Maths;

public readonly record struct CurveKey(float Time, float Value);

/// <summary>
/// A smooth curve through given keys. Between two keys it stays between their values. Before the first and after the last key it
/// is constant.
/// </summary>
public sealed class Curve
{
    private readonly float[] slopes;

    /// <summary>The keys may come in any order.</summary>
    public Curve(params IReadOnlyList<CurveKey> keys)
    {
        Keys = [.. keys.OrderBy(key => key.Time)];
        slopes = Slopes(Keys);
    }

    public IReadOnlyList<CurveKey> Keys { get; }

    /// <summary>A straight line from time 0 to time 1.</summary>
    public static Curve Line(float from, float to) => new(new CurveKey(0, from), new CurveKey(1, to));

    /// <summary>The value at a time; 0 if the curve has no keys.</summary>
    public float At(float time)
    {
        if (Keys.Count == 0)
            return 0;
        var next = 0;
        while (next < Keys.Count && Keys[next].Time <= time)
            next++;
        if (next == 0)
            return Keys[0].Value;
        if (next == Keys.Count)
            return Keys[^1].Value;
        var a = Keys[next - 1];
        var b = Keys[next];
        var length = b.Time - a.Time;
        var t = (time - a.Time) / length;
        var t2 = t * t;
        var t3 = t * t * t;
        return a.Value * (2 * t3 - 3 * t2 + 1) + b.Value * (3 * t2 - 2 * t3)
            + length * (slopes[next - 1] * (t3 - 2 * t2 + t) + slopes[next] * (t3 - t2));
    }

    // The slope at a key is the harmonic mean of the slopes on both sides, or 0 at a peak or a dip. This keeps the curve between
    // its keys' values.
    private static float[] Slopes(IReadOnlyList<CurveKey> keys)
    {
        var slopes = new float[keys.Count];
        for (var i = 0; i < keys.Count; i++)
        {
            var before = i > 0 ? Slope(keys[i - 1], keys[i]) : Slope(keys[i], keys[Math.Min(1, keys.Count - 1)]);
            var after = i < keys.Count - 1 ? Slope(keys[i], keys[i + 1]) : before;
            slopes[i] = before * after <= 0 ? 0 : 2 * before * after / (before + after);
        }
        return slopes;
    }

    private static float Slope(CurveKey a, CurveKey b) => b.Time <= a.Time ? 0 : (b.Value - a.Value) / (b.Time - a.Time);
}
