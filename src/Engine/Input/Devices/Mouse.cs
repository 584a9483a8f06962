namespace Ironvale.Engine.Input;

public enum MouseButton { Left, Right, Middle }

/// <summary>The mouse. Positions are pixels from the bottom left corner of the window.</summary>
public static class Mouse
{
    private static readonly Control[] Buttons = MakeButtons();

    public static Vector2 Position { get; private set; }

    /// <summary>Whether a position of the mouse has been reported since the program started.</summary>
    public static bool IsInUse { get; private set; }

    /// <summary>The distance moved in this frame, in pixels.</summary>
    public static Vector2 Moved { get; private set; }

    /// <summary>The notches by which the wheel was turned in this frame: Y away from the user, X sideways.</summary>
    public static Vector2 Wheel { get; private set; }

    public static Control Get(MouseButton button) => Buttons[(int)button];

    public static bool IsHeld(MouseButton button = MouseButton.Left) => Get(button).IsHeld;

    public static bool WasPressed(MouseButton button = MouseButton.Left) => Get(button).WasPressed;

    public static bool WasReleased(MouseButton button = MouseButton.Left) => Get(button).WasReleased;

    internal static void BeginFrame() => Moved = Wheel = default;

    internal static void MoveTo(Vector2 position)
    {
        IsInUse = true;
        Moved += position - Position;
        Position = position;
    }

    internal static void Scroll(Vector2 notches) => Wheel += notches;

    internal static void Swallow()
    {
        Wheel = default;
        foreach (var button in Buttons)
            button.Swallow();
    }

    internal static void Reset()
    {
        Position = default;
        Moved = default;
        Wheel = default;
        IsInUse = false;
        MakeButtons().CopyTo(Buttons, 0);
    }

    private static Control[] MakeButtons() => [.. Enum.GetNames<MouseButton>().Select(name => new Control(name))];
}
