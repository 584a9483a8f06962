using Ironvale.Engine.Input;

namespace Ironvale.Engine.UI;

public enum UiEventKind
{
    /// <summary>The pointer came onto an object or something below it; also with a press held.</summary>
    Enter,
    Exit,

    /// <summary>The pointer went down on it.</summary>
    Press,

    /// <summary>The pointer that went down on it was lifted, wherever it is now, or became a drag of something else.</summary>
    Release,

    /// <summary>Lifted where it went down.</summary>
    Click,

    /// <summary>Moved far enough while down. Whoever takes the first one gets all that follow.</summary>
    Drag,
    DragEnd,

    /// <summary>The mouse's wheel was turned over it.</summary>
    Wheel,

    /// <summary>It got the focus, and is the focused object already.</summary>
    Select,
    Deselect,

    /// <summary>The focused object is asked to go on in a direction.</summary>
    Move,
    Submit,
    Cancel,
}

public enum Direction { None, Left, Right, Up, Down }

/// <summary>
/// Something the player did to an interface object. Listeners on the object hear it, then those above, until one takes it.
/// </summary>
public sealed class UiEvent(UiEventKind kind, UiInputModule? module = null)
{
    public UiEventKind Kind { get; } = kind;

    /// <summary>Where it came from; null when code sent it.</summary>
    public UiInputModule? Module { get; } = module;

    /// <summary>The pad or remote it came from; null for mouse, finger, keyboard and code.</summary>
    public InputDevice? Device => Module?.Device;

    /// <summary>The object it is told to at first.</summary>
    public SceneObject? Target { get; internal set; }

    /// <summary>The pointer, in pixels from the left bottom corner of the screen.</summary>
    public Vector2 Position { get; init; }

    /// <summary>Where the pointer went down.</summary>
    public Vector2 PressPosition { get; init; }

    /// <summary>Pixels since the last drag, or notches of the wheel.</summary>
    public Vector2 Moved { get; init; }

    public Direction Direction { get; init; }

    public bool IsTaken { get; private set; }

    /// <summary>Keeps it from the objects above. Other listeners on the same object still hear it.</summary>
    public void Take() => IsTaken = true;
}
