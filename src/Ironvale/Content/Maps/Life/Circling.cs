namespace Ironvale.Content.Maps.Life;

/// <summary>Moves its object in wide circles and leans it into the curve, like a large bird.</summary>
public sealed class Circling : Component
{
    private Vector3 centre;
    private float angle;

    public float Radius { get; set; } = 12;

    /// <summary>The speed in metres per second.</summary>
    public float Speed { get; set; } = 5;

    /// <summary>How far the object rises above its first height, and sinks below it, on its way, in metres.</summary>
    public float Rise { get; set; } = 0.8f;

    /// <summary>The lean in degrees.</summary>
    public float Lean { get; set; } = 14;

    protected override void OnFirstFrame()
    {
        centre = Position;
        angle = centre.X + centre.Z;
    }

    protected override void OnFrame()
    {
        angle += Speed / Radius * Clock.FrameTime;
        var (sine, cosine) = MathF.SinCos(angle);
        var rise = Rise * MathF.Sin(angle * 0.7f);
        Object.SetPose(
            centre + new Vector3(sine * Radius, rise, cosine * Radius),
            Rotations.FromEuler(0, angle * Rotations.ToDegrees + 90, -Lean));
    }
}
