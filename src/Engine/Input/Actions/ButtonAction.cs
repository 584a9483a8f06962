namespace Ironvale.Engine.Input;

/// <summary>Something the player can do by any of several keys and controls; as strong as the one pushed most.</summary>
public sealed class ButtonAction : Control
{
    private readonly ActionSet set;
    private readonly List<Binding> bindings = [];
    private Binding[] defaults = [];

    internal ButtonAction(string name, ActionSet set) : base(name) => this.set = set;

    public IReadOnlyList<Binding> Bindings => bindings;

    internal IReadOnlyList<Binding> Defaults => defaults;

    /// <summary>Adds bindings to which <see cref="ResetBindings"/> returns.</summary>
    public void AddDefaults(params ReadOnlySpan<Binding> more)
    {
        defaults = [.. defaults, .. more];
        foreach (var binding in more)
            Add(binding);
    }

    /// <summary>Does nothing when it is bound already.</summary>
    public void Add(Binding binding)
    {
        if (!bindings.Contains(binding))
            bindings.Add(binding);
    }

    public void Remove(Binding binding) => bindings.Remove(binding);

    public void ClearBindings() => bindings.Clear();

    public void ResetBindings()
    {
        bindings.Clear();
        bindings.AddRange(defaults);
    }

    /// <summary>
    /// Waits for the player to press what is to move this action, from the next frame on;
    /// <see cref="ActionSet.Listening"/> says what may become of it. Ends any other listening of the set.
    /// </summary>
    public void ListenForBinding() => set.Listen(this);

    internal void Update(InputDevice device)
    {
        var value = 0f;
        foreach (var binding in bindings)
            value = Math.Max(value, binding.Read(device));
        Set(value);
    }
}
