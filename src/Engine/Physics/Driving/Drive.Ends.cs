namespace Ironvale.Engine.Physics;

/// <summary>
/// Lets a driven body slide past what only one end of its front hits, such as the end of a railing or the corner of a house.
/// </summary>
internal sealed partial class Drive
{
    // The body slides past things that are in the way of at most this share of its width.
    private const float HitShare = 0.4f;

    // The speed to the side, as a share of the wanted speed. It is the same as along a cut corner of the body.
    private const float PassingShare = 0.5f;

    // The body is stopped if less than this share of the wanted speed is left.
    private const float StoppedShare = 0.25f;

    // A thing is in the way if the cosine of the angle between its normal and the direction to the body's rear is above this.
    private const float InWay = 0.7f;

    /// <summary>
    /// Returns the velocity with which the body passes what stops it, or the velocity that the walls leave if it can't pass.
    /// </summary>
    /// <param name="along">The velocity that the walls leave.</param>
    /// <param name="ahead">The wanted velocity.</param>
    private Vector3 PassEnd(Vector3 along, Vector3 ahead)
    {
        var speed = ahead.Length();
        if (speed < StartSpeed || Vector3.Dot(along, ahead) > speed * speed * StoppedShare)
            return along;
        var forward = ahead / speed;
        var right = Vector3.Cross(Vector3.UnitY, forward);
        // The metres by which the body must move to the right, or to the left, to have everything beside it.
        var (toRight, toLeft, width) = (0f, 0f, 0f);
        foreach (var (part, thing) in neighbours)
        {
            var form = part.Form.At(rigid.Position, rotation);
            var between = new Separation(form, thing, ahead * Clock.PhysicsStep);
            if (MathF.Abs(between.Normal.Y) >= Steep || between.IsStep || between.Room > Close
                || Vector3.Dot(between.Normal, forward) > -InWay)
                continue;
            var (left, end) = form.Reach(right);
            var (itsLeft, itsEnd) = between.Front(right);
            toRight = MathF.Max(toRight, itsEnd - left);
            toLeft = MathF.Max(toLeft, end - itsLeft);
            width = MathF.Max(width, end - left);
        }
        if (MathF.Min(toRight, toLeft) > width * HitShare)
            return along;
        TrySlide(right * (toRight < toLeft ? speed : -speed) * PassingShare, out var aside);
        return aside.LengthSquared() > along.LengthSquared() ? aside : along;
    }
}
