namespace Ironvale.Engine.Input;

/// <summary>
/// The controls of input devices. Devices of known layout have the standard controls, from the sticks to the menu
/// buttons; others have numbered buttons and axes.
/// </summary>
public enum PadControl
{
    None,
    LeftStickLeft, LeftStickRight, LeftStickDown, LeftStickUp,
    RightStickLeft, RightStickRight, RightStickDown, RightStickUp,
    DPadLeft, DPadRight, DPadDown, DPadUp,

    /// <summary>The face buttons: lower, right, left and upper.</summary>
    Action1, Action2, Action3, Action4,
    LeftBumper, RightBumper, LeftTrigger, RightTrigger, LeftStickButton, RightStickButton,

    /// <summary>Held while any of the menu buttons below is held.</summary>
    Command,
    Back, Start, Select, System, Options, Pause, Menu, Share, Home, View, Power,

    Button0, Button1, Button2, Button3, Button4, Button5, Button6, Button7, Button8, Button9,
    Button10, Button11, Button12, Button13, Button14, Button15, Button16, Button17, Button18, Button19,

    Axis0Minus, Axis0Plus, Axis1Minus, Axis1Plus, Axis2Minus, Axis2Plus, Axis3Minus, Axis3Plus, Axis4Minus, Axis4Plus,
    Axis5Minus, Axis5Plus, Axis6Minus, Axis6Plus, Axis7Minus, Axis7Plus, Axis8Minus, Axis8Plus, Axis9Minus, Axis9Plus,
}

public enum PadStick { Left, Right }

public static class PadControls
{
    /// <summary>The control for one direction of a numbered axis.</summary>
    public static PadControl Axis(int number, bool positive) => PadControl.Axis0Minus + number * 2 + (positive ? 1 : 0);
}
