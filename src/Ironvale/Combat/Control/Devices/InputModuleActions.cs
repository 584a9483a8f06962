using Ironvale.Engine.Input;

namespace Ironvale.Combat.Control;

/// <summary>
/// The actions of keys, gamepads and remote controls in menus. Saved bindings refer to the actions by name, so the names must not
/// change.
/// </summary>
public sealed class InputModuleActions : ActionSet
{
    public ButtonAction Submit { get; }
    public ButtonAction Cancel { get; }
    public ButtonAction Left { get; }
    public ButtonAction Right { get; }
    public ButtonAction Up { get; }
    public ButtonAction Down { get; }

    /// <summary>Opens the pause panel in a match.</summary>
    public ButtonAction Menu { get; }

    public TwoAxisAction Move { get; }

    public InputModuleActions()
    {
        Submit = AddButton("Submit", PadControl.Action1, PadControl.Button0, Key.Space, Key.Enter, Key.PadEnter);
        Cancel = AddButton("Cancel", PadControl.Action2, PadControl.Button1, Key.Escape);
        Left = AddButton("Move Left", PadControl.LeftStickLeft, PadControl.DPadLeft, Key.Left, PadControl.Axis0Minus);
        Right = AddButton("Move Right", PadControl.LeftStickRight, PadControl.DPadRight, Key.Right, PadControl.Axis0Plus);
        Up = AddButton("Move Up", PadControl.LeftStickUp, PadControl.DPadUp, Key.Up, PadControl.Axis1Minus);
        Down = AddButton("Move Down", PadControl.LeftStickDown, PadControl.DPadDown, Key.Down, PadControl.Axis1Plus);
        Menu = AddButton(
            "Menu", PadControl.Command, PadControl.Back, PadControl.Start, PadControl.Select, PadControl.System,
            PadControl.Options, PadControl.Pause, PadControl.Menu, PadControl.Share, PadControl.Home, PadControl.View,
            PadControl.Power);
        Move = new TwoAxisAction(Left, Right, Down, Up) { StateThreshold = 0.05f };
    }
}
