namespace Ironvale.Engine.UI;

/// <summary>
/// Moves through a number of items, one of which stands in the middle at rest. Positions count items: 1.5 lies
/// between the second and the third. The pointer drags it, code scrolls or jumps.
/// </summary>
public sealed class CarouselScroller : Component, IUiListener
{
    private const float SnapSeconds = 0.25f;

    // How far a throw carries on: seconds at the speed of release.
    private const float ThrowSeconds = 0.15f;

    private float position;
    private float speed;
    private float from;
    private float to;
    private double startedAt;
    private float seconds;
    private bool isMoving;
    private bool isDragged;

    /// <summary>Whether the player can drag it.</summary>
    public bool Interactable { get; set; } = true;

    public int Count { get; set; }

    /// <summary>Whether the first item follows the last.</summary>
    public bool Loops { get; set; }

    /// <summary>Pixels, at the reference size, that the pointer moves to go on by one item.</summary>
    public float ItemWidth { get; set; } = 200;

    /// <summary>Hears each new position.</summary>
    [NotAuthored]
    public Action<float>? Moved { get; set; }

    /// <summary>
    /// Hears the item that everything moves to, between 0 and the count: inside each call that scrolls or jumps, and
    /// whenever a drag comes to rest.
    /// </summary>
    [NotAuthored]
    public Action<int>? Selected { get; set; }

    /// <summary>In items.</summary>
    public float ScrollPosition => position;

    /// <summary>Moves there over a time. An index beyond the ends goes round when it loops, else to the nearest item.</summary>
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

    protected internal override void OnDisabled() => isDragged = false;

    protected internal override void OnFrame()
    {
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
        // Round a loop it takes the shorter way.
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

    /// <summary>The index brought into the count from either side; 0 when there is nothing.</summary>
    internal static int Wrap(int index, int count) => count < 1 ? 0 : (index % count + count) % count;
}
