/*
 * Tests the options for pads and touch controls: what a player sets must take effect, survive
 * leaving the panel and, where a test restarts the game, still be there afterwards. Pads are
 * attached through the input feed, and OpenGamepadOptions and Choose lead through the steps for
 * assigning a control. The results are read from newly made bindings for pads and from the
 * player's data for touch controls. Time must pass between many steps, because the panels and
 * boxes don't listen at once.
 */
using Ironvale.Combat.Control;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Input;
using Ironvale.Engine.UI;
using Ironvale.Profile;
using Ironvale.UI.Options;

namespace Ironvale.Tests.UI;

public class ControlOptionTests : ScreenTest
{
    private static PlayerDataManager Player => PlayerDataManager.Instance!;

    private UIConfigJoystickPanel Options => Windows.m_ConfigJoytickPanel!.Object.Require<UIConfigJoystickPanel>();

    [Fact]
    public void A_pad_keeps_the_controls_that_its_player_chose()
    {
        OpenGamepadOptions();
        Choose(Options.ConfigFire, PadControl.Action3);
        // Each call assigns one action, and the order doesn't matter here since no button is used
        // twice.
        Choose(Options.ConfigMine, PadControl.Action1);
        Choose(Options.ConfigCenter, PadControl.Start); // refused, since this button opens the menu
        Options.m_sl_Sensibility.Value = 0.8f;
        // The pad's button for going back must be pressed twice, because the player may want to try it out or assign it.
        Tap(PadControl.Action2);
        Assert.Equal("GamepadOptions", CurrentPanel);
        Tap(PadControl.Action2);
        Assert.Equal("Options", CurrentPanel);

        // Checked first with the same pad, then after a restart with a new device of the same
        // name, which must get the stored controls.
        CheckControls(Pad);
        Tap(PadControl.Action2);
        Assert.Equal("Main", CurrentPanel);
        Restart();
        CheckControls(new InputDevice("Pad"));
    }

    [Fact]
    public void A_pad_can_be_tried_out_also_after_a_reset_of_its_controls()
    {
        OpenGamepadOptions();
        // By default this button centres the turret, so finding it at Fire later would mean that
        // the reset was lost.
        Choose(Options.ConfigFire, PadControl.RightStickButton);
        Options.OnClickReset();
        GameLoop.StepFor(0.2);
        Tap(PadControl.Action2);
        Assert.Equal("GamepadOptions", CurrentPanel);
        Tap(PadControl.Action2);
        // The second tap left the pad's options; this one leaves the general options, where one is
        // enough.
        Tap(PadControl.Action2);
        Assert.Equal("Main", CurrentPanel);
        using var actions = PlayerActions.CreateWithDefaultBindings(new InputDevice("Pad"), pSetDefautlKeyboardMap: false);
        Assert.DoesNotContain(PadControl.RightStickButton, actions.Fire.Bindings);
    }

    [Fact]
    public void A_stick_lights_up_its_direction_but_none_between_two()
    {
        OpenGamepadOptions();
        // An alpha of 0.4 marks the direction in which the stick is pushed, and 1 means idle. A
        // push halfway between up and right marks neither.
        Assert.Equal((1, 1), Push(new Vector2(0.7f)));
        Assert.Equal((0.4f, 1), Push(Vector2.UnitY));
        Assert.Equal((1, 1), Push(Vector2.Zero));

        (float, float) Push(Vector2 to)
        {
            InputFeed.Push(Pad, PadStick.Left, to);
            GameLoop.StepFor(0.1);
            return (Options.m_bb_up.TargetGraphic!.Color.A, Options.m_bb_Right.TargetGraphic!.Color.A);
        }
    }

    [Fact]
    public void The_keyboard_still_drives_after_a_look_at_the_controls_of_a_pad()
    {
        var players = MyInputManager.Instance!;
        players.AssingDeviceToPlayer(1, Pad);
        OpenGamepadOptions();
        Tap(Key.Escape);
        // The key is never released, so the check after the pad is assigned again still sees it
        // held.
        InputFeed.Press(Key.Up);
        GameLoop.Step();
        Assert.True(players.GetInputPlayer(1).PlayerActions!.Up.IsHeld);
        // The keyboard also drives when the pad is assigned again, as after a restart.
        players.RemoveDeviceFromPlayer(1);
        players.AssingDeviceToPlayer(1, Pad);
        GameLoop.Step();
        Assert.True(players.GetInputPlayer(1).PlayerActions!.Up.IsHeld);
    }

    [Fact]
    public void Without_a_pad_the_player_can_leave_its_options()
    {
        Windows.ChangeTo(Windows.m_ConfigJoyPanel, saveHistory: true);
        Windows.ChangeTo(Windows.m_ConfigJoytickPanel, saveHistory: true);
        GameLoop.StepFor(0.3);
        // With no pad attached, a box covers the panel; its button leads back to the general
        // options.
        Click("First");
        GameLoop.StepFor(0.3);
        Assert.Equal("Options", CurrentPanel);
        Tap(Key.Escape);
        Assert.Equal("Main", CurrentPanel);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true, "-touch")]
    [InlineData(false, "-touch", "-tv")]
    public void Only_devices_with_a_touch_screen_offer_to_arrange_its_controls(bool isOffered, params string[] options)
    {
        // Without options there is no touch screen, and -tv outweighs -touch.
        StartOptions.Read(options);
        Windows.ChangeTo(Windows.m_ConfigJoyPanel, saveHistory: true);
        GameLoop.StepFor(0.3);
        // The search includes inactive objects, because the entry is expected to be switched off
        // in two of the cases.
        var way = Windows.m_ConfigJoyPanel!.Object.GetAllInTree<DisableByDevices>(includeInactive: true).Single();
        Assert.Equal(isOffered, way.Object.ActiveInTree);
    }

    [Fact]
    public void A_pad_of_unknown_layout_is_set_up_once()
    {
        var pad = new InputDevice("Homemade", isKnown: false);
        InputFeed.Attach(pad);
        GameLoop.StepFor(0.5);
        Assert.Equal("UnknownGamepad", CurrentPanel);
        Click("Yes");
        GameLoop.StepFor(0.6);
        Assert.Equal("GamepadOptions", CurrentPanel);
        // The panel takes up the pad whose button is pressed, and then shows its name.
        InputFeed.Tap(pad, PadControl.Button3);
        GameLoop.StepFor(0.5);
        Assert.Equal("Homemade", Options.m_JoystickName.Text);
        // One step leads to Main, since this time the panel wasn't opened from the general
        // options.
        Tap(Key.Escape);
        Assert.Equal("Main", CurrentPanel);
        // The same pad comes back and the question isn't asked again.
        InputFeed.Detach(pad);
        InputFeed.Attach(pad);
        GameLoop.StepFor(0.5);
        Assert.Equal("Main", CurrentPanel);
        // A new pad that arrives during a block message has to wait: the question appears only
        // after the message is closed.
        Windows.ShowBlockMessage("Wait");
        InputFeed.Attach(new InputDevice("Another one", isKnown: false));
        GameLoop.StepFor(0.5);
        Assert.Equal("Main", CurrentPanel);
        Windows.CloseBlockMessage();
        GameLoop.StepFor(0.5);
        Assert.Equal("UnknownGamepad", CurrentPanel);
    }

    /// <summary>On a pad of unknown layout, no button opens the menu before the player has chosen one.</summary>
    [Fact]
    public void A_pad_of_unknown_layout_keeps_the_button_that_pauses()
    {
        var pad = new InputDevice("Homemade", isKnown: false);
        InputFeed.Attach(pad);
        GameLoop.StepFor(0.5);
        Click("Yes");
        GameLoop.StepFor(0.6);
        InputFeed.Tap(pad, PadControl.Button3);
        GameLoop.StepFor(0.5);
        // Button 0 presses buttons in menus, so it can't become the pause button.
        foreach (var control in (PadControl[])[PadControl.Button9, PadControl.Button0])
        {
            // Both buttons are tried in turn. The second is refused and must not remove the first.
            Options.OnClickMenu();
            GameLoop.StepFor(0.2);
            InputFeed.Tap(pad, control);
            GameLoop.StepFor(0.3);
        }
        Tap(Key.Escape);
        // Attaching the pad again makes the menu's bindings from what was kept, not from what the
        // panel still holds.
        InputFeed.Detach(pad);
        InputFeed.Attach(pad);
        GameLoop.StepFor(0.3);
        Assert.Equal([PadControl.Button9], InputModuleActionAdapter.Instance!.actions!.Menu.Bindings);
    }

    [Fact]
    public void Every_touch_control_has_its_own_place_and_all_grow_together()
    {
        Windows.ChangeTo(Windows.m_ConfigTouchPanel, saveHistory: true);
        GameLoop.StepFor(0.1);
        var touch = Windows.m_ConfigTouchPanel!.Object.Require<UIConfigTouchPanel>();
        UiRect[] controls = [touch.m_LeftStick, touch.m_RightStick, touch.m_ButtonA, touch.m_ButtonB, touch.m_ButtonY];
        var sizes = controls.Select(static control => control.Size).ToArray();
        var places = new List<Vector3>();
        // Each control moves by a different amount, such as (3, 2) for the first and (10, 7) for
        // the second, so that two controls with swapped places would be noticed.
        foreach (var (i, control) in controls.Index())
            places.Add(control.Position += new Vector3(7 * i + 3, 5 * i + 2, 0));
        touch.m_Slider.Value = 1.25f;
        // The slider is a factor on the size that each control had at the start.
        Assert.Equal(sizes.Select(static size => size * 1.25f), controls.Select(static control => control.Size));
        // Leaving the panel saves the places, and opening it again reads them back. The larger
        // size must not have shifted them.
        Windows.GoBackWindow();
        Windows.ChangeTo(Windows.m_ConfigTouchPanel, saveHistory: true);
        GameLoop.StepFor(0.1);
        foreach (var (place, control) in places.Zip(controls))
            Assert.InRange(Vector3.Distance(place, control.Position), 0, 0.1f);
    }

    [Fact]
    public void A_touch_control_stays_where_it_was_dragged()
    {
        Windows.ChangeTo(Windows.m_ConfigTouchPanel, saveHistory: true);
        GameLoop.StepFor(0.1);
        var touch = Windows.m_ConfigTouchPanel!.Object.Require<UIConfigTouchPanel>();
        var before = touch.m_ButtonA.ScreenArea.Centre;
        touch.m_Slider.Value = 1.5f;
        InputFeed.MoveMouse(before);
        InputFeed.Press(MouseButton.Left);
        GameLoop.Step();
        for (var i = 1; i <= 10; i++)
        {
            // Ten small steps add up to 96 to the left and 48 up, as a real drag would.
            InputFeed.MoveMouse(before + new Vector2(-9.6f, 4.8f) * i);
            GameLoop.Step();
        }
        InputFeed.Release(MouseButton.Left);
        GameLoop.Step();
        Windows.GoBackWindow();
        // A distance of 96 is one unit in the player's data, so the button goes from -0.625 to
        // -1.625. The size is 1.5 times 0.575, which makes 0.8625.
        Assert.Equal(-1.625f, Player.ButtonAX, 1);
        Assert.Equal(0.8f, Player.ButtonAY, 1);
        Assert.Equal(0.8625f, Player.LeftThumbstickSize, 4);
        Windows.ChangeTo(Windows.m_ConfigTouchPanel, saveHistory: true);
        Assert.Equal(before.X - 96, touch.m_ButtonA.ScreenArea.Centre.X, 15f);
        // The reset moves the button back on the screen at once, but the player's data keeps the
        // old values until the panel is left.
        touch.OnClickReset();
        Assert.Equal(before.X, touch.m_ButtonA.ScreenArea.Centre.X, 0.5f);
        // The player hasn't left the panel yet, which would save the change.
        Restart();
        Assert.Equal(-1.625f, Player.ButtonAX, 1);
        Assert.Equal(0.8625f, Player.LeftThumbstickSize, 4);
    }

    [Fact]
    public void Touch_controls_keep_their_places_when_the_size_of_the_window_changes()
    {
        Windows.ChangeTo(Windows.m_ConfigTouchPanel, saveHistory: true);
        GameLoop.StepFor(0.1);
        var touch = Windows.m_ConfigTouchPanel!.Object.Require<UIConfigTouchPanel>();
        // Moves one control by -1 and 0.5 in the units of the player's data; the others stay put,
        // to show that resizing alone changes nothing.
        touch.m_ButtonB.Position += new Vector3(-96, 48, 0);
        Window.Resize(1920, 1080);
        GameLoop.StepFor(0.1);
        Window.Resize(1600, 900);
        Windows.GoBackWindow();
        // The window is back at its first size, so any error from converting the places twice
        // would show in these values.
        Assert.Equal((-0.625f, 0.5f), (Player.ButtonAX, Player.LeftthumbstickX));
        Assert.Equal((-1.3f, 1.15f), (MathF.Round(Player.ButtonBX, 3), MathF.Round(Player.ButtonBY, 3)));
    }

    /// <summary>
    /// Makes the bindings for a pad anew, which must then hold the player's choices. Start was
    /// refused, so the turret's control keeps both of its buttons. The slider's 0.8 becomes a dead
    /// zone of 0.2, which is 1 - 0.8.
    /// </summary>
    private static void CheckControls(InputDevice pad)
    {
        using var actions = PlayerActions.CreateWithDefaultBindings(pad, pSetDefautlKeyboardMap: false);
        Assert.Equal([PadControl.Action3], actions.Fire.Bindings);
        Assert.Equal([PadControl.Action1], actions.SecondaryWeapon.Bindings);
        Assert.Equal([PadControl.Action4, PadControl.RightStickButton], actions.CenterTurret.Bindings);
        Assert.Equal(0.2f, pad.LeftStick.LowerDeadZone, 3);
    }

    /// <summary>
    /// Leaves the panel open with the pad taken up. The button is pressed twice: the first press
    /// comes too early and must not count, the second is held for a moment and makes the panel show
    /// the pad's name.
    /// </summary>
    private void OpenGamepadOptions()
    {
        InputFeed.Attach(Pad);
        Windows.ChangeTo(Windows.m_ConfigJoyPanel, saveHistory: true);
        Windows.ChangeTo(Windows.m_ConfigJoytickPanel, saveHistory: true);
        GameLoop.StepFor(0.2);
        Tap(PadControl.Action4); // The panel doesn't listen for pads yet.
        Assert.Equal("", Options.m_JoystickName.Text);
        GameLoop.StepFor(0.5);
        InputFeed.Press(Pad, PadControl.Action4);
        GameLoop.StepFor(0.1);
        InputFeed.Release(Pad, PadControl.Action4);
        GameLoop.StepFor(0.5);
        Assert.Equal("Pad", Options.m_JoystickName.Text);
    }

    /// <summary>
    /// Starts an assignment as its button would, waits for the box that asks for a control, and
    /// answers it. The box also closes when the control is refused, so this works for both
    /// outcomes.
    /// </summary>
    private void Choose(Action choose, PadControl control)
    {
        choose();
        GameLoop.StepFor(0.2);
        Assert.True(Windows.AnyModalActive());
        Tap(control);
        Assert.False(Windows.AnyModalActive());
        GameLoop.StepFor(0.2);
    }
}
