namespace Ironvale.Engine.Graphics;

/// <summary>
/// A lamp, a flash or a fire that lights what is near. Cameras take only the few that matter most to what they see.
/// </summary>
public sealed class PointLight : Component
{
    internal static readonly List<PointLight> Running = [];

    public Color Colour { get; set; } = Color.White;

    public float Intensity { get; set; } = 1;

    /// <summary>Metres after which nothing of it arrives.</summary>
    public float Range { get; set; } = 8;

    protected internal override void OnEnabled() => Running.Add(this);

    protected internal override void OnDisabled() => Running.Remove(this);
}
