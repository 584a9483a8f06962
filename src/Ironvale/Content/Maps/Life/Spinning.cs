namespace Ironvale.Content.Maps.Life;

/// <summary>Turns its object about its own z axis: mill sails, wheels, propellers.</summary>
public sealed class Spinning : Component
{
    public float DegreesPerSecond { get; set; } = 40;

    protected override void OnFrame() => Object.LocalRotation *= Rotations.FromEuler(0, 0, DegreesPerSecond * Clock.FrameTime);
}
