namespace Ironvale.Engine.Physics;

/// <summary>Converts between rotations and axes whose length is the angle in radians.</summary>
internal static class Turn
{
    /// <summary>Returns the rotation about an axis whose length is the angle.</summary>
    public static Quaternion By(Vector3 radians)
    {
        var angle = radians.Length();
        return angle < 1e-7f ? Quaternion.Identity : Quaternion.CreateFromAxisAngle(radians / angle, angle);
    }

    /// <summary>The shortest rotation between two others, as an axis whose length is the angle in radians.</summary>
    public static Vector3 Between(Quaternion from, Quaternion to)
    {
        var turn = to * Quaternion.Conjugate(from);
        if (turn.W < 0)
            turn = -turn;
        var axis = new Vector3(turn.X, turn.Y, turn.Z);
        var sine = axis.Length();
        return sine < 1e-7f ? Vector3.Zero : axis * (2 * MathF.Atan2(sine, turn.W) / sine);
    }
}
