/*
 * Checks how raw mouse, keyboard, touch and pad input becomes the state that a frame sees. The
 * tests queue input with InputFeed, take it in with GameLoop.Step and then read Mouse, Keyboard,
 * TouchScreen or the pad. Press and release flags last for one frame, and a press and its release
 * never share one. Input that doesn't fit into a frame waits for later ones, which is why several
 * tests step on and add up what they see.
 */
using Ironvale.Engine.Input;

namespace Ironvale.Engine.Tests.Input;

public class DeviceTests : World
{
    private readonly InputDevice pad = new("Pad");

    [Fact]
    public void A_tap_within_one_frame_shows_as_a_press_and_then_a_release()
    {
        InputFeed.Click(new Vector2(30, 40));
        InputFeed.MoveMouse(new Vector2(300, 400));
        GameLoop.Step();
        Assert.True(Mouse.WasPressed() && Mouse.IsHeld() && !Mouse.WasReleased());
        // The later move is held back until the release, so whoever reads the position on the
        // press gets the place of the click and not (300, 400).
        Assert.Equal(new Vector2(30, 40), Mouse.Position);
        GameLoop.Step();
        Assert.True(Mouse.WasReleased() && !Mouse.IsHeld() && !Mouse.WasPressed());
        Assert.Equal(new Vector2(300, 400), Mouse.Position);
        GameLoop.Step();
        Assert.False(Mouse.WasReleased());
    }

    [Fact]
    public void Of_presses_faster_than_frames_the_last_two_count_and_end_released()
    {
        for (var i = 0; i < 6; i++)
        {
            // Room is made before each tap, which is what limits the six taps to the last two.
            // Without it a fast key would keep playing out long after the player stopped.
            InputFeed.MakeRoom(InputKind.Key, (int)Key.L);
            InputFeed.Tap(Key.L);
        }
        var presses = 0;
        // Two taps need four frames, so 20 frames would also reveal a third press or a key that
        // stays down.
        for (var i = 0; i < 20; i++)
        {
            GameLoop.Step();
            presses += Keyboard.WasPressed(Key.L) ? 1 : 0;
        }
        Assert.Equal((2, false), (presses, Keyboard.IsHeld(Key.L)));
    }

    [Fact]
    public void Keys_that_are_hit_together_all_count()
    {
        // Room is made for each key by its own number, so the taps of A, S, D and F don't use up
        // the two that L may have.
        foreach (var key in (Key[])[Key.A, Key.S, Key.D, Key.F, Key.L, Key.L])
        {
            InputFeed.MakeRoom(InputKind.Key, (int)key);
            InputFeed.Tap(key);
        }
        var presses = 0;
        for (var i = 0; i < 20; i++)
        {
            GameLoop.Step();
            presses += Keyboard.WasPressed(Key.L) ? 1 : 0;
        }
        Assert.Equal(2, presses);
    }

    [Fact]
    public void The_wheel_turns_only_while_the_player_turns_it()
    {
        InputFeed.Scroll(Vector2.UnitY);
        InputFeed.Scroll(Vector2.UnitY);
        GameLoop.Step();
        // Two turns within a frame add up, and the next frame starts from zero again.
        Assert.Equal(2, Mouse.Wheel.Y);
        GameLoop.Step();
        Assert.Equal(0, Mouse.Wheel.Y);
    }

    [Fact]
    public void All_moves_of_the_mouse_within_a_frame_count()
    {
        InputFeed.MoveMouse(new Vector2(10, 0));
        // This step makes (10, 0) the starting point, so the two moves that follow give (30, 5) -
        // (10, 0) = (20, 5).
        GameLoop.Step();
        InputFeed.MoveMouse(new Vector2(30, 0));
        InputFeed.MoveMouse(new Vector2(30, 5));
        GameLoop.Step();
        Assert.Equal(new Vector2(20, 5), Mouse.Moved);
        GameLoop.Step();
        Assert.Equal(Vector2.Zero, Mouse.Moved);
    }

    [Fact]
    public void A_double_tap_of_a_key_counts_twice_and_its_text_arrives()
    {
        InputFeed.Tap(Key.L);
        // The last character takes two UTF-16 units and must not lose one of them on the way. The
        // text is gathered over all frames, since it need not arrive in a particular one.
        InputFeed.Type("lé😀");
        InputFeed.Tap(Key.L);
        var presses = 0;
        var text = "";
        for (var i = 0; i < 6; i++)
        {
            GameLoop.Step();
            presses += Keyboard.WasPressed(Key.L) ? 1 : 0;
            text += Keyboard.Text;
        }
        Assert.Equal(2, presses);
        Assert.Equal("lé😀", text);
    }

    [Fact]
    public void A_held_control_repeats_in_real_time()
    {
        // Game time stands still, so repeats that were counted in it would never come.
        Clock.TimeScale = 0;
        InputFeed.Press(Key.Down);
        GameLoop.Step();
        // The frame of the press itself is no repeat. The 60 frames after it, one second, bring
        // six.
        Assert.False(Keyboard.Get(Key.Down).WasRepeated);
        var repeats = 0;
        for (var i = 0; i < 60; i++)
        {
            GameLoop.Step();
            repeats += Keyboard.Get(Key.Down).WasRepeated ? 1 : 0;
        }
        Assert.Equal(6, repeats);
    }

    [Fact]
    public void A_finger_goes_through_its_phases_one_frame_each()
    {
        InputFeed.Tap(new Vector2(5, 5), fingerId: 3);
        // The second tap has the same finger id, so it has to wait until the first has ended. The
        // two taps fill four frames, and the fifth adds no phase.
        InputFeed.Tap(new Vector2(9, 9), fingerId: 3);
        var phases = new List<TouchPhase>();
        for (var i = 0; i < 5; i++)
        {
            GameLoop.Step();
            phases.AddRange(TouchScreen.Touches.Select(touch => touch.Phase));
        }
        Assert.Equal([TouchPhase.Began, TouchPhase.Ended, TouchPhase.Began, TouchPhase.Ended], phases);
        // A finger doesn't count as a mouse button.
        Assert.False(Mouse.WasPressed());
    }

    [Fact]
    public void All_moves_of_a_finger_within_a_frame_count_and_end_when_it_is_held_still()
    {
        InputFeed.Touch(1, TouchPhase.Began, Vector2.Zero);
        GameLoop.Step();
        InputFeed.Touch(1, TouchPhase.Moved, new Vector2(10, 0));
        InputFeed.Touch(1, TouchPhase.Moved, new Vector2(30, 0));
        GameLoop.Step();
        // The last value is the movement within the frame, 10 + 20 = 30, and not just that of the
        // last event. A frame without events then turns the finger stationary with no movement.
        Assert.Equal(new Finger(1, TouchPhase.Moved, new Vector2(30, 0), new Vector2(30, 0)), TouchScreen.Touches.Single());
        GameLoop.Step();
        Assert.Equal(new Finger(1, TouchPhase.Stationary, new Vector2(30, 0), default), TouchScreen.Touches.Single());
    }

    /// <summary>
    /// The range from the dead zone to the rim is stretched to 0 to 1: (0.6 - 0.2) / (1 - 0.2) =
    /// 0.5. A push of 1.4 is cut to 1. A dead zone of 1 leaves no range to divide by and must give
    /// 0.
    /// </summary>
    [Theory]
    [InlineData(0.2f, 0.15f, 0)]
    [InlineData(0.2f, 0.6f, 0.5f)]
    [InlineData(0.2f, 1.4f, 1)]
    [InlineData(1f, 1f, 0)]
    public void A_stick_counts_from_its_dead_zone_to_its_rim(float deadZone, float push, float expected)
    {
        pad.LeftStick.LowerDeadZone = deadZone;
        InputFeed.Attach(pad);
        InputFeed.Push(pad, PadStick.Left, new Vector2(0, -push));
        GameLoop.Step();
        Assert.Equal(-expected, pad.LeftStick.Value.Y, 1e-5f);
        Assert.Equal(expected, pad[PadControl.LeftStickDown].Value, 1e-5f);
        Assert.Equal(expected > 0, pad[PadControl.LeftStickDown].HasChanged);
        // A push within the dead zone doesn't make the pad the active device, so a worn stick
        // can't take over.
        Assert.Equal(expected > 0 ? pad : InputDevice.None, InputDevices.Active);
    }

    /// <summary>
    /// The dead zone isn't set here. The expected values fit one of 0.2 for stick and axis alike,
    /// so changing the default changes this test.
    /// </summary>
    [Theory]
    [InlineData(0.1f, 0)]
    [InlineData(0.6f, 0.5f)]
    [InlineData(1, 1)]
    public void Each_stick_and_axis_moves_its_own_controls(float push, float expected)
    {
        InputFeed.Attach(pad);
        InputFeed.Push(pad, PadStick.Right, new Vector2(push, 0));
        InputFeed.PushAxis(pad, 2, -push);
        GameLoop.Step();
        Assert.Equal((0, expected), (pad.LeftStick.Value.X, MathF.Round(pad.RightStick.Value.X, 4)));
        Assert.Equal(
            (expected, 0), (MathF.Round(pad[PadControl.Axis2Minus].Value, 4), pad[PadControl.Axis2Plus].Value));
    }

    [Fact]
    public void A_new_listener_is_told_of_devices_that_are_already_attached()
    {
        var heard = new List<string>();
        InputDevices.Attached += device => heard.Add(device.Name);
        GameLoop.Step();
        // Before a pad is attached, listeners are told of the device None.
        Assert.Equal(["None"], heard);
        InputFeed.Attach(pad);
        GameLoop.Step();
        InputDevices.Attached += device => heard.Add("late " + device.Name);
        InputDevices.Attached += Leave;
        // Listeners are called during a step and not on subscribing, so one that leaves before the
        // next step hears nothing.
        InputDevices.Attached -= Leave;
        GameLoop.StepFor(0.1);
        Assert.Equal(["None", "Pad", "late Pad"], heard);

        void Leave(InputDevice device) => heard.Add("left " + device.Name);
    }

    [Fact]
    public void A_device_that_goes_away_lets_go_of_everything()
    {
        InputDevice? gone = null;
        InputDevices.Detached += device => gone = device;
        InputFeed.Attach(pad);
        InputFeed.Press(pad, PadControl.Start);
        GameLoop.Step();
        // Start also holds Command, so both have to be let go when the pad disappears.
        Assert.True(pad[PadControl.Command].IsHeld && pad[PadControl.Start].IsHeld);
        Assert.Equal(pad, InputDevices.Active);
        Assert.NotEqual(0, pad.LastInput);
        // No release is fed. The detaching itself must lift the controls, or they would stay held
        // for good.
        InputFeed.Detach(pad);
        GameLoop.Step();
        Assert.Equal(pad, gone);
        Assert.False(pad.IsAttached || pad.Controls.Any(static control => control.IsHeld));
        Assert.Equal(InputDevice.None, InputDevices.Active);
    }

    [Fact]
    public void A_press_that_was_cleared_counts_again_only_after_its_release()
    {
        InputFeed.Attach(pad);
        InputFeed.Press(Key.Enter);
        InputFeed.Press(MouseButton.Left);
        InputFeed.Press(pad, PadControl.Action1);
        InputFeed.Type("a");
        GameLoop.Step();
        // Clearing works at once, without a step, and covers keys, mouse, pad and text.
        InputFeed.ClearState();
        Assert.Equal((false, false, ""), (Keyboard.WasPressed(Key.Enter), Keyboard.IsHeld(Key.Enter), Keyboard.Text));
        Assert.False(Mouse.IsHeld() || pad[PadControl.Action1].IsHeld);
        InputFeed.Release(Key.Enter);
        GameLoop.Step();
        // The cleared press is forgotten, so its release isn't reported either; it only makes the
        // key ready for a new press.
        Assert.False(Keyboard.WasReleased(Key.Enter));
        InputFeed.Press(Key.Enter);
        GameLoop.Step();
        Assert.True(Keyboard.WasPressed(Key.Enter));
    }
}
