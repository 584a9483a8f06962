using Ironvale.Engine.Input;

namespace Ironvale.Engine.UI;

/// <summary>Lets the player use interface objects with the mouse or with the first finger on the touch screen.</summary>
public sealed class PointerModule : UiInputModule
{
    // The distance from which a movement is a drag, in pixels of a screen that is 720 pixels high.
    private const float DragDistance = 8;

    private readonly List<SceneObject> under = [];
    private readonly List<SceneObject> wasUnder = [];
    private int finger = -1;
    private bool isTouch;
    private bool isDown;
    private bool mayDrag;
    private Vector2 position;
    private Vector2 pressPosition;
    private Vector2 oldPlace;
    private SceneObject? pressTarget;
    private Widget? lastWidget;
    private SceneObject? pressed;
    private SceneObject? dragged;

    /// <summary>The topmost object under the pointer, or null.</summary>
    public SceneObject? Target { get; private set; }

    /// <summary>Whether the last press was on a widget, and not on the game behind the interface.</summary>
    public bool HasPressedWidget { get; private set; }

    internal override void AwaitPause(double seconds)
    {
        base.AwaitPause(seconds);
        oldPlace = position;
    }

    internal override void Update()
    {
        var (at, down) = Read();
        var moved = at - position;
        position = at;
        Device = isTouch ? InputDevices.Touch : null;
        // A lifted finger and a mouse that was never moved aren't over any object.
        var isThere = down || isDown || (!isTouch && Mouse.IsInUse);
        Target = isThere ? HitTest.Topmost(at) : null;
        TellHover();
        var wasDown = isDown;
        isDown = down;
        if (down && !wasDown)
            Press();
        else if (wasDown && !down)
            Release();
        else if (down && moved != default)
            Drag(moved);
        if (down)
            NoteUse();
        if (Mouse.Wheel != default)
            Tell(Target, Happened(UiEventKind.Wheel, Mouse.Wheel));
    }

    private (Vector2 At, bool Down) Read()
    {
        var touches = TouchScreen.Touches;
        if (!isDown)
        {
            isTouch = touches.Count > 0 || (isTouch && Mouse.Moved == default && !Mouse.IsHeld());
            finger = touches.Count > 0 ? touches[0].FingerId : -1;
        }
        if (!isTouch)
            return (Mouse.Position, Mouse.IsHeld());
        return TouchScreen.Find(finger) is { } touch ? (touch.Position, !touch.IsOver) : (position, false);
    }

    private void Press()
    {
        UiInput.ShowsFocus = false;
        var widget = Target?.GetInAncestors<Widget>();
        HasPressedWidget = widget is { IsInteractable: true };
        // The back button stays where it is while panels change.
        var isNoticed = HasPressedWidget && (widget == lastWidget || !widget!.Rect.ScreenArea.Contains(oldPlace));
        if (IsStray(isNoticed))
        {
            HasPressedWidget = false;
            return;
        }
        lastWidget = widget;
        pressPosition = position;
        pressTarget = Target;
        mayDrag = true;
        var press = Happened(UiEventKind.Press);
        // A widget that keys can't reach doesn't get the focus, because keys couldn't leave it either.
        if (widget is not { IsInteractable: true, Navigation.Mode: NavigationMode.None })
            Focus.Set(widget is { IsInteractable: true } ? widget.Object : null, press);
        pressed = Tell(Target, press);
    }

    private void Release()
    {
        var taker = pressed;
        var target = pressTarget.Alive() ?? pressed;
        var isClick = (dragged is null || dragged == taker) && IsUnderPointer(taker ?? target);
        if (dragged.IsAlive())
            TellOnly(dragged, Happened(UiEventKind.DragEnd));
        pressed = null;
        pressTarget = null;
        dragged = null;
        if (taker.IsAlive())
            TellOnly(taker, Happened(UiEventKind.Release));
        if (isClick && target.IsAlive())
            Tell(target, Happened(UiEventKind.Click));
    }

    private void Drag(Vector2 moved)
    {
        if (dragged.IsAlive())
        {
            TellOnly(dragged, Happened(UiEventKind.Drag, moved));
            return;
        }
        if (!mayDrag || Vector2.Distance(position, pressPosition) < DragDistance * Graphics.Window.Height / 720)
            return;
        mayDrag = false;
        dragged = Tell(pressTarget, Happened(UiEventKind.Drag, moved));
        // If the drag moves an object that contains the pressed one, such as a list, releasing the pointer is no click.
        if (dragged is null || dragged == pressed || !pressed.IsAlive())
            return;
        TellOnly(pressed, Happened(UiEventKind.Release));
        pressed = null;
    }

    private bool IsUnderPointer(SceneObject? o)
    {
        for (var above = Target; above is not null; above = above.Parent)
        {
            if (above == o)
                return true;
        }
        return false;
    }

    private void TellHover()
    {
        under.Clear();
        for (var o = Target; o is not null; o = o.Parent)
            under.Add(o);
        foreach (var o in wasUnder)
        {
            if (!under.Contains(o) && o.IsAlive())
                TellOnly(o, Happened(UiEventKind.Exit));
        }
        foreach (var o in under)
        {
            if (!wasUnder.Contains(o))
                TellOnly(o, Happened(UiEventKind.Enter));
        }
        wasUnder.Clear();
        wasUnder.AddRange(under);
    }

    private UiEvent Happened(UiEventKind kind, Vector2 moved = default) =>
        new(kind, this) { Position = position, PressPosition = pressPosition, Moved = moved };
}
