namespace Ironvale.Engine.Physics;

/// <summary>
/// Frees a driven body that is caught lengthwise between two things, as between a wall and a post. It can neither drive on nor turn,
/// since a turned body would need more room. It slips sideways until it is past one of them.
/// </summary>
public sealed partial class Body
{
    // The speed in metres per second at which a caught body slips. It is too slow to be seen as a jump.
    private const float SlipSpeed = 0.9f;

    // A caught body slips only if it is to turn by at least this angle in the step, in radians.
    private const float LeastTurn = 0.002f;

    // Only things at most this far away, in metres, count as what stops the turn.
    private const float Close = 0.05f;

    /// <summary>
    /// Returns the velocity that gets the body past the thing that is farthest from its middle, which is the shortest way.
    /// </summary>
    private Vector3 Slip()
    {
        var way = Vector3.Zero;
        var farthest = 0f;
        foreach (var (part, thing) in neighbours)
        {
            var between = new Separation(part.Form.At(rigid!.Position, rotation), thing, Vector3.Zero);
            if (MathF.Abs(between.Normal.Y) >= Steep || between.Room > Close)
                continue;
            var side = Vector3.Normalize(new Vector3(between.Normal.Z, 0, -between.Normal.X));
            var aside = Vector3.Dot(between.Nearest - (Vector3)rigid.Position, side);
            if (way != Vector3.Zero && MathF.Abs(aside) <= farthest)
                continue;
            farthest = MathF.Abs(aside);
            way = aside > 0 ? -side : side;
        }
        if (TrySlide(way * SlipSpeed, out var along) && along.Length() > SlipSpeed / 2)
            return along;
        TrySlide(way * -SlipSpeed, out along);
        return along;
    }
}
