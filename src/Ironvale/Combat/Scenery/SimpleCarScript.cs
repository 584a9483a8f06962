namespace Ironvale.Combat.Scenery;

/// <summary>Moves an object along a line. At the end it starts again.</summary>
public sealed class SimpleCarScript : Component
{
    private Vector3 direction;

    public Vector3 startPoint { get; set; }

    public Vector3 endPoint { get; set; }

    /// <summary>The speed in metres per second.</summary>
    public float Speed { get; set; } = 3;

    protected override void OnFirstFrame() =>
        direction = endPoint == startPoint ? Vector3.Zero : Vector3.Normalize(endPoint - startPoint);

    protected override void OnFrame()
    {
        Position += direction * (Speed * Clock.FrameTime);
        if (Vector3.Distance(Position, endPoint) < 1)
            Position = startPoint;
    }
}
