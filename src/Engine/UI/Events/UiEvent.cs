using Ironvale.Engine.Input;

namespace Ironvale.Engine.UI;

public enum UiEventKind
{
    /// <summary>The pointer has moved onto an object or one of its descendants, possibly while pressed.</summary>
    Enter,
    Exit,

    /// <summary>The pointer was pressed on the object.</summary>
    Press,

    /// <summary>
    /// The pointer was released, wherever it is now, or has begun to drag another object. Only the object that has taken the
    /// press receives this event.
    /// </summary>
    Release,

    /// <summary>The pointer was released on the object on which it was pressed.</summary>
    Click,

    /// <summary>The pointer was moved while pressed. The object that takes the first drag event gets all others.</summary>
    Drag,
    DragEnd,

    /// <summary>The mouse wheel was turned while the pointer was over the object.</summary>
    Wheel,

    /// <summary>The object has been given the focus.</summary>
    Select,
    Deselect,

    /// <summary>The player has pressed a direction while the object has the focus.</summary>
    Move,
    Submit,
    Cancel,
}

public enum Direction { None, Left, Right, Up, Down }

/// <summary>
/// An action of the player on an interface object. The listeners on the object receive it. Presses, clicks, drags, turns of the
/// wheel and cancelling then go on to its ancestors, until a listener takes them.
/// </summary>
public sealed class UiEvent(UiEventKind kind, UiInputModule? module = null)
{
    public UiEventKind Kind { get; } = kind;

    /// <summary>The module that sent the event; null if code sent it.</summary>
    public UiInputModule? Module { get; } = module;

    /// <summary>
    /// The gamepad, remote control or touch screen that was used last; null if there was none, and for the mouse and code.
    /// </summary>
    public InputDevice? Device => Module?.Device;

    /// <summary>The object that receives the event first.</summary>
    public SceneObject? Target { get; internal set; }

    /// <summary>The pointer's position, in pixels from the bottom left corner of the screen.</summary>
    public Vector2 Position { get; init; }

    /// <summary>The position at which the pointer was pressed.</summary>
    public Vector2 PressPosition { get; init; }

    /// <summary>The distance in pixels since the last drag event, or the notches of the mouse wheel.</summary>
    public Vector2 Moved { get; init; }

    public Direction Direction { get; init; }

    public bool IsTaken { get; private set; }

    /// <summary>
    /// Stops the event from reaching the object's ancestors. Other listeners on the same object still receive it.
    /// </summary>
    public void Take() => IsTaken = true;
}
