namespace Ironvale.Engine.UI;

/// <summary>Draws what its object shows once more around itself, in one colour: an edge that stands out on any ground.</summary>
public sealed class Outline : Component
{
    public Color Color { get; set; } = Color.Black;

    /// <summary>How far the copies stand off, sideways and up or down.</summary>
    public Vector2 Distance { get; set; } = new(1, -1);
}
