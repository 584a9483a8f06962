using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Maps.Life;

/// <summary>Moves a vehicle's model in circles over the land. It is decoration only.</summary>
public sealed class Patrolling : Component
{
    public HeightField Land { get; set; } = null!;

    public Vector3 Centre { get; set; }

    public float Radius { get; set; } = 20;

    /// <summary>The direction from the centre to the vehicle, in degrees clockwise from north.</summary>
    public float Degrees { get; set; }

    /// <summary>The speed in metres per second.</summary>
    public float Speed { get; set; } = 6;

    protected override void OnEnabled() => Drive(0);

    protected override void OnFrame() => Drive(Clock.FrameTime);

    private void Drive(float seconds)
    {
        Degrees = (Degrees + Speed * seconds / Radius * Rotations.ToDegrees) % 360;
        var (sine, cosine) = MathF.SinCos(Degrees * Rotations.ToRadians);
        var at = Land.On(Centre.X + sine * Radius, Centre.Z + cosine * Radius);
        var ahead = Land.On(at.X + cosine, at.Z - sine);
        Object.SetPose(at, Rotations.FromEuler(MathF.Atan2(at.Y - ahead.Y, 1) * Rotations.ToDegrees, Degrees + 90, 0));
    }
}
