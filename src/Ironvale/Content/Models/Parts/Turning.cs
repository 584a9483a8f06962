using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Models;

/// <summary>
/// Turns its object about its upright axis. This is decoration, so without a window the object stands still.
/// </summary>
public sealed class Turning : Component
{
    public float DegreesPerSecond { get; set; }

    protected override void OnFrame()
    {
        if (Window.IsOpen)
            Object.LocalRotation = Rotations.FromEuler(0, (float)(Clock.GameTime * DegreesPerSecond % 360), 0);
    }
}
