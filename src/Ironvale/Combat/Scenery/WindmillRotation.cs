namespace Ironvale.Combat.Scenery;

/// <summary>Turns its object about its own x axis.</summary>
public sealed class WindmillRotation : Component
{
    /// <summary>Degrees per second.</summary>
    public float rotationSpeed { get; set; } = 50;

    protected override void OnFrame() => Object.LocalRotation *= Rotations.FromEuler(-rotationSpeed * Clock.FrameTime, 0, 0);
}
