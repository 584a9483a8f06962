using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Models;

/// <summary>
/// Makes a hull nod when its vehicle speeds up, brakes or fires, and lean in curves. Also makes aerials whip. Only the picture
/// moves, not the physical vehicle.
/// </summary>
public sealed class Sway : Component
{
    /// <summary>
    /// The square of a distance in metres. A vehicle that moves farther in one frame didn't drive there, and doesn't sway.
    /// </summary>
    private const float Jump = 4;

    private Vector3 lastPosition;
    private Vector3 velocity;

    // The present tilt forwards and sideways in degrees, and the speed at which it changes.
    private Vector2 lean;
    private Vector2 leaning;

    public float MostDegrees { get; set; } = 3.5f;

    public float DegreesPerAcceleration { get; set; } = 0.12f;

    public float Stiffness { get; set; } = 130;

    public float Damping { get; set; } = 9;

    protected override void OnEnabled()
    {
        lastPosition = Position;
        velocity = Vector3.Zero;
        lean = leaning = Vector2.Zero;
        Object.LocalRotation = Quaternion.Identity;
    }

    protected override void OnLateFrame()
    {
        if (!Window.IsOpen || Clock.FrameTime <= 0)
            return;
        if (Vector3.DistanceSquared(Position, lastPosition) > Jump)
        {
            lastPosition = Position;
            velocity = Vector3.Zero;
        }
        var now = Vector3.Lerp(velocity, (Position - lastPosition) / Clock.FrameTime, 0.5f);
        var push = Object.Parent!.DirectionToLocal(now - velocity) / Clock.FrameTime * DegreesPerAcceleration;
        lastPosition = Position;
        velocity = now;
        var wanted = Vector2.Clamp(new Vector2(-push.Z, push.X), new Vector2(-MostDegrees), new Vector2(MostDegrees));
        var step = MathF.Min(Clock.FrameTime, 0.02f);
        leaning += ((wanted - lean) * Stiffness - leaning * Damping) * step;
        lean += leaning * step;
        Object.LocalRotation = Rotations.FromEuler(lean.X, 0, lean.Y);
    }
}
