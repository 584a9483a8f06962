using System.Text;
using Raylib_cs;

namespace Ironvale.Engine.Input;

/// <summary>Reports to <see cref="InputFeed"/> what happened in the window. Only for a process that has one.</summary>
public static class WindowInput
{
    // A double click.
    private const int MostLostClicks = 2;

    private static readonly List<Key> HeldKeys = [];
    private static readonly bool[] HeldButtons = new bool[3];
    private static readonly int[] SeenClicks = new int[3];
    private static readonly ClickCounter Clicks = new();
    private static readonly WindowPads Pads = new();
    private static Vector2 pointer;
    private static Vector2 finger;

    /// <summary>Called by the window once per frame, after the library has polled the system.</summary>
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
        // The queue also holds keys that were released before this poll, which the library otherwise forgets.
        while (Raylib.GetKeyPressed() is var code and not 0)
        {
            var key = (Key)code;
            if (!Enum.IsDefined(key))
                continue;
            if (HeldKeys.Contains(key))
                InputFeed.Release(key);
            else
                HeldKeys.Add(key);
            InputFeed.MakeRoom(InputKind.Key, code);
            InputFeed.Press(key);
        }
        for (var i = HeldKeys.Count - 1; i >= 0; i--)
        {
            if (Raylib.IsKeyDown((KeyboardKey)HeldKeys[i]))
                continue;
            InputFeed.Release(HeldKeys[i]);
            HeldKeys.RemoveAt(i);
        }
        while (Raylib.GetCharPressed() is var character and not 0)
        {
            if (Rune.IsValid(character))
                InputFeed.Type(new Rune(character));
        }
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

    /// <summary>The system moves the mouse with the finger, and the library knows nothing else of touches.</summary>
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
    /// True once for each of the last clicks in this window that the library didn't show. The count is that of the frame
    /// before, so a press that the library is only about to show is not taken for a lost one.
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
