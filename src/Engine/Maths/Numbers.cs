namespace Ironvale.Engine.Maths;

/// <summary>Functions for single numbers. Angles are in degrees.</summary>
public static class Numbers
{
    /// <summary>
    /// Whether two numbers are equal apart from rounding errors: 0.1 + 0.2 and 0.3 are, 100 and 100.0001 aren't.
    /// </summary>
    public static bool AreClose(float a, float b) =>
        a == b || MathF.Abs(a - b) < MathF.Max(1e-6f, 5e-7f * MathF.Max(MathF.Abs(a), MathF.Abs(b)));

    public static float MoveTowards(float from, float to, float maxStep) =>
        MathF.Abs(to - from) <= maxStep ? to : from + MathF.CopySign(maxStep, to - from);

    /// <summary>The shorter turn from one angle to another, from -180 to 180.</summary>
    public static float AngleBetween(float from, float to) => MathF.IEEERemainder(to - from, 360);

    /// <summary>
    /// Moves a value smoothly towards a target, as a critically damped spring does, without passing it. The result hardly
    /// depends on the length of the steps.
    /// </summary>
    /// <param name="current">The current value.</param>
    /// <param name="target">The target, which may change between steps.</param>
    /// <param name="velocity">The speed. The caller keeps it between the steps; it is 0 at first.</param>
    /// <param name="smoothTime">Roughly the time in seconds by which the value lags behind a moving target.</param>
    /// <param name="seconds">The length of this step, in seconds.</param>
    public static float SmoothDamp(float current, float target, ref float velocity, float smoothTime, float seconds)
    {
        var vector = new Vector3(velocity, 0, 0);
        var next = Vectors.SmoothDamp(new Vector3(current, 0, 0), new Vector3(target, 0, 0), ref vector, smoothTime, seconds);
        velocity = vector.X;
        return next.X;
    }
}
