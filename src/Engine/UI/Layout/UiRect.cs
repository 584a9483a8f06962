namespace Ironvale.Engine.UI;

/// <summary>
/// The rectangle of an interface object. Each corner keeps its distance from an anchor, which is a fraction of the
/// parent's rectangle; y grows upwards. The object itself stands at the pivot, so whatever moves, turns or scales
/// the object moves the rectangle with it.
/// </summary>
public sealed partial class UiRect : Component
{
    [Authored] private Vector2 anchorMin = new(0.5f);
    [Authored] private Vector2 anchorMax = new(0.5f);
    [Authored] private Vector2 pivot = new(0.5f);
    [Authored] private Vector2 place;
    [Authored] private Vector2 spread = new(100);

    /// <summary>Raised in the layout at the end of a frame in which the size changed, and once at first.</summary>
    public Signal SizeChanged { get; } = new();

    /// <summary>The anchor of the left bottom corner, as a fraction of the parent.</summary>
    public Vector2 AnchorMin { get => anchorMin; set => Change(ref anchorMin, value); }

    /// <summary>The anchor of the right top corner.</summary>
    public Vector2 AnchorMax { get => anchorMax; set => Change(ref anchorMax, value); }

    /// <summary>
    /// The point about which it turns and scales, as a fraction of its own size. A new pivot stands where the old one
    /// stood, so the rectangle moves.
    /// </summary>
    public Vector2 Pivot { get => pivot; set => Change(ref pivot, value); }

    /// <summary>From the anchors to the pivot.</summary>
    public Vector2 AnchoredPosition
    {
        get
        {
            Refresh();
            return place;
        }
        set => Change(ref place, value);
    }

    /// <summary>From the first anchor to the left bottom corner.</summary>
    public Vector2 OffsetMin
    {
        get => AnchoredPosition - pivot * spread;
        set => SetOffsets(value, OffsetMax);
    }

    /// <summary>From the second anchor to the right top corner.</summary>
    public Vector2 OffsetMax
    {
        get => AnchoredPosition + (Vector2.One - pivot) * spread;
        set => SetOffsets(OffsetMin, value);
    }

    /// <summary>Width and height in units of the canvas. Setting them keeps the anchors and the pivot where they are.</summary>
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

    /// <summary>The pivot, seen from the parent's pivot.</summary>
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

    /// <summary>The pivot in the world; on an overlay canvas in pixels from the left bottom corner of the screen.</summary>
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

    /// <summary>Degrees about the axis that points into the screen; positive turns to the left.</summary>
    public float Angle
    {
        get => Rotations.ToEuler(Object.LocalRotation).Z;
        set => Object.LocalRotation = Rotations.FromEuler(0, 0, value);
    }

    /// <summary>The rectangle seen from its pivot.</summary>
    public Rect Area
    {
        get
        {
            Refresh();
            return new Rect(-pivot.X * size.X, -pivot.Y * size.Y, size.X, size.Y);
        }
    }

    /// <summary>The same in a walk from the top down.</summary>
    internal Rect AreaInWalk
    {
        get
        {
            RefreshInWalk();
            return new Rect(-pivot.X * size.X, -pivot.Y * size.Y, size.X, size.Y);
        }
    }

    /// <summary>What it covers of the screen, in pixels from the left bottom corner; empty when no canvas shows it.</summary>
    public Rect ScreenArea =>
        Canvas.Of(Object) is { } canvas ? CanvasTree.BoundsOf(Area, canvas.TransformOf(Object)) : default;

    /// <summary>Keeps everything below it from being drawn or hit outside this rectangle.</summary>
    public bool Clips { get; set; }

    /// <summary>Hides what this object itself shows, and from the pointer too. What lies below it stays.</summary>
    [NotAuthored]
    public bool IsHidden { get; set; }

    /// <summary>Shown over everything else of its canvas, and not cut off by what it lies in.</summary>
    internal bool IsLifted { get; set; }
}
