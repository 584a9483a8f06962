namespace Ironvale.Engine.Input;

/// <summary>A key, or a control of the action set's device, that triggers an action.</summary>
public readonly record struct Binding(Key Key, PadControl Control)
{
    private const string KeyPrefix = "Key.";

    public static implicit operator Binding(Key key) => new(key, PadControl.None);

    public static implicit operator Binding(PadControl control) => new(Key.None, control);

    /// <summary>Reads a binding; null if the text names neither a key nor a control.</summary>
    public static Binding? Parse(string text)
    {
        if (text.StartsWith(KeyPrefix, StringComparison.Ordinal))
            return Enum.TryParse<Key>(text.AsSpan(KeyPrefix.Length), out var key) && Enum.IsDefined(key) && key != Key.None
                ? key
                : null;
        return Enum.TryParse<PadControl>(text, out var control) && Enum.IsDefined(control) && control != PadControl.None
            ? control
            : null;
    }

    /// <summary>The text that <see cref="Parse"/> reads.</summary>
    public override string ToString() => Key != Key.None ? KeyPrefix + Key : Control.ToString();

    internal float Read(InputDevice device) => Key != Key.None ? Keyboard.Get(Key).Value : device[Control].Value;
}
