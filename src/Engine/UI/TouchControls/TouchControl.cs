using Ironvale.Engine.Input;

namespace Ironvale.Engine.UI;

/// <summary>
/// A round control on the touch screen. It reports input of the device <see cref="InputDevices.Touch"/>. The children of
/// its object make it visible; they are shown while the control and <see cref="AreEnabled"/> are on.
/// </summary>
public abstract class TouchControl : Component
{
    private static readonly List<TouchControl> Running = [];
    private static bool areEnabled;

    private UiRect? rect;
    private int? finger;

    static TouchControl() => GameLoop.Resetting += () =>
    {
        Running.Clear();
        areEnabled = false;
    };

    /// <summary>Whether touch controls are shown and can be used. Off at first.</summary>
    public static bool AreEnabled
    {
        get => areEnabled;
        set
        {
            areEnabled = value;
            foreach (var control in Running)
                control.Show(value);
        }
    }

    public UiRect Rect => rect ??= Object.Require<UiRect>();

    /// <summary>The width and height in pixels.</summary>
    public virtual float Size
    {
        get => Rect.Width * Scale;
        set => Rect.Size = new Vector2(value / Scale);
    }

    /// <summary>The distance from the rectangle's anchor to its centre, in pixels.</summary>
    public Vector2 Offset
    {
        get => Rect.AnchoredPosition * Scale;
        set => Rect.AnchoredPosition = value / Scale;
    }

    /// <summary>How far from the centre a finger may touch to use the control, as a multiple of the control's radius.</summary>
    private protected virtual float Reach => 1;

    private protected float Scale => Canvas.Of(Object)?.ScaleFactor ?? 1;

    /// <summary>Whether a point of the screen is inside the control.</summary>
    public bool Contains(Vector2 screenPoint) => IsWithin(screenPoint, 1);

    internal static void UpdateAll()
    {
        if (!areEnabled)
            return;
        foreach (var touch in TouchScreen.Touches)
        {
            if (touch.Phase == TouchPhase.Began && FindFor(touch.Position) is { } control)
                control.finger = touch.FingerId;
        }
        foreach (var control in Running)
            control.Follow();
    }

    protected internal override void OnEnabled()
    {
        Running.Add(this);
        Show(areEnabled);
    }

    // The children may have been added after the control was enabled.
    protected internal override void OnFirstFrame() => Show(areEnabled);

    protected internal override void OnDisabled()
    {
        Running.Remove(this);
        Show(false);
    }

    /// <summary>Called while a finger holds the control, with its distance from the centre in pixels.</summary>
    private protected abstract void Hold(Vector2 fromMiddle);

    private protected abstract void LetGo();

    private static TouchControl? FindFor(Vector2 point)
    {
        // If something covers the controls, such as a dialog, it gets the touch.
        var hit = HitTest.Topmost(point);
        if (hit is not null && hit.GetInAncestors<TouchControl>() is null)
            return null;
        return FindNearest(point, static _ => 1) ?? FindNearest(point, static control => control.Reach);
    }

    /// <summary>
    /// Returns the free control whose middle is nearest to a point within its reach. Players can give the controls sizes and
    /// places at which they overlap.
    /// </summary>
    private static TouchControl? FindNearest(Vector2 point, Func<TouchControl, float> reach) => Running
        .Where(control => control.finger is null && control.IsWithin(point, reach(control)))
        .MinBy(control => Vector2.Distance(point, control.Rect.ScreenArea.Centre));

    private void Follow()
    {
        if (finger is not { } id)
            return;
        if (TouchScreen.Find(id) is { IsOver: false } touch)
        {
            Hold(touch.Position - Rect.ScreenArea.Centre);
            return;
        }
        finger = null;
        LetGo();
    }

    private void Show(bool shown)
    {
        foreach (var child in Object.Children)
            child.Active = shown;
        if (shown || finger is null)
            return;
        finger = null;
        LetGo();
    }

    private bool IsWithin(Vector2 point, float reach) =>
        Vector2.Distance(point, Rect.ScreenArea.Centre) <= Rect.ScreenArea.Width / 2 * reach;
}
