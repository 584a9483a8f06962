namespace Ironvale.Engine.UI;

/// <summary>
/// Draws a coloured outline around the graphics of its object, so that they are visible on any background.
/// </summary>
public sealed class Outline : Component
{
    public Color Color { get; set; } = Color.Black;

    /// <summary>
    /// The outline consists of four copies of the graphics. Each is moved by this distance, in units of the canvas, to the left
    /// or right and up or down.
    /// </summary>
    public Vector2 Distance { get; set; } = new(1, -1);
}
