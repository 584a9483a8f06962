namespace Ironvale.Engine.UI;

/// <summary>Shows which part of something larger is visible, and lets the player change it.</summary>
public sealed class Scrollbar : Widget
{
    public bool IsVertical { get; set; } = true;

    /// <summary>The position from 0, left or bottom, to 1.</summary>
    public float Value { get; set; } = 1;

    /// <summary>The share of the whole that is visible.</summary>
    public float Size { get; set; } = 1;

    public UiRect? Handle { get; set; }

    private float FreeShare => 1 - Size;

    protected internal override void OnLateFrame()
    {
        base.OnLateFrame();
        if (Handle is not { } handle)
            return;
        var from = FreeShare * Value;
        var to = FreeShare * Value + Size;
        handle.AnchorMin = IsVertical ? handle.AnchorMin with { Y = from } : handle.AnchorMin with { X = from };
        handle.AnchorMax = IsVertical ? handle.AnchorMax with { Y = to } : handle.AnchorMax with { X = to };
    }

    protected override void OnPressed(UiEvent happened) => Follow(happened.Position);

    protected override void OnDragged(UiEvent happened)
    {
        happened.Take();
        Follow(happened.Position);
    }

    // Moves the centre of the handle to the pointer.
    private void Follow(Vector2 pointer)
    {
        var axis = IsVertical ? 1 : 0;
        var line = Rect.ScreenArea;
        if (FreeShare > 0 && line.Size[axis] > 0)
            Value = Math.Clamp(((pointer - line.Position)[axis] / line.Size[axis] - Size / 2) / FreeShare, 0, 1);
    }
}
