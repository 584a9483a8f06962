using System.Text;

namespace Ironvale.Engine.Input;

public static partial class InputFeed
{
    static InputFeed() => GameLoop.Resetting += Reset;

    internal static void AttachToLoop()
    {
        GameLoop.Attach(LoopPhase.Receive, Receive);
        if (Device.HasTouchScreen)
            Attach(InputDevices.Touch);
    }

    /// <summary>
    /// When two presses of a control are already waiting, forgets the older one. This happens when the player presses
    /// faster than frames are drawn, and the presses would otherwise take effect much too late.
    /// </summary>
    internal static void MakeRoom(InputKind kind, int code)
    {
        if (Waiting.Count(IsSame) < 4)
            return;
        var forgotten = 0;
        for (var left = Waiting.Count; left > 0; left--)
        {
            var happened = Waiting.Dequeue();
            // The release is forgotten with the press, so that the control ends in its latest state.
            if (!IsSame(happened) || forgotten++ >= 2)
                Waiting.Enqueue(happened);
        }

        bool IsSame(InputEvent happened) => happened.Kind == kind && happened.Code == code;
    }

    private static void Receive()
    {
        Keyboard.BeginFrame();
        Mouse.BeginFrame();
        TouchScreen.BeginFrame();
        InputDevices.TellNewcomers();
        while (Waiting.TryPeek(out var next) && Take(next))
            Waiting.Dequeue();
        ActionSet.UpdateAll();
    }

    /// <summary>
    /// Applies an event. Returns false when it must wait for the next frame, together with all later ones.
    /// </summary>
    private static bool Take(in InputEvent happened)
    {
        switch (happened.Kind)
        {
            case InputKind.Key:
                return Take(Keyboard.Get((Key)happened.Code), happened.Value);
            case InputKind.MouseButton:
                return Take(Mouse.Get((MouseButton)happened.Code), happened.Value);
            case InputKind.Touch:
                return TouchScreen.Take(happened.Code, (TouchPhase)happened.Value, happened.Point);
            case InputKind.Pad:
                return happened.Device!.Take((PadControl)happened.Code, happened.Value);
            case InputKind.Stick:
                return happened.Device!.Take((PadStick)happened.Code, happened.Point);
            case InputKind.Axis:
                return happened.Device!.TakeAxis(happened.Code, happened.Value);
            case InputKind.Text:
                // What is typed after the end of a text belongs to the field that comes next.
                if (Keyboard.EndsText)
                    return false;
                Keyboard.Type(new Rune(happened.Code));
                break;
            case InputKind.MouseMove:
                Mouse.MoveTo(happened.Point);
                break;
            case InputKind.Wheel:
                Mouse.Scroll(happened.Point);
                break;
            case InputKind.Attach:
                InputDevices.Attach(happened.Device!);
                break;
            case InputKind.Detach:
                InputDevices.Detach(happened.Device!);
                break;
        }
        return true;
    }

    private static bool Take(Control control, float value)
    {
        if (!control.CanTake(value))
            return false;
        control.Set(value);
        return true;
    }

    private static void Reset()
    {
        Waiting.Clear();
        Keyboard.Reset();
        Mouse.Reset();
        TouchScreen.Reset();
        InputDevices.Reset();
        ActionSet.Reset();
    }
}

internal enum InputKind { Key, Text, MouseMove, MouseButton, Wheel, Touch, Attach, Detach, Pad, Stick, Axis }

internal readonly record struct InputEvent(
    InputKind Kind, int Code = 0, float Value = 0, Vector2 Point = default, InputDevice? Device = null);
