namespace Ironvale.Engine.UI;

/// <summary>
/// Scrolls a carousel: items side by side, of which one is in the middle at rest. Positions are measured in items: 1.5 is between
/// the second and the third. The player can drag the carousel; code can scroll or jump.
/// </summary>
public sealed class CarouselScroller : Component, IUiListener
{
    private const float SnapSeconds = 0.25f;

    // How far the carousel continues after a drag, as seconds at the speed of release.
    private const float ThrowSeconds = 0.15f;

    private float position;
    private float speed;
    private float from;
    private float to;
    private double startedAt;
    private float seconds;
    private bool isMoving;
    private bool isDragged;

    /// <summary>Whether the player can drag the carousel.</summary>
    public bool Interactable { get; set; } = true;

    public int Count { get; set; }

    /// <summary>Whether the first item follows the last one.</summary>
    public bool Loops { get; set; }

    /// <summary>How far the pointer must move for one item, in pixels on a screen that is 720 pixels high.</summary>
    public float ItemWidth { get; set; } = 200;

    /// <summary>Called with each new position.</summary>
    public Action<float>? Moved { get; set; }

    /// <summary>
    /// Called with the index of the item to which the carousel moves: during each call of <see cref="ScrollTo"/> or
    /// <see cref="JumpTo"/>, and when a drag has ended.
    /// </summary>
    public Action<int>? Selected { get; set; }

    /// <summary>The current position, measured in items.</summary>
    public float ScrollPosition => position;

    /// <summary>
    /// Scrolls to an item. An index outside the range wraps around if <see cref="Loops"/> is set; otherwise the nearest
    /// item is used.
    /// </summary>
    public void ScrollTo(int index, float overSeconds)
    {
        Select(index);
        Begin(Loops ? index : Clamped(index), overSeconds);
    }

    public void JumpTo(int index)
    {
        isMoving = false;
        Select(index);
        MoveTo(Loops ? index : Clamped(index));
    }

    void IUiListener.Hear(UiEvent happened)
    {
        if (happened.Kind == UiEventKind.Drag && Interactable && Count > 0 && (isDragged || IsSideways(happened)))
        {
            happened.Take();
            isDragged = true;
            isMoving = false;
            var moved = -happened.Moved.X / (ItemWidth * Graphics.Window.Height / 720);
            speed = float.Lerp(speed, moved / MathF.Max(Clock.RealFrameTime, 0.001f), 0.5f);
            MoveTo(Loops ? position + moved : Math.Clamp(position + moved, -0.4f, Count - 0.6f));
        }
        else if (happened.Kind == UiEventKind.DragEnd && isDragged)
        {
            isDragged = false;
            var rest = (int)MathF.Round(position + speed * ThrowSeconds);
            speed = 0;
            ScrollTo(rest, SnapSeconds);
        }
    }

    protected internal override void OnDisabled()
    {
        isDragged = false;
        speed = 0;
    }

    protected internal override void OnFrame()
    {
        // A carousel that is held still before it is released doesn't continue to scroll.
        if (isDragged)
            speed *= 0.8f;
        if (!isMoving)
            return;
        var t = seconds > 0 ? (float)Math.Min(1, (Clock.GameTime - startedAt) / seconds) : 1;
        isMoving = t < 1;
        MoveTo(isMoving ? from + (to - from) * t * (2 - t) : to);
    }

    private static bool IsSideways(UiEvent drag)
    {
        var way = drag.Position - drag.PressPosition;
        return MathF.Abs(way.X) > MathF.Abs(way.Y);
    }

    private void Begin(float target, float overSeconds)
    {
        from = position;
        to = target;
        startedAt = Clock.GameTime;
        seconds = overSeconds;
        isMoving = true;
        // In a loop it takes the shorter way.
        if (Loops && Count > 0)
            to = MathF.Round(from + MathF.IEEERemainder(target - from, Count));
    }

    private void MoveTo(float target)
    {
        position = target;
        Moved?.Invoke(position);
    }

    private void Select(int index) => Selected?.Invoke(Loops ? Wrap(index, Count) : Clamped(index));

    private int Clamped(int index) => Math.Clamp(index, 0, Math.Max(0, Count - 1));

    /// <summary>Wraps an index into the range from 0 to <paramref name="count"/> - 1; 0 if there are no items.</summary>
    internal static int Wrap(int index, int count) => count < 1 ? 0 : (index % count + count) % count;
}
