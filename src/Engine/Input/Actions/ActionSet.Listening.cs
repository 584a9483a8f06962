/*
 * Binds the next key or control that the player presses to a waiting action. Listen stores that
 * action, and Update calls HearBinding, which looks for a press and passes it to TryBind. After a
 * successful bind, Update clears the state of all actions in the set.
 */
namespace Ironvale.Engine.Input;

public abstract partial class ActionSet
{
    private ButtonAction? listener;
    private long listensSince;

    public ListenOptions Listening { get; } = new();

    public bool IsListening => listener is not null;

    public void StopListening() => listener = null;

    internal void Listen(ButtonAction action)
    {
        listener = action;
        // Only later frames count, or the press that started listening could be bound itself.
        listensSince = Clock.Frame;
    }

    /// <summary>
    /// Gives the key or control that the player has just pressed to the action that waits for one. Returns whether that happened;
    /// the same press must then not trigger an action.
    /// </summary>
    private bool HearBinding() =>
        listener is { } action && Clock.Frame > listensSince && FindPressed() is { } binding && TryBind(action, binding);

    private bool TryBind(ButtonAction action, Binding binding)
    {
        // Found may veto the binding, and may also stop listening or switch to another action, so
        // the listener is checked again.
        if (Listening.Found?.Invoke(action, binding) == false || listener != action)
            return false;
        var other = actions.Find(a => a != action && a.Bindings.Contains(binding));
        if (other is not null && !Listening.MoveDuplicates)
        {
            Listening.Rejected?.Invoke(action, binding);
            return false;
        }
        StopListening();
        other?.Remove(binding);
        action.Remove(binding);
        // Frees a place for the new binding: with a maximum of 2 and two present, one goes. Zero
        // means no limit.
        while (Listening.MaxBindings > 0 && action.Bindings.Count >= Listening.MaxBindings)
            action.Remove(action.Bindings[0]);
        action.Add(binding);
        Listening.Added?.Invoke(action, binding);
        return true;
    }

    private Binding? FindPressed()
    {
        // The keyboard comes first, and its keys count even when the device is unknown.
        if (Keyboard.FindPressed() is var key and not Key.None)
            return key;
        if (!ActiveDevice.IsKnown && !Listening.IncludeUnknownDevices)
            return null;
        return ActiveDevice.FindPressed() is var control and not PadControl.None ? control : null;
    }
}
