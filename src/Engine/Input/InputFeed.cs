using System.Text;

namespace Ironvale.Engine.Input;

/// <summary>
/// The queue of all input from keyboard, mouse, touch screen and gamepads. The window and the controls on the touch screen add to
/// it, and so do tests and demos. Each frame applies the waiting events up to the point where a control would change a second
/// time. So a press and its release are seen in two frames, however quickly they follow. To be used on the main thread only.
/// </summary>
public static partial class InputFeed
{
    private static readonly Queue<InputEvent> Waiting = new();

    public static void Press(Key key) => Add(new InputEvent(InputKind.Key, (int)key, 1));

    public static void Release(Key key) => Add(new InputEvent(InputKind.Key, (int)key, 0));

    public static void Tap(Key key)
    {
        Press(key);
        Release(key);
    }

    public static void Type(string text)
    {
        foreach (var character in text.EnumerateRunes())
            Type(character);
    }

    public static void Type(Rune character) => Add(new InputEvent(InputKind.Text, character.Value));

    public static void MoveMouse(Vector2 to) => Add(new InputEvent(InputKind.MouseMove, Point: to));

    public static void Press(MouseButton button) => Add(new InputEvent(InputKind.MouseButton, (int)button, 1));

    public static void Release(MouseButton button) => Add(new InputEvent(InputKind.MouseButton, (int)button, 0));

    public static void Click(Vector2 at, MouseButton button = MouseButton.Left)
    {
        MoveMouse(at);
        Press(button);
        Release(button);
    }

    public static void Scroll(Vector2 notches) => Add(new InputEvent(InputKind.Wheel, Point: notches));

    public static void Touch(int fingerId, TouchPhase phase, Vector2 at) =>
        Add(new InputEvent(InputKind.Touch, fingerId, (float)phase, at));

    /// <summary>A short touch with one finger.</summary>
    public static void Tap(Vector2 at, int fingerId = 0)
    {
        Touch(fingerId, TouchPhase.Began, at);
        Touch(fingerId, TouchPhase.Ended, at);
    }

    /// <summary>
    /// Sets <see cref="TouchScreen.Acceleration"/>. Only tests call it, because no supported device measures its acceleration.
    /// </summary>
    public static void Tilt(Vector3 acceleration) => TouchScreen.Acceleration = acceleration;

    public static void Attach(InputDevice device) => Add(new InputEvent(InputKind.Attach, Device: device));

    public static void Detach(InputDevice device) => Add(new InputEvent(InputKind.Detach, Device: device));

    public static void Press(InputDevice device, PadControl control) => Set(device, control, 1);

    public static void Release(InputDevice device, PadControl control) => Set(device, control, 0);

    public static void Tap(InputDevice device, PadControl control)
    {
        Press(device, control);
        Release(device, control);
    }

    /// <summary>
    /// Sets a button or trigger, from 0 to 1. Sticks and numbered axes have their own methods, which apply dead zones.
    /// </summary>
    public static void Set(InputDevice device, PadControl control, float value) =>
        Add(new InputEvent(InputKind.Pad, (int)control, value, Device: device));

    /// <param name="device">A device whose layout is known.</param>
    /// <param name="stick">The stick to move.</param>
    /// <param name="to">The direction within the unit circle, x right and y up.</param>
    public static void Push(InputDevice device, PadStick stick, Vector2 to) =>
        Add(new InputEvent(InputKind.Stick, (int)stick, Point: to, Device: device));

    /// <summary>
    /// Moves an axis of a device whose layout is unknown, from -1 to 1. Only tests call it, because the window reports all pads
    /// as devices of known layout.
    /// </summary>
    public static void PushAxis(InputDevice device, int number, float to) =>
        Add(new InputEvent(InputKind.Axis, number, to, Device: device));

    /// <summary>Ignores all keys, buttons and sticks that are held now, until they are released and pressed again.</summary>
    public static void ClearState()
    {
        Keyboard.Swallow();
        Mouse.Swallow();
        foreach (var device in InputDevices.All)
            device.ClearState();
        ActionSet.SwallowAll();
    }

    private static void Add(in InputEvent happened) => Waiting.Enqueue(happened);
}
