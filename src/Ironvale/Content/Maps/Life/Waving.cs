namespace Ironvale.Content.Maps.Life;

/// <summary>
/// Swings its object about its upright axis, as the wind does with cloth. The parts of a flag hang on one another.
/// </summary>
public sealed class Waving : Component
{
    public float MostDegrees { get; set; } = 16;

    /// <summary>How far it is behind the part on which it hangs, in radians.</summary>
    public float Delay { get; set; }

    protected override void OnFrame() =>
        Object.LocalRotation = Rotations.FromEuler(
            0, MostDegrees * MathF.Sin((float)(Clock.GameTime * 4 % MathF.Tau) - Delay), 0);
}
