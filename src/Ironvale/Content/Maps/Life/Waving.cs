namespace Ironvale.Content.Maps.Life;

/// <summary>
/// Swings its object about its upright axis, like cloth in the wind. A flag has several such parts, each attached to the previous
/// one.
/// </summary>
public sealed class Waving : Component
{
    public float MostDegrees { get; set; } = 16;

    /// <summary>How far the swing of this part is behind that of the first part, in radians.</summary>
    public float Delay { get; set; }

    protected override void OnFrame() =>
        Object.LocalRotation = Rotations.FromEuler(
            0, MostDegrees * MathF.Sin((float)(Clock.GameTime * 4 % MathF.Tau) - Delay), 0);
}
