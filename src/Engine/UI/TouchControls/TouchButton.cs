/*
 * Turns the finger hold that the base class tracks into one press and one release of a pad
 * control, shrinking the object in between.
 */
using Ironvale.Engine.Input;

namespace Ironvale.Engine.UI;

/// <summary>A button on the touch screen.</summary>
public sealed class TouchButton : TouchControl
{
    private bool isHeld;

    public PadControl Control { get; set; } = PadControl.Action1;

    private protected override void Hold(Vector2 fromMiddle)
    {
        // The base class calls this on each update while the finger stays down, so only the first
        // call may press.
        if (isHeld)
            return;
        isHeld = true;
        Object.LocalScale = new Vector3(0.92f);
        InputFeed.Press(InputDevices.Touch, Control);
    }

    private protected override void LetGo()
    {
        isHeld = false;
        Object.LocalScale = Vector3.One;
        InputFeed.Release(InputDevices.Touch, Control);
    }
}
