using Ironvale.Engine.Input;

namespace Ironvale.Engine.UI;

/// <summary>
/// Lets keys, pads and remotes use the focused object, through actions that somebody else binds.
/// Without actions it does nothing.
/// </summary>
public sealed class ActionModule : UiInputModule
{
    public ButtonAction? Submit { get; set; }

    public ButtonAction? Cancel { get; set; }

    public TwoAxisAction? Move { get; set; }

    /// <summary>Whether this frame's press has reached an object, which may be gone by now.</summary>
    public bool HasSubmitted { get; private set; }

    internal override void Update()
    {
        HasSubmitted = false;
        if (Focus.Current is not { ActiveInTree: true } focused)
        {
            // Whoever keeps the screen's focus can tell by this that something must have it.
            if (ReadDirection() != Direction.None || Submit is { WasPressed: true })
                NoticeDevice();
            return;
        }
        // While text is typed, keys that move and submit are letters.
        var isTyping = focused.Get<InputField>() is { IsEditing: true };
        if (Cancel is { WasPressed: true } cancel)
        {
            NoticeDevice();
            // What closed a list here must not close the screen below it too.
            if (Tell(focused, new UiEvent(UiEventKind.Cancel, this)) is not null)
                cancel.Swallow();
        }
        else if (!isTyping && ReadDirection() is var direction and not Direction.None)
        {
            NoticeDevice();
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
