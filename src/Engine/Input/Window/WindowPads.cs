/*
 * Polls four places for gamepads each frame and passes on only what has changed. Report attaches a
 * device when a pad appears and detaches it when the pad is gone; in between, the private
 * overloads compare each button, trigger and stick with the value last sent from that place. Those
 * remembered values start at zero and return to zero in Forget, so they describe the device that
 * is attached now.
 */
using Raylib_cs;

namespace Ironvale.Engine.Input;

/// <summary>Reports the gamepads that the window library finds, as devices of known layout.</summary>
internal sealed class WindowPads
{
    private const int Places = 4;

    /// <summary>
    /// The position in this list is also the button's slot in the remembered values. The triggers
    /// aren't here because they are read as axes.
    /// </summary>
    private static readonly (GamepadButton Button, PadControl Control)[] Buttons =
    [
        (GamepadButton.LeftFaceUp, PadControl.DPadUp),
        (GamepadButton.LeftFaceRight, PadControl.DPadRight),
        (GamepadButton.LeftFaceDown, PadControl.DPadDown),
        (GamepadButton.LeftFaceLeft, PadControl.DPadLeft),
        (GamepadButton.RightFaceDown, PadControl.Action1),
        (GamepadButton.RightFaceRight, PadControl.Action2),
        (GamepadButton.RightFaceLeft, PadControl.Action3),
        (GamepadButton.RightFaceUp, PadControl.Action4),
        (GamepadButton.LeftTrigger1, PadControl.LeftBumper),
        (GamepadButton.RightTrigger1, PadControl.RightBumper),
        (GamepadButton.MiddleLeft, PadControl.Back),
        (GamepadButton.Middle, PadControl.Home),
        (GamepadButton.MiddleRight, PadControl.Start),
        (GamepadButton.LeftThumb, PadControl.LeftStickButton),
        (GamepadButton.RightThumb, PadControl.RightStickButton),
    ];

    private readonly InputDevice?[] pads = new InputDevice?[Places];
    /// <summary>
    /// One row per place: slots 0 to 14 for the 15 buttons, then 15 for the left trigger and 16 for
    /// the right one.
    /// </summary>
    private readonly float[,] reported = new float[Places, Buttons.Length + 2];
    private readonly Vector2[,] sticks = new Vector2[Places, 2];

    public void Report()
    {
        for (var place = 0; place < Places; place++)
        {
            var isThere = Raylib.IsGamepadAvailable(place);
            if (isThere && pads[place] is null)
            {
                var found = new InputDevice(NameOf(place));
                pads[place] = found;
                InputFeed.Attach(found);
            }
            else if (!isThere && pads[place] is { } gone)
                Forget(place, gone);
            // Checked after attaching and forgetting, so a new pad reports its state in the same
            // frame and a lost one is no longer read.
            if (pads[place] is { } pad)
                Report(place, pad);
        }
    }

    private void Report(int place, InputDevice pad)
    {
        for (var i = 0; i < Buttons.Length; i++)
            Report(place, pad, i, Buttons[i].Control, Raylib.IsGamepadButtonDown(place, Buttons[i].Button) ? 1 : 0);
        Report(place, pad, Buttons.Length, PadControl.LeftTrigger, Trigger(place, GamepadAxis.LeftTrigger));
        Report(place, pad, Buttons.Length + 1, PadControl.RightTrigger, Trigger(place, GamepadAxis.RightTrigger));
        Report(place, pad, PadStick.Left, GamepadAxis.LeftX, GamepadAxis.LeftY);
        Report(place, pad, PadStick.Right, GamepadAxis.RightX, GamepadAxis.RightY);
    }

    private void Report(int place, InputDevice pad, int slot, PadControl control, float value)
    {
        // A control at rest on a new pad equals the initial 0 and sends nothing.
        if (reported[place, slot] == value)
            return;
        reported[place, slot] = value;
        InputFeed.Set(pad, control, value);
    }

    private void Report(int place, InputDevice pad, PadStick stick, GamepadAxis x, GamepadAxis y)
    {
        // In the library, y grows downwards.
        var push = new Vector2(Raylib.GetGamepadAxisMovement(place, x), -Raylib.GetGamepadAxisMovement(place, y));
        if (sticks[place, (int)stick] == push)
            return;
        sticks[place, (int)stick] = push;
        InputFeed.Push(pad, stick, push);
    }

    /// <summary>
    /// Without clearing the values, a button held while the pad was unplugged would stay at 1, and
    /// the next pad in this place would send a release without a press, or have its first press
    /// ignored.
    /// </summary>
    private void Forget(int place, InputDevice pad)
    {
        InputFeed.Detach(pad);
        pads[place] = null;
        for (var i = 0; i < reported.GetLength(1); i++)
            reported[place, i] = 0;
        sticks[place, 0] = sticks[place, 1] = default;
    }

    /// <summary>Converts the library's value, which is -1 at rest.</summary>
    private static float Trigger(int place, GamepadAxis axis) => (Raylib.GetGamepadAxisMovement(place, axis) + 1) / 2;

    /// <summary>
    /// A missing name and an empty one both fail the pattern and give the general name.
    /// </summary>
    private static string NameOf(int place) => Raylib.GetGamepadName_(place) is { Length: > 0 } name ? name : "Gamepad";
}
