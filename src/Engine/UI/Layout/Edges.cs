namespace Ironvale.Engine.UI;

/// <summary>Distances from the four sides of a rectangle.</summary>
public readonly record struct Edges(float Left, float Top, float Right, float Bottom)
{
    public Edges(float all) : this(all, all, all, all)
    {
    }

    public Edges(float sideways, float upDown) : this(sideways, upDown, sideways, upDown)
    {
    }

    public static implicit operator Edges(float all) => new(all);

    /// <summary>The sum of both distances along an axis.</summary>
    internal float Sum(int axis) => axis == 0 ? Left + Right : Top + Bottom;

    internal float Start(int axis) => axis == 0 ? Left : Top;
}
