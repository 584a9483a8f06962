namespace Ironvale.Engine.UI;

/// <summary>
/// Shows a part of its content. The player can drag the content, turn the mouse wheel over it or move a scrollbar.
/// </summary>
public sealed class ScrollView : Component, IUiListener
{
    private const float WheelStep = 70;

    // How quickly the content slows down after a drag. The remaining distance is the speed divided by this.
    private const float Friction = 6;

    // The room around a focused item, in canvas units. Its frame lies there.
    private const float FrameRoom = 10;

    private Vector2 speed;
    private Vector2 reported = new(float.NaN);
    private bool isDragged;

    /// <summary>The visible area.</summary>
    public UiRect? Viewport { get; set; }

    /// <summary>The content. It is a child of the viewport and starts at its top left corner.</summary>
    public UiRect? Content { get; set; }

    public bool ScrollsSideways { get; set; }

    public bool ScrollsUpDown { get; set; } = true;

    public Scrollbar? SidewaysBar { get; set; }

    public Scrollbar? UpDownBar { get; set; }

    /// <summary>Raised with the horizontal and the vertical position when one of them has changed.</summary>
    public Signal<Vector2> Changed { get; } = new();

    /// <summary>The horizontal position, from 0 for the left end to 1 for the right end.</summary>
    public float HorizontalPosition { get => PositionAlong(0); set => MoveTo(0, value); }

    /// <summary>The vertical position, from 0 for the bottom to 1 for the top.</summary>
    public float VerticalPosition { get => PositionAlong(1); set => MoveTo(1, value); }

    /// <summary>Scrolls just far enough to show an item of the content.</summary>
    public void Reveal(UiRect item) => Shift(WayTo(item));

    /// <summary>
    /// Like <see cref="Reveal"/>, but animated. Used when an item that isn't visible gets the focus.
    /// </summary>
    internal void GlideTo(UiRect item) => speed = WayTo(item, FrameRoom) * Friction;

    void IUiListener.Hear(UiEvent happened)
    {
        switch (happened.Kind)
        {
            case UiEventKind.Drag when isDragged || Follows(happened.Position - happened.PressPosition):
                happened.Take();
                isDragged = true;
                var moved = happened.Moved / PixelsPerUnit;
                Shift(moved);
                speed = Vector2.Lerp(speed, moved / MathF.Max(Clock.RealFrameTime, 0.001f), 0.5f);
                break;
            case UiEventKind.DragEnd:
                isDragged = false;
                break;
            case UiEventKind.Wheel when HiddenLength(1) > 0 && ScrollsUpDown:
                happened.Take();
                speed.Y -= happened.Moved.Y * WheelStep * Friction;
                break;
            case UiEventKind.Wheel when HiddenLength(0) > 0 && ScrollsSideways:
                happened.Take();
                speed.X += (happened.Moved.X + happened.Moved.Y) * WheelStep * Friction;
                break;
        }
    }

    protected internal override void OnDisabled()
    {
        speed = default;
        isDragged = false;
    }

    protected internal override void OnLateFrame()
    {
        if (isDragged)
            speed *= 0.8f;
        else if (speed != default)
            Glide();
        Shift(default);
        Follow(SidewaysBar, 0);
        Follow(UpDownBar, 1);
        var position = new Vector2(HorizontalPosition, VerticalPosition);
        if (position == reported)
            return;
        reported = position;
        Changed.Raise(position);
    }

    private Vector2 WayTo(UiRect item, float room = 0)
    {
        if (Viewport is not { } viewport)
            return default;
        var view = viewport.ScreenArea;
        var wanted = item.ScreenArea;
        room *= PixelsPerUnit;
        return new Vector2(
            Into(wanted.X - room, wanted.MaxX + room, view.X, view.MaxX),
            Into(wanted.Y - room, wanted.MaxY + room, view.Y, view.MaxY)) / PixelsPerUnit;
    }

    private void Glide()
    {
        var left = MathF.Exp(-Friction * Clock.RealFrameTime);
        Shift(speed * ((1 - left) / Friction));
        speed *= left;
        if (speed.LengthSquared() < 4)
            speed = default;
    }

    // While the player holds the scrollbar, the content follows it; otherwise the scrollbar follows the content.
    private void Follow(Scrollbar? bar, int axis)
    {
        if (bar is null || Content is not { } content || Viewport is not { } viewport)
            return;
        bar.Size = content.Size[axis] > 0 ? Math.Clamp(viewport.Size[axis] / content.Size[axis], 0.05f, 1) : 1;
        if (bar.IsPressed)
            MoveTo(axis, bar.Value);
        else
            bar.Value = PositionAlong(axis);
        bar.Object.Active = HiddenLength(axis) > 0.5f;
    }

    private float PixelsPerUnit =>
        Viewport is { Width: > 0 } viewport ? MathF.Max(viewport.ScreenArea.Width / viewport.Width, 0.001f) : 1;

    private float HiddenLength(int axis) =>
        Viewport is { } viewport && Content is { } content ? content.Size[axis] - viewport.Size[axis] : 0;

    // Whether the view scrolls in the direction of a drag. If not, a view around this one can take the drag. If none does, the
    // button below the pointer can still be clicked.
    private bool Follows(Vector2 drag)
    {
        var sideways = ScrollsSideways && HiddenLength(0) > 0;
        var upDown = ScrollsUpDown && HiddenLength(1) > 0;
        return (sideways && upDown) || (MathF.Abs(drag.X) > MathF.Abs(drag.Y) ? sideways : upDown);
    }

    // The position of the content's bottom left corner, relative to that of the viewport.
    private float Start(int axis)
    {
        var content = Content!;
        var viewport = Viewport!;
        return content.LocalPosition[axis] + content.Area.Position[axis] - viewport.Area.Position[axis];
    }

    private float PositionAlong(int axis)
    {
        var hidden = HiddenLength(axis);
        return hidden > 0.01f ? Math.Clamp(-Start(axis) / hidden, 0, 1) : axis;
    }

    private void MoveTo(int axis, float position)
    {
        if (Content is null || Viewport is null)
            return;
        var move = default(Vector2);
        move[axis] = -Math.Clamp(position, 0, 1) * MathF.Max(0, HiddenLength(axis)) - Start(axis);
        Shift(move);
    }

    /// <summary>
    /// Moves the content, at most to its ends. Content that is smaller than the viewport stays at the top left.
    /// </summary>
    private void Shift(Vector2 move)
    {
        if (Content is not { } content || Viewport is null)
            return;
        for (var axis = 0; axis < 2; axis++)
        {
            var hidden = HiddenLength(axis);
            var start = Start(axis);
            var goal = hidden > 0 ? Math.Clamp(start + move[axis], -hidden, 0) : axis == 0 ? 0 : -hidden;
            move[axis] = (axis == 0 ? ScrollsSideways : ScrollsUpDown) ? goal - start : 0;
        }
        if (move != default)
            content.AnchoredPosition += move;
    }

    // How far an interval must move to be inside another one.
    private static float Into(float from, float to, float low, float high) => from < low ? low - from : to > high ? high - to : 0;
}
