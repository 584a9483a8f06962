using Ironvale.Engine.Input;

namespace Ironvale.Engine.UI;

/// <summary>
/// A round control on the touch screen that a finger moves and <see cref="InputDevices.Touch"/> reports. It is shown by
/// the children of its object, while it and the controls as a whole are enabled.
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

    /// <summary>Shows all of them, or hides them and lets go of everything they hold. Off at first.</summary>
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

    /// <summary>Width and height in pixels.</summary>
    public virtual float Size
    {
        get => Rect.Width * Scale;
        set => Rect.Size = new Vector2(value / Scale);
    }

    /// <summary>From the anchor of its rectangle to its middle, in pixels.</summary>
    public Vector2 Offset
    {
        get => Rect.AnchoredPosition * Scale;
        set => Rect.AnchoredPosition = value / Scale;
    }

    /// <summary>How far beyond its edge a finger may come down, as a factor of its radius.</summary>
    private protected virtual float Reach => 1;

    private protected float Scale => Canvas.Of(Object)?.ScaleFactor ?? 1;

    /// <summary>Whether a point of the screen lies on the control itself.</summary>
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

    // Its children may have come after it.
    protected internal override void OnFirstFrame() => Show(areEnabled);

    protected internal override void OnDisabled()
    {
        Running.Remove(this);
        Show(false);
    }

    /// <summary>A finger holds it at that distance from its middle, in pixels.</summary>
    private protected abstract void Hold(Vector2 fromMiddle);

    private protected abstract void LetGo();

    private static TouchControl? FindFor(Vector2 point)
    {
        // What lies over the controls, such as a question, takes the finger itself.
        var hit = HitTest.Topmost(point);
        foreach (var control in Running)
        {
            if (control.finger is null && control.Contains(point)
                && (hit is null || hit.GetInAncestors<TouchControl>() == control))
                return control;
        }
        return hit is null ? Running.Find(control => control.finger is null && control.IsWithin(point, control.Reach)) : null;
    }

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
