namespace Ironvale.Engine.Graphics;

/// <summary>
/// A light at one point, such as a lamp, a flash or a fire. Each camera draws only the few that matter most in its
/// picture.
/// </summary>
public sealed class PointLight : Component
{
    internal static readonly List<PointLight> Running = [];

    public Color Colour { get; set; } = Color.White;

    public float Intensity { get; set; } = 1;

    /// <summary>The distance in metres at which the light ends.</summary>
    public float Range { get; set; } = 8;

    protected internal override void OnEnabled() => Running.Add(this);

    protected internal override void OnDisabled() => Running.Remove(this);
}
