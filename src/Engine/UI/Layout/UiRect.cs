namespace Ironvale.Engine.UI;

/// <summary>
/// The rectangle of an interface object. Each corner keeps its distance from an anchor, which is a fraction of the
/// parent's rectangle; y grows upwards. The object's position is that of the pivot, so moving, rotating or scaling the
/// object does the same to the rectangle.
/// </summary>
public sealed partial class UiRect : Component
{
    private Vector2 anchorMin = new(0.5f);
    private Vector2 anchorMax = new(0.5f);
    private Vector2 pivot = new(0.5f);
    private Vector2 place;
    private Vector2 spread = new(100);

    /// <summary>
    /// Raised by the layout, usually at the end of a frame, if the size has changed, and in the first layout of the rectangle.
    /// </summary>
    public Signal SizeChanged { get; } = new();

    /// <summary>The anchor of the bottom left corner, as a fraction of the parent.</summary>
    public Vector2 AnchorMin { get => anchorMin; set => Change(ref anchorMin, value); }

    /// <summary>The anchor of the top right corner, as a fraction of the parent.</summary>
    public Vector2 AnchorMax { get => anchorMax; set => Change(ref anchorMax, value); }

    /// <summary>
    /// The point around which the rectangle rotates and scales, as a fraction of its size. Changing it keeps
    /// <see cref="AnchoredPosition"/>, so a rectangle of fixed size moves.
    /// </summary>
    public Vector2 Pivot { get => pivot; set => Change(ref pivot, value); }

    /// <summary>
    /// The vector from the anchors to the pivot. If the two anchors differ, it starts at the point of their rectangle that
    /// corresponds to the pivot.
    /// </summary>
    public Vector2 AnchoredPosition
    {
        get
        {
            Refresh();
            return place;
        }
        set => Change(ref place, value);
    }

    /// <summary>The distance from <see cref="AnchorMin"/> to the bottom left corner.</summary>
    public Vector2 OffsetMin
    {
        get => AnchoredPosition - pivot * spread;
        set => SetOffsets(value, OffsetMax);
    }

    /// <summary>The distance from <see cref="AnchorMax"/> to the top right corner.</summary>
    public Vector2 OffsetMax
    {
        get => AnchoredPosition + (Vector2.One - pivot) * spread;
        set => SetOffsets(OffsetMin, value);
    }

    /// <summary>
    /// The width and height in units of the canvas. Setting them keeps the anchors and the pivot's position.
    /// </summary>
    public Vector2 Size
    {
        get
        {
            Refresh();
            return size;
        }
        set
        {
            Refresh();
            Change(ref spread, spread + value - size);
        }
    }

    public float Width { get => Size.X; set => Size = Size with { X = value }; }

    public float Height { get => Size.Y; set => Size = Size with { Y = value }; }

    /// <summary>The pivot's position relative to that of the parent.</summary>
    public Vector3 LocalPosition
    {
        get
        {
            Refresh();
            return Object.LocalPosition;
        }
        set
        {
            Refresh();
            Object.LocalPosition = value;
            Refresh();
        }
    }

    /// <summary>
    /// The pivot's position in the world. On an overlay canvas it is in pixels from the bottom left corner of the screen.
    /// </summary>
    public new Vector3 Position
    {
        get
        {
            Refresh();
            return Object.Position;
        }
        set
        {
            Refresh();
            Object.Position = value;
            Refresh();
        }
    }

    /// <summary>The rotation in degrees; positive is anticlockwise.</summary>
    public float Angle
    {
        get => Rotations.ToEuler(Object.LocalRotation).Z;
        set => Object.LocalRotation = Rotations.FromEuler(0, 0, value);
    }

    /// <summary>The rectangle relative to its pivot.</summary>
    public Rect Area
    {
        get
        {
            Refresh();
            return new Rect(-pivot.X * size.X, -pivot.Y * size.Y, size.X, size.Y);
        }
    }

    /// <summary>Like <see cref="Area"/>, but for loops that have already updated the parent.</summary>
    internal Rect AreaInWalk
    {
        get
        {
            RefreshInWalk();
            return new Rect(-pivot.X * size.X, -pivot.Y * size.Y, size.X, size.Y);
        }
    }

    /// <summary>
    /// The area on the screen, in pixels from the bottom left corner. Empty if the object belongs to no canvas.
    /// </summary>
    public Rect ScreenArea =>
        Canvas.Of(Object) is { } canvas ? CanvasTree.BoundsOf(Area, canvas.TransformOf(Object)) : default;

    /// <summary>Whether the object's descendants are visible and can be hit only inside this rectangle.</summary>
    public bool Clips { get; set; }

    /// <summary>Whether the object's own graphics are hidden, also from the pointer. Its children stay visible.</summary>
    public bool IsHidden { get; set; }

    /// <summary>
    /// Whether the rectangle is drawn over everything else on its canvas, and isn't clipped by its ancestors.
    /// </summary>
    internal bool IsLifted { get; set; }
}
