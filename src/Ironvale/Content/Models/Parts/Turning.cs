using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Models;

/// <summary>Turns its object about its upright axis. Only the picture turns.</summary>
public sealed class Turning : Component
{
    public float DegreesPerSecond { get; set; }

    protected override void OnFrame()
    {
        if (Window.IsOpen)
            Object.LocalRotation = Rotations.FromEuler(0, (float)(Clock.GameTime * DegreesPerSecond % 360), 0);
    }
}
