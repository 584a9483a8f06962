namespace Ironvale.Engine.UI;

/// <summary>
/// Straight lines: each two points in a row are the ends of one. They count from the rectangle's left bottom corner.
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
