using System.Text;
using Raylib_cs;

namespace Ironvale.Engine.Input;

/// <summary>Reports the window's input to <see cref="InputFeed"/>. Only for processes with a window.</summary>
public static class WindowInput
{
    // If the window library has missed several clicks, at most this many are reported: enough for a double click.
    private const int MostLostClicks = 2;

    // The most keys, and the most characters, that the window library keeps for a frame.
    private const int RoomForKeys = 16;

    private static readonly List<Key> HeldKeys = [];
    private static readonly List<Key> PressedKeys = [];
    private static readonly Queue<Rune> Typed = new();
    private static readonly TypedKeys Listener = new();

    // What the listener has heard, and the library hasn't reported yet.
    private static readonly List<(Key Key, Rune Character)> Heard = [];

    // Whether the library has lost keys. Then the listener's count until nothing more is typed.
    private static bool hasLostKeys;

    private static readonly bool[] HeldButtons = new bool[3];
    private static readonly int[] SeenClicks = new int[3];
    private static readonly ClickCounter Clicks = new();
    private static readonly WindowPads Pads = new();
    private static Vector2 pointer;
    private static Vector2 finger;

    /// <summary>Called by the window once per frame, after the window library has read the system's events.</summary>
    public static void Report()
    {
        ReportKeys();
        ReportPointer();
        for (var button = MouseButton.Left; button <= MouseButton.Middle; button++)
            ReportButton(button);
        Clicks.Refresh();
        ReportWheel();
        Pads.Report();
    }

    private static void ReportKeys()
    {
        // These queues also contain keys that were pressed and released since the last frame, which IsKeyDown doesn't show.
        while (Raylib.GetKeyPressed() is var code and not 0)
        {
            if (Enum.IsDefined((Key)code))
                PressedKeys.Add((Key)code);
        }
        while (Raylib.GetCharPressed() is var character and not 0)
        {
            if (Rune.IsValid(character))
                Typed.Enqueue(new Rune(character));
        }
        if (IsTypedTooFast())
            ReportHeard();
        for (var i = 0; i < PressedKeys.Count; i++)
        {
            // The library doesn't tell which characters were typed before Enter or Tab. Each later key has typed one of them.
            if (PressedKeys[i] is Key.Enter or Key.PadEnter or Key.Tab)
                ReportText(butLast: PressedKeys.Skip(i).Count(static key => key < Key.Escape));
            ReportPress(PressedKeys[i]);
        }
        PressedKeys.Clear();
        for (var i = HeldKeys.Count - 1; i >= 0; i--)
        {
            if (Raylib.IsKeyDown((KeyboardKey)HeldKeys[i]))
                continue;
            InputFeed.Release(HeldKeys[i]);
            HeldKeys.RemoveAt(i);
        }
        ReportText(butLast: 0);
    }

    /// <summary>Compares what the library and the listener have noticed. Returns whether the library has lost keys.</summary>
    private static bool IsTypedTooFast()
    {
        var before = Heard.Count;
        Listener.Take(Heard, Raylib.IsWindowFocused());
        var isQuiet = PressedKeys.Count + Typed.Count == 0 && Heard.Count == before;
        hasLostKeys = !isQuiet && (hasLostKeys
            || (Math.Max(PressedKeys.Count, Typed.Count) >= RoomForKeys && Heard.Count >= Typed.Count));
        if (hasLostKeys)
            return true;
        for (var i = 0; i < Typed.Count; i++)
            Forget(static one => one.Key == Key.None);
        foreach (var key in PressedKeys)
            Forget(one => one.Key == key);
        // With an input method, the two notice different characters.
        if (isQuiet)
            Heard.Clear();
        return false;

        static void Forget(Predicate<(Key Key, Rune Character)> isReported)
        {
            if (Heard.FindIndex(isReported) is >= 0 and var index)
                Heard.RemoveAt(index);
        }
    }

    /// <summary>Reports what the listener has heard instead of what the library has kept of it.</summary>
    private static void ReportHeard()
    {
        foreach (var key in PressedKeys)
        {
            if (!TypedKeys.Knows(key))
                ReportPress(key);
        }
        PressedKeys.Clear();
        Typed.Clear();
        foreach (var (key, character) in Heard)
        {
            if (key == Key.None)
                InputFeed.Type(character);
            else
                ReportPress(key);
        }
        Heard.Clear();
    }

    private static void ReportPress(Key key)
    {
        if (HeldKeys.Contains(key))
            InputFeed.Release(key);
        else
            HeldKeys.Add(key);
        InputFeed.MakeRoom(InputKind.Key, (int)key);
        InputFeed.Press(key);
    }

    private static void ReportText(int butLast)
    {
        while (Typed.Count > butLast)
            InputFeed.Type(Typed.Dequeue());
    }

    private static void ReportPointer()
    {
        var position = Raylib.GetMousePosition();
        position.Y = Raylib.GetScreenHeight() - position.Y;
        if (position == pointer)
            return;
        pointer = position;
        if (!Device.HasTouchScreen)
            InputFeed.MoveMouse(position);
    }

    private static void ReportButton(MouseButton button)
    {
        var wasHeld = HeldButtons[(int)button];
        var isHeld = (bool)Raylib.IsMouseButtonDown((Raylib_cs.MouseButton)button);
        HeldButtons[(int)button] = isHeld;
        var wasTapped = !wasHeld && !isHeld && HasLostClick(button);
        if (!wasHeld && isHeld)
            SeenClicks[(int)button]++;
        if (Device.HasTouchScreen)
        {
            if (button == MouseButton.Left)
                ReportFinger(wasHeld, isHeld, wasTapped);
            return;
        }
        if (!wasHeld && (isHeld || wasTapped))
        {
            InputFeed.MakeRoom(InputKind.MouseButton, (int)button);
            InputFeed.Press(button);
        }
        if (!isHeld && (wasHeld || wasTapped))
            InputFeed.Release(button);
    }

    /// <summary>
    /// The system moves the mouse with the finger, and the library reports no touches, so the touch is derived from the
    /// mouse.
    /// </summary>
    private static void ReportFinger(bool wasHeld, bool isHeld, bool wasTapped)
    {
        if (!wasHeld && (isHeld || wasTapped))
            InputFeed.Touch(0, TouchPhase.Began, pointer);
        else if (isHeld && finger != pointer)
            InputFeed.Touch(0, TouchPhase.Moved, pointer);
        if (!isHeld && (wasHeld || wasTapped))
            InputFeed.Touch(0, TouchPhase.Ended, pointer);
        finger = pointer;
    }

    /// <summary>
    /// Whether there was a click in this window that the library missed. Each call returns true for one click. Clicks since the
    /// previous frame don't count yet, because the library may still report them itself.
    /// </summary>
    private static bool HasLostClick(MouseButton button)
    {
        ref var seen = ref SeenClicks[(int)button];
        var counted = Clicks.Count(button);
        if (counted <= seen)
            return false;
        if (Raylib.IsWindowFocused() && Raylib.IsCursorOnScreen())
        {
            seen = Math.Max(seen, counted - MostLostClicks) + 1;
            return true;
        }
        seen = counted;
        return false;
    }

    private static void ReportWheel()
    {
        var notches = Raylib.GetMouseWheelMoveV();
        if (notches != Vector2.Zero)
            InputFeed.Scroll(notches);
    }
}
