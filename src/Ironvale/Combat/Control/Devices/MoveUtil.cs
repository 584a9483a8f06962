using Ironvale.Engine.Input;

namespace Ironvale.Combat.Control;

/// <summary>Reads one finger or the mouse as the same kind of pointer. A fixed name that nothing uses.</summary>
public sealed class MoveUtil
{
    private Vector3 _start;

    /// <summary>Reads the pointer. Call it once per frame. Two or more fingers are ignored.</summary>
    /// <param name="position">The position in pixels of the screen.</param>
    /// <param name="phase">The phase of the touch; stationary while nothing is pressed.</param>
    /// <param name="speed">The speed in pixels per second of real time.</param>
    public void GetPositionAndPhase(out Vector3 position, out TouchPhase phase, out float speed)
    {
        position = Vector3.Zero;
        phase = TouchPhase.Stationary;
        speed = 0;
        if (TouchScreen.Touches is [var touch])
        {
            position = new Vector3(touch.Position, 0);
            phase = touch.Phase;
            speed = PerSecond(touch.Moved.Length());
            return;
        }
        if (!Mouse.IsHeld() && !Mouse.WasReleased())
            return;
        position = new Vector3(Mouse.Position, 0);
        phase = Mouse.WasPressed() ? TouchPhase.Began : Mouse.WasReleased() ? TouchPhase.Ended : TouchPhase.Moved;
        speed = Mouse.WasPressed() ? 0 : PerSecond(Vector3.Distance(_start, position));
        _start = position;
    }

    private static float PerSecond(float pixels) => Clock.RealFrameTime > 0 ? pixels / Clock.RealFrameTime : 0;
}
