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
        listensSince = Clock.Frame;
    }

    /// <summary>Returns whether a binding was made. The press that selected it must not trigger an action as well.</summary>
    private bool HearBinding() =>
        listener is { } action && Clock.Frame > listensSince && FindPressed() is { } binding && TryBind(action, binding);

    private bool TryBind(ButtonAction action, Binding binding)
    {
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
        while (Listening.MaxBindings > 0 && action.Bindings.Count >= Listening.MaxBindings)
            action.Remove(action.Bindings[0]);
        action.Add(binding);
        Listening.Added?.Invoke(action, binding);
        return true;
    }

    private Binding? FindPressed()
    {
        if (Keyboard.FindPressed() is var key and not Key.None)
            return key;
        if (!ActiveDevice.IsKnown && !Listening.IncludeUnknownDevices)
            return null;
        return ActiveDevice.FindPressed() is var control and not PadControl.None ? control : null;
    }
}
