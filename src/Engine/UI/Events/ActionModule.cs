using Ironvale.Engine.Input;

namespace Ironvale.Engine.UI;

/// <summary>
/// Lets the player use the focused object with keys, gamepads and remote controls. The game sets the actions; without
/// them, the module does nothing.
/// </summary>
public sealed class ActionModule : UiInputModule
{
    public ButtonAction? Submit { get; set; }

    public ButtonAction? Cancel { get; set; }

    public TwoAxisAction? Move { get; set; }

    /// <summary>Whether an object was submitted in this frame. The object may have been destroyed since.</summary>
    public bool HasSubmitted { get; private set; }

    internal override void Update()
    {
        HasSubmitted = false;
        if (Submit is { IsHeld: true } submit)
        {
            var isStray = submit.WasPressed && IsStray(isNoticed: false);
            NoteUse();
            if (isStray)
                submit.Swallow();
        }
        if (Focus.Current is not { ActiveInTree: true } focused)
        {
            // Nothing has the focus, but the device is noted, so that the open menu can see that it must set the focus.
            if (ReadDirection() != Direction.None || Submit is { WasPressed: true } || Cancel is { WasPressed: true })
                NoticeDevice();
            return;
        }
        // While the player types text, keys must not also move the focus or submit the text field.
        var isTyping = focused.Get<InputField>() is { IsEditing: true };
        if (Cancel is { WasPressed: true } cancel)
        {
            NoticeDevice();
            // If an object has handled the cancel, such as by closing a list, the press must not also close the screen.
            if (Tell(focused, new UiEvent(UiEventKind.Cancel, this)) is not null)
                cancel.Swallow();
        }
        else if (!isTyping && ReadDirection() is var direction and not Direction.None)
        {
            NoticeDevice();
            AwaitPause(0);
            Focus.Move(direction, this);
        }
        else if (!isTyping && Submit is { WasPressed: true })
        {
            NoticeDevice();
            HasSubmitted = true;
            Focus.Submit(this);
        }
    }

    private Direction ReadDirection() =>
        Counts(Move?.Left) ? Direction.Left
        : Counts(Move?.Right) ? Direction.Right
        : Counts(Move?.Up) ? Direction.Up
        : Counts(Move?.Down) ? Direction.Down
        : Direction.None;

    private static bool Counts(ButtonAction? action) => action is { Steps: true };

    private void NoticeDevice()
    {
        Device = InputDevices.Active == InputDevice.None ? null : InputDevices.Active;
        UiInput.ShowsFocus = true;
    }
}
