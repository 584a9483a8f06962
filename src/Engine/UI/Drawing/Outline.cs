namespace Ironvale.Engine.UI;

/// <summary>
/// Draws a coloured outline around the graphics of its object, so that they are visible on any background.
/// </summary>
public sealed class Outline : Component
{
    public Color Color { get; set; } = Color.Black;

    /// <summary>How far the copies that form the outline are moved, in both directions.</summary>
    public Vector2 Distance { get; set; } = new(1, -1);
}
