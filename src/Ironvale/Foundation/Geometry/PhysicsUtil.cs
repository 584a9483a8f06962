using Ironvale.Engine.Physics;

namespace Ironvale.Foundation;

/// <summary>
/// Flight paths under gravity, and the speed and angle that reach a target. Distances are measured along the ground.
/// </summary>
public static class PhysicsUtil
{
    private static readonly float g = Simulation.Gravity.Length();
    private static readonly float gInv = 1 / g;
    private static readonly Vector3 gravityDirInv = -Simulation.Gravity;

    /// <summary>
    /// The angle from one direction to another in degrees. It is positive for a turn to the right, seen from the side to which
    /// the normal points.
    /// </summary>
    public static float AngleSigned(Vector3 a, Vector3 b, Vector3 normal) =>
        MathF.Atan2(Vector3.Dot(normal, Vector3.Cross(a, b)), Vector3.Dot(a, b)) * Rotations.ToDegrees;

    public static Vector3 constanteVelocite(Vector3 start, Vector3 velocity, float time) => start + velocity * time;

    public static Vector3 LauchOblique_PositionInTime(Vector3 start, Vector3 velocity, Vector3 gravity, float time) =>
        start + velocity * time + gravity * (0.5f * time * time);

    public static Vector3 LauchOblique_PositionInTime(Vector3 start, Vector3 velocity, float time) =>
        LauchOblique_PositionInTime(start, velocity, Simulation.Gravity, time);

    /// <summary>The launch speed that reaches the target, or not a number when none does.</summary>
    /// <param name="distance">Metres to the target, along the ground.</param>
    /// <param name="elevation">Radians above the horizon.</param>
    /// <param name="startHeight">The muzzle's height.</param>
    /// <param name="targetHeight">The target's height.</param>
    public static float LaunchOblique_StartForce(float distance, float elevation, float startHeight, float targetHeight)
    {
        if (targetHeight == startHeight)
            return MathF.Sqrt(g * distance / MathF.Sin(2 * elevation));
        var cosine = MathF.Cos(elevation);
        var fall = distance * MathF.Tan(elevation) - (targetHeight - startHeight);
        return MathF.Sqrt(g * distance * distance / (2 * cosine * cosine * fall));
    }

    public static float LaunchOblique_StartForce(float distance, Vector3 direction, float startHeight, float targetHeight) =>
        LaunchOblique_StartForce(distance, ElevationOf(direction), startHeight, targetHeight);

    /// <summary>
    /// The launch angle in degrees above the horizon that reaches the target at the given speed. Of the two possible angles it is
    /// the flatter one; not a number when the target is too far away.
    /// </summary>
    public static float LaunchOblique_Elevation(float distance, float speed, float startHeight, float targetHeight)
    {
        var square = speed * speed;
        var root = MathF.Sqrt(square * square - g * (g * distance * distance + 2 * (targetHeight - startHeight) * square));
        return distance == 0
            ? MathF.Sign(targetHeight - startHeight) * 90
            : MathF.Atan((square - root) / (g * distance)) * Rotations.ToDegrees;
    }

    /// <summary>
    /// How far a launch carries along the ground, or 0 when it never reaches the target's height. The elevation is in radians.
    /// </summary>
    public static float LaunchOblique_DistanceX(float speed, float elevation, float startHeight, float targetHeight)
    {
        if (targetHeight == startHeight)
            return speed * speed * MathF.Sin(2 * elevation) * gInv;
        var rise = speed * MathF.Sin(elevation);
        var square = rise * rise + 2 * g * (startHeight - targetHeight);
        return square < 0 ? 0 : speed * MathF.Cos(elevation) * gInv * (rise + MathF.Sqrt(square));
    }

    public static float LaunchOblique_DistanceX(float speed, Vector3 direction, float startHeight, float targetHeight) =>
        LaunchOblique_DistanceX(speed, ElevationOf(direction), startHeight, targetHeight);

    private static float ElevationOf(Vector3 direction) => (90 - Rotations.Angle(direction, gravityDirInv)) * Rotations.ToRadians;
}
