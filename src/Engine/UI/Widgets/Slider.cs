namespace Ironvale.Engine.UI;

/// <summary>Lets the player set a number on a horizontal line, or just shows one.</summary>
public sealed class Slider : Widget
{
    // The share of the range by which a key changes the value.
    private const float Step = 0.05f;

    private float value;
    private float minimum;
    private float maximum = 1;

    /// <summary>Raised with the new value, whether the player or code has changed it.</summary>
    public Signal<float> Changed { get; } = new();

    public float Minimum
    {
        get => minimum;
        set
        {
            minimum = value;
            Value = this.value;
        }
    }

    public float Maximum
    {
        get => maximum;
        set
        {
            maximum = value;
            Value = this.value;
        }
    }

    /// <summary>Whether the value is always a whole number.</summary>
    public bool IsWhole { get; set; }

    /// <summary>Whether the slider only shows a value, as a bar.</summary>
    public bool IsReadOnly { get; set; }

    public float Value
    {
        get => value;
        set
        {
            var chosen = Math.Clamp(IsWhole ? MathF.Round(value) : value, minimum, MathF.Max(minimum, maximum));
            if (chosen == this.value)
                return;
            this.value = chosen;
            Changed.Raise(chosen);
        }
    }

    /// <summary>The part of the line up to the value. Its right anchor follows the value.</summary>
    public UiRect? Fill { get; set; }

    /// <summary>The least width of the fill, so that a small value is still visible.</summary>
    public float LeastFill { get; set; }

    /// <summary>The handle. Its anchors follow the value.</summary>
    public UiRect? Handle { get; set; }

    private float Share => maximum > minimum ? (value - minimum) / (maximum - minimum) : 0;

    protected internal override void OnLateFrame()
    {
        // Processes without a player don't need to update the fill and the handle.
        if (!GameLoop.IsWatched)
            return;
        base.OnLateFrame();
        var share = Share;
        if (Fill is { } fill)
        {
            fill.AnchorMax = fill.AnchorMax with { X = share };
            if (LeastFill > 0)
                fill.OffsetMax = fill.OffsetMax with { X = MathF.Max(0, LeastFill - share * ParentOf(fill).Size.X) };
        }
        if (Handle is { } handle)
        {
            handle.AnchorMin = handle.AnchorMin with { X = share };
            handle.AnchorMax = handle.AnchorMax with { X = share };
        }
    }

    protected override void OnPressed(UiEvent happened) => Follow(happened);

    protected override void OnDragged(UiEvent happened)
    {
        happened.Take();
        Follow(happened);
    }

    protected override void OnMoved(UiEvent happened)
    {
        var sign = happened.Direction switch { Direction.Left => -1, Direction.Right => 1, _ => 0 };
        if (sign == 0 || IsReadOnly || !IsInteractable)
            base.OnMoved(happened);
        else
            Value += sign * (IsWhole ? MathF.Max(1, MathF.Round((maximum - minimum) * Step)) : (maximum - minimum) * Step);
    }

    private void Follow(UiEvent happened)
    {
        if (IsReadOnly)
            return;
        var line = ((Handle ?? Fill) is { } part ? ParentOf(part) : Rect).ScreenArea;
        if (line.Width > 0)
            Value = minimum + (happened.Position.X - line.X) / line.Width * (maximum - minimum);
    }

    private static UiRect ParentOf(UiRect part) => part.Object.Parent!.Require<UiRect>();
}
