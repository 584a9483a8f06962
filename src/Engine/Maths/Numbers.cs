namespace Ironvale.Engine.Maths;

/// <summary>Comparing and approaching single numbers. Angles are degrees.</summary>
public static class Numbers
{
    /// <summary>Equal but for rounding: 0.1 + 0.2 and 0.3 are, 100 and 100.0001 are not.</summary>
    public static bool AreClose(float a, float b) =>
        a == b || MathF.Abs(a - b) < MathF.Max(1e-6f, 5e-7f * MathF.Max(MathF.Abs(a), MathF.Abs(b)));

    public static float MoveTowards(float from, float to, float maxStep) =>
        MathF.Abs(to - from) <= maxStep ? to : from + MathF.CopySign(maxStep, to - from);

    /// <summary>How far to turn from one angle to the other, the shorter way: from -180 to 180.</summary>
    public static float AngleBetween(float from, float to) => MathF.IEEERemainder(to - from, 360);

    /// <summary>
    /// One step of a movement that eases into its target as a damped spring does, without passing it. Long and short
    /// steps lead to the same place.
    /// </summary>
    /// <param name="current">Where it is now.</param>
    /// <param name="target">Where it goes; this may change at any step.</param>
    /// <param name="velocity">Kept by the caller from step to step, 0 at first.</param>
    /// <param name="smoothTime">About the seconds by which it lags behind a moving target.</param>
    /// <param name="seconds">The length of this step.</param>
    public static float SmoothDamp(float current, float target, ref float velocity, float smoothTime, float seconds)
    {
        var vector = new Vector3(velocity, 0, 0);
        var next = Vectors.SmoothDamp(new Vector3(current, 0, 0), new Vector3(target, 0, 0), ref vector, smoothTime, seconds);
        velocity = vector.X;
        return next.X;
    }
}
