namespace Ironvale.Engine.Input;

/// <summary>
/// An action of the player that several keys and controls can trigger. Its value is the largest of theirs.
/// </summary>
public sealed class ButtonAction : Control
{
    private readonly ActionSet set;
    private readonly List<Binding> bindings = [];
    private Binding[] defaults = [];

    internal ButtonAction(string name, ActionSet set) : base(name) => this.set = set;

    public IReadOnlyList<Binding> Bindings => bindings;

    internal IReadOnlyList<Binding> Defaults => defaults;

    /// <summary>Adds bindings that <see cref="ResetBindings"/> restores.</summary>
    public void AddDefaults(params ReadOnlySpan<Binding> more)
    {
        defaults = [.. defaults, .. more];
        foreach (var binding in more)
            Add(binding);
    }

    /// <summary>Adds a binding, unless the action already has it.</summary>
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
    /// From the next frame on, the next key or control that the player presses becomes a binding of this action; see
    /// <see cref="ActionSet.Listening"/>. Only one action of a set listens at a time.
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
