namespace Ironvale.Engine.Physics;

/// <summary>
/// Frees a driven body that is caught lengthwise between two things, as between a wall and a post. It can neither drive on nor
/// turn, since a turned body would need more room. It slips sideways until it is past one of them.
/// </summary>
internal sealed partial class Drive
{
    // The speed in metres per second at which a caught body slips. It is too slow to be seen as a jump.
    private const float SlipSpeed = 0.8f;

    // A caught body slips only if it is to turn by at least this angle in the step, in radians.
    private const float LeastTurn = 0.002f;

    // Only things at most this far away, in metres, count as what stops the turn.
    private const float Close = 0.05f;

    // The farthest that a body slips, in metres. If it isn't free by then, it stops slipping.
    private const float LongestSlip = 1.5f;

    // The velocity at which the body slipped in the last step; zero if it didn't.
    private Vector3 slip;

    // The wanted velocity when the body began to slip, and how far it has slipped since then.
    private Vector3 slipStart;
    private float slipped;

    /// <summary>Makes a body that is caught slip. Returns the velocity that the body is to have.</summary>
    /// <param name="isCaught">Whether the body can't turn though it wants to.</param>
    /// <param name="along">The velocity that the walls leave.</param>
    /// <param name="ahead">The wanted velocity.</param>
    private Vector3 SlipOut(bool isCaught, Vector3 along, Vector3 ahead)
    {
        if (!isCaught || Vector3.Dot(ahead, slipStart) < 0)
        {
            slip = Vector3.Zero;
            slipped = 0;
        }
        if (isCaught && slipped < LongestSlip && (along.Length() < SlipSpeed || Vector3.Dot(along, slip) < 0))
        {
            if (slipped == 0)
                slipStart = ahead;
            slipped += SlipSpeed * Clock.PhysicsStep;
            return slip = Slip();
        }
        slip = Vector3.Zero;
        return along;
    }

    /// <summary>
    /// Returns the velocity that gets the body past the thing that is farthest from its middle, which is the shortest way. A body
    /// that slips already goes on in the same direction as long as it can.
    /// </summary>
    private Vector3 Slip()
    {
        if (TrySlip(slip, out var along))
            return along;
        var way = Vector3.Zero;
        var farthest = 0f;
        foreach (var (part, thing) in neighbours)
        {
            var between = new Separation(part.Form.At(rigid.Position, rotation), thing, Vector3.Zero);
            if (MathF.Abs(between.Normal.Y) >= Steep || between.Room > Close)
                continue;
            var side = Vector3.Normalize(new Vector3(between.Normal.Z, 0, -between.Normal.X));
            var aside = Vector3.Dot(between.Nearest - (Vector3)rigid.Position, side);
            if (way != Vector3.Zero && MathF.Abs(aside) <= farthest)
                continue;
            farthest = MathF.Abs(aside);
            way = aside > 0 ? -side : side;
        }
        if (!TrySlip(way, out along))
            TrySlip(-way, out along);
        return along;
    }

    /// <summary>Whether the body gets ahead in a direction if it slides along what is in its way.</summary>
    private bool TrySlip(Vector3 way, out Vector3 along)
    {
        if (way != Vector3.Zero)
            way = Vector3.Normalize(way) * SlipSpeed;
        TrySlide(way, out along);
        along = Vectors.MoveTowards(Vector3.Zero, along, SlipSpeed);
        return Vector3.Dot(along, way) > SlipSpeed * SlipSpeed / 4;
    }
}
