using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Models;

/// <summary>
/// How the turret of a destroyed vehicle turns while it flies. After a quick spin, its gun points to the left or right of the
/// screen, so that the player recognises the turret by its shape.
/// </summary>
/// <param name="Spin">The whole turn about the vertical axis, in degrees.</param>
/// <param name="Across">The horizontal axis about which the gun rises.</param>
internal readonly record struct Tumble(float Spin, Vector3 Across)
{
    /// <summary>How far the gun rises in the middle of the flight, in degrees.</summary>
    private const float Rise = 32;

    /// <summary>How far the gun points down when the turret lies on the ground, in degrees.</summary>
    private const float Rest = 7;

    /// <param name="gun">The direction of the gun before the flight.</param>
    /// <param name="flight">The velocity at the beginning of the flight.</param>
    public static Tumble From(Vector3 gun, Vector3 flight)
    {
        var goal = AcrossScreen(Vector3.Normalize(flight with { Y = 0 }), 2);
        var turn = Numbers.AngleBetween(HeadingOf(gun), HeadingOf(goal));
        // The turret turns the long way round.
        return new Tumble(turn - MathF.CopySign(360, turn), Vector3.Cross(goal, Vector3.UnitY));
    }

    /// <summary>Bends a horizontal direction towards the left or right of the screen, whichever is nearer.</summary>
    /// <param name="direction">The direction, with the length 1.</param>
    /// <param name="share">How strongly the direction is bent; 0 leaves it as it is.</param>
    public static Vector3 AcrossScreen(Vector3 direction, float share)
    {
        var right = Camera.Main?.Object.Right ?? direction;
        return Vector3.Normalize(direction + share * MathF.CopySign(1, Vector3.Dot(direction, right)) * right);
    }

    /// <summary>Returns the rotation since the beginning of the flight.</summary>
    /// <param name="share">The share of the flight that is over.</param>
    public Quaternion At(float share) =>
        Rotations.AboutAxis(Across, Rise * MathF.Sin(MathF.PI * share) - Rest * share)
        * Rotations.AboutAxis(Vector3.UnitY, Spin * (1 - MathF.Pow(1 - share, 4)));

    private static float HeadingOf(Vector3 direction) => MathF.Atan2(direction.X, direction.Z) * Rotations.ToDegrees;
}
