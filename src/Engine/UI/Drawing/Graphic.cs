namespace Ironvale.Engine.UI;

/// <summary>Something visible that an interface object shows in its <see cref="UiRect"/>.</summary>
public abstract class Graphic : Component
{
    private UiRect? rect;

    /// <summary>A colour that is multiplied with what is drawn. Red, green or blue above 1 makes it brighter.</summary>
    public Color Color { get; set; } = Color.White;

    /// <summary>Whether the pointer can hit this graphic. If so, elements behind it aren't hit.</summary>
    public bool TakesPointer { get; set; } = true;

    /// <summary>The factor by which a widget changes the graphic's brightness.</summary>
    internal float Shade { get; set; } = 1;

    /// <summary>A factor for the opacity of this graphic alone, without those of the objects below it.</summary>
    public float Fade { get; set; } = 1;

    public UiRect Rect => rect ??= Object.Require<UiRect>();

    internal abstract void Draw(DrawList list);

    /// <summary>Whether a point of the rectangle, relative to its pivot, belongs to the graphic.</summary>
    internal virtual bool Covers(Vector2 point) => true;
}
