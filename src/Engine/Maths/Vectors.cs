namespace Ironvale.Engine.Maths;

/// <summary>Calculations with vectors that .NET's own types don't offer.</summary>
public static class Vectors
{
    /// <summary>
    /// The inverse of each component. For 0 it is a large but finite number, because infinity times 0 isn't a number.
    /// </summary>
    internal static Vector3 Inverse(Vector3 of) => new(Inverse(of.X), Inverse(of.Y), Inverse(of.Z));

    public static bool AreClose(Vector3 a, Vector3 b) =>
        Numbers.AreClose(a.X, b.X) && Numbers.AreClose(a.Y, b.Y) && Numbers.AreClose(a.Z, b.Z);

    public static Vector3 MoveTowards(Vector3 from, Vector3 to, float maxStep)
    {
        var distance = Vector3.Distance(from, to);
        return distance <= maxStep ? to : from + (to - from) * (maxStep / distance);
    }

    /// <summary>The part of a vector that is parallel to a plane. The normal may have any length but 0.</summary>
    public static Vector3 ProjectOnPlane(Vector3 vector, Vector3 normal) =>
        vector - normal * (Vector3.Dot(vector, normal) / normal.LengthSquared());

    /// <summary>The horizontal direction of a vector; forward if the vector is vertical.</summary>
    public static Vector3 AlongGround(Vector3 way) =>
        way with { Y = 0 } is var flat && flat.LengthSquared() > 1e-6f ? Vector3.Normalize(flat) : Vector3.UnitZ;

    /// <summary>
    /// Moves a point smoothly towards a target, as a critically damped spring does, without passing it. The result hardly
    /// depends on the length of the steps.
    /// </summary>
    /// <param name="current">The current position.</param>
    /// <param name="target">The target, which may change between steps.</param>
    /// <param name="velocity">The velocity. The caller keeps it between the steps; it is 0 at first.</param>
    /// <param name="smoothTime">Roughly the time in seconds by which the point lags behind a moving target.</param>
    /// <param name="seconds">The length of this step, in seconds.</param>
    public static Vector3 SmoothDamp(Vector3 current, Vector3 target, ref Vector3 velocity, float smoothTime, float seconds)
    {
        if (seconds <= 0)
            return current;
        var stiffness = 2 / MathF.Max(smoothTime, 0.0001f);
        var decay = MathF.Exp(-stiffness * seconds);
        var distance = current - target;
        var push = velocity + stiffness * distance;
        var left = (distance + push * seconds) * decay;
        if (Vector3.Dot(left, distance) <= 0)
        {
            velocity = Vector3.Zero;
            return target;
        }
        velocity = (velocity - stiffness * seconds * push) * decay;
        return target + left;
    }

    private static float Inverse(float part) => 1 / (MathF.Abs(part) < 1e-20f ? 1e-20f : part);
}
