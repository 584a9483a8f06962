namespace Ironvale.Combat.Scenery;

/// <summary>Turns its object about its own x axis, such as the sails of a mill.</summary>
public sealed class WindmillRotation : Component
{
    /// <summary>Degrees per second.</summary>
    public float rotationSpeed { get; set; } = 50;

    protected override void OnFrame() => Object.LocalRotation *= Rotations.FromEuler(-rotationSpeed * Clock.FrameTime, 0, 0);
}
