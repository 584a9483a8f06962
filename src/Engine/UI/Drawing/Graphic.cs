namespace Ironvale.Engine.UI;

/// <summary>Something that an interface object shows in its <see cref="UiRect"/>.</summary>
public abstract class Graphic : Component
{
    private UiRect? rect;

    /// <summary>Multiplied with what is drawn; parts above 1 brighten.</summary>
    public Color Color { get; set; } = Color.White;

    /// <summary>Whether the pointer meets it. What lies below an element that it meets doesn't get the press.</summary>
    public bool TakesPointer { get; set; } = true;

    /// <summary>Brightness and opacity that a widget gives it on top of its own colour.</summary>
    internal float Shade { get; set; } = 1;

    internal float Fade { get; set; } = 1;

    public UiRect Rect => rect ??= Object.Require<UiRect>();

    internal abstract void Draw(DrawList list);

    /// <summary>Whether a point of its rectangle, seen from the pivot, belongs to it.</summary>
    internal virtual bool Covers(Vector2 point) => true;
}
