using System.Text;

namespace Ironvale.Engine.Input;

/// <summary>The state of the keys, and the text typed in this frame.</summary>
public static class Keyboard
{
    private static readonly Control?[] Keys = MakeKeys();
    private static readonly StringBuilder Typed = new();

    /// <summary>
    /// The characters typed in this frame, usually none. Keys that type no character, such as Backspace, aren't included.
    /// </summary>
    public static string Text { get; private set; } = "";

    /// <summary>Whether a key was pressed in this frame after which the player types into another field, or into none.</summary>
    internal static bool EndsText => WasPressed(Key.Enter) || WasPressed(Key.PadEnter) || WasPressed(Key.Tab);

    public static Control Get(Key key) => Keys[(int)key] ?? throw new ArgumentException($"There is no key {key}.");

    public static bool IsHeld(Key key) => Get(key).IsHeld;

    public static bool WasPressed(Key key) => Get(key).WasPressed;

    public static bool WasReleased(Key key) => Get(key).WasReleased;

    /// <summary>
    /// True in the frame in which the key is pressed, and repeatedly while it is held. For moving cursors and selections.
    /// </summary>
    public static bool WasPressedOrRepeated(Key key) => Get(key) is { Steps: true };

    /// <summary>The key that was pressed in this frame, or <see cref="Key.None"/>.</summary>
    internal static Key FindPressed()
    {
        for (var i = 1; i < Keys.Length; i++)
        {
            if (Keys[i] is { WasPressed: true })
                return (Key)i;
        }
        return Key.None;
    }

    internal static void BeginFrame()
    {
        if (Text.Length > 0)
            Text = "";
    }

    internal static void Type(Rune character)
    {
        Typed.Append(Text).Append(character);
        Text = Typed.ToString();
        Typed.Clear();
    }

    internal static void Swallow()
    {
        Text = "";
        foreach (var key in Keys)
            key?.Swallow();
    }

    internal static void Reset()
    {
        Text = "";
        MakeKeys().CopyTo(Keys, 0);
    }

    private static Control?[] MakeKeys()
    {
        var keys = new Control?[(int)Key.Menu + 1];
        foreach (var key in Enum.GetValues<Key>())
            keys[(int)key] = new Control(key.ToString());
        return keys;
    }
}
