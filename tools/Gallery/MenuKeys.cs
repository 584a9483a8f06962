/*
 * Connects keys and gamepad controls to the submit, cancel and move actions of the user interface.
 * Bind drops the new object at once, since its constructor has already stored the actions in
 * UiInput.Actions; another call replaces them.
 */
using Ironvale.Engine.Input;
using Ironvale.Engine.UI;

namespace Ironvale.Gallery;

/// <summary>Lets keys and gamepads use the menus that this tool shows.</summary>
internal sealed class MenuKeys : ActionSet
{
    private MenuKeys()
    {
        UiInput.Actions.Submit = AddButton("Submit", Key.Enter, Key.Space, PadControl.Action1);
        UiInput.Actions.Cancel = AddButton("Cancel", Key.Escape, PadControl.Action2);
        // The order of the arguments matters: left, right, down, up.
        UiInput.Actions.Move = new TwoAxisAction(
            AddButton("Left", Key.Left, PadControl.DPadLeft, PadControl.LeftStickLeft),
            AddButton("Right", Key.Right, PadControl.DPadRight, PadControl.LeftStickRight),
            AddButton("Down", Key.Down, PadControl.DPadDown, PadControl.LeftStickDown),
            AddButton("Up", Key.Up, PadControl.DPadUp, PadControl.LeftStickUp));
    }

    public static void Bind() => _ = new MenuKeys();
}
