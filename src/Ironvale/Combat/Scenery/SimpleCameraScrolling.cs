using Ironvale.Combat.Control;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Input;

namespace Ironvale.Combat.Scenery;

/// <summary>
/// Lets the player drag a camera with the mouse, within limits. The farther the mouse is dragged, the faster the camera moves.
/// </summary>
public sealed class SimpleCameraScrolling : Component
{
    private Vector2 mouseClickPos;
    private bool isPanning;

    public float panSpeed { get; set; } = 60;

    /// <summary>The upper limit of the position; only x and z count.</summary>
    public Vector3 MaxScrollingPosition { get; set; }

    public Vector3 MinScrollingPosition { get; set; }

    protected override void OnFrame()
    {
        if (Mouse.WasPressed() && !PlayMove.IsPointerOverUIObject(Mouse.Position))
        {
            mouseClickPos = Mouse.Position;
            isPanning = true;
        }
        if (Mouse.WasReleased())
        {
            isPanning = false;
            return;
        }
        if (isPanning)
        {
            var dragged = (Mouse.Position - mouseClickPos) / new Vector2(Window.Width, Window.Height)
                * (panSpeed * Clock.FrameTime);
            Position += Object.Right * dragged.X + Vectors.AlongGround(Object.Forward) * dragged.Y;
        }
        Position = Vector3.Clamp(
            Position, MinScrollingPosition with { Y = Position.Y }, MaxScrollingPosition with { Y = Position.Y });
    }
}
