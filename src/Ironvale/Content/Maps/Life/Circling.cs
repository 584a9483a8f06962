namespace Ironvale.Content.Maps.Life;

/// <summary>Glides in wide circles, as large birds do, leaning into the curve.</summary>
public sealed class Circling : Component
{
    private Vector3 centre;
    private float angle;

    public float Radius { get; set; } = 12;

    /// <summary>Metres per second.</summary>
    public float Speed { get; set; } = 5;

    protected override void OnFirstFrame()
    {
        centre = Position;
        angle = centre.X + centre.Z;
    }

    protected override void OnFrame()
    {
        angle += Speed / Radius * Clock.FrameTime;
        var (sine, cosine) = MathF.SinCos(angle);
        var rise = 0.8f * MathF.Sin(angle * 0.7f);
        Object.SetPose(centre + new Vector3(sine * Radius, rise, cosine * Radius), Rotations.FromEuler(0, angle * Rotations.ToDegrees + 90, -14));
    }
}
