namespace Ironvale.Engine.UI;

/// <summary>
/// Draws straight lines. Each pair of points is the two ends of a line, measured from the bottom left corner of this graphic's
/// rectangle.
/// </summary>
public sealed class Lines : Graphic
{
    public List<Vector2> Points { get; } = [];

    public float Width { get; set; } = 2;

    internal override void Draw(DrawList list)
    {
        var corner = Rect.Area.Position;
        for (var i = 0; i + 1 < Points.Count; i += 2)
            list.Line(corner + Points[i], corner + Points[i + 1], Width, Color);
    }
}
