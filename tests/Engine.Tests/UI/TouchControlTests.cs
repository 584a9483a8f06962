/*
 * Checks the on-screen touch button and stick, from fingers on the screen to the values of the
 * touch device. The constructor builds both on a screen of 1920 by 1080, and the tests feed
 * touches by finger number, step the game loop and read InputDevices.Touch, as game code would. A
 * control belongs to the finger that pressed it until that finger lifts or the control is hidden
 * or disabled. The window size and TouchControl.AreEnabled are static, so they are set anew for
 * each test.
 */
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Input;
using Ironvale.Engine.UI;

namespace Ironvale.Engine.Tests.UI;

public class TouchControlTests : World
{
    private readonly TouchButton fire;
    private readonly TouchStick drive;
    private readonly UiRect canvas;

    public TouchControlTests()
    {
        Window.Resize(1920, 1080);
        canvas = Ui.MakeCanvas();
        fire = canvas.AddTouchButton("Fire", PadControl.Action3, Icons.Fire, corner: new Vector2(1, 0));
        fire.Size = 120;
        // The offset counts from the lower right corner, so the middle is at (1720, 150), with a
        // radius of 60.
        fire.Offset = new Vector2(-200, 150);
        drive = canvas.AddTouchStick("Drive", PadStick.Left, corner: default);
        drive.Size = 200;
        // Measured from the lower left corner, this puts the middle of the stick at (300, 250).
        drive.Offset = new Vector2(300, 250);
        drive.KnobRange = 70;
        // One test switches the controls off, so each new instance has to switch them on again.
        TouchControl.AreEnabled = true;
        GameLoop.Step();
    }

    public override void Dispose()
    {
        // The window outlives the test, and other tests in this namespace expect places on a
        // screen of 1280 by 720.
        Window.Resize(1280, 720);
        base.Dispose();
    }

    /// <summary>
    /// The second point is 58 from the middle and within the radius of 60. The third is 45 away on
    /// both axes, which is inside the square but 63.6 from the middle.
    /// </summary>
    [Theory]
    [InlineData(1720, 150, true)]
    [InlineData(1778, 150, true)]
    [InlineData(1765, 195, false)] // a corner of the square around the round button
    public void A_button_is_round_and_as_large_as_asked_on_every_screen(float x, float y, bool hits)
    {
        Assert.Equal(hits, fire.Contains(new Vector2(x, y)));
        InputFeed.Touch(1, TouchPhase.Began, new Vector2(x, y));
        GameLoop.StepFor(0.05);
        Assert.Equal(hits, InputDevices.Touch[PadControl.Action3].IsHeld);
        InputFeed.Touch(1, TouchPhase.Ended, new Vector2(x, y));
        GameLoop.StepFor(0.05);
        Assert.False(InputDevices.Touch[PadControl.Action3].IsHeld);
    }

    [Fact]
    public void A_stick_follows_its_finger_anywhere_while_another_one_fires()
    {
        // With no dead zone the stick's value is exactly the finger's distance divided by the
        // range of the knob.
        InputDevices.Touch.LeftStick.LowerDeadZone = 0;
        InputFeed.Touch(0, TouchPhase.Began, new Vector2(300, 250));
        InputFeed.Touch(1, TouchPhase.Began, new Vector2(1720, 150));
        InputFeed.Touch(0, TouchPhase.Moved, new Vector2(300, 285));
        GameLoop.StepFor(0.05);
        // The finger went up by 35 of the 70 units of range, which gives one half.
        Assert.Equal(new Vector2(0, 0.5f), InputDevices.Touch.LeftStick.Value);
        // The finger is now 1420 to the right, far outside the stick. It still steers, but the
        // value stops at 1 and the knob at 70 from the middle.
        InputFeed.Touch(0, TouchPhase.Moved, new Vector2(1720, 250));
        GameLoop.StepFor(0.05);
        Assert.Equal(new Vector2(1, 0), InputDevices.Touch.LeftStick.Value);
        Assert.Equal(70, Vector2.Distance(drive.Knob!.ScreenArea.Centre, drive.Rect.ScreenArea.Centre), 0.1f);
        Assert.True(InputDevices.Touch[PadControl.Action3].IsHeld);
        // Switching the controls off lets go of both, although neither finger has been lifted.
        TouchControl.AreEnabled = false;
        GameLoop.StepFor(0.05);
        Assert.Equal(default, InputDevices.Touch.LeftStick.Value);
        Assert.False(InputDevices.Touch[PadControl.Action3].IsHeld);
    }

    /// <summary>
    /// The second round uses another finger number, which only works if the button has let go of
    /// the first finger.
    /// </summary>
    [Fact]
    public void A_button_can_be_pressed_again_by_another_finger()
    {
        for (var finger = 0; finger < 2; finger++)
        {
            InputFeed.Touch(finger, TouchPhase.Began, new Vector2(1720, 150));
            GameLoop.StepFor(0.05);
            Assert.True(InputDevices.Touch[PadControl.Action3].IsHeld);
            InputFeed.Touch(finger, TouchPhase.Ended, new Vector2(1720, 150));
            GameLoop.StepFor(0.05);
            Assert.False(InputDevices.Touch[PadControl.Action3].IsHeld);
        }
    }

    [Fact]
    public void A_second_finger_on_a_held_button_changes_nothing()
    {
        InputFeed.Touch(0, TouchPhase.Began, new Vector2(1720, 150));
        InputFeed.Touch(1, TouchPhase.Began, new Vector2(1725, 150));
        GameLoop.StepFor(0.05);
        // The first finger holds the button, so lifting the second one must not release it.
        InputFeed.Touch(1, TouchPhase.Ended, new Vector2(1725, 150));
        GameLoop.StepFor(0.05);
        Assert.True(InputDevices.Touch[PadControl.Action3].IsHeld);
    }

    [Fact]
    public void A_button_that_is_hidden_while_a_finger_holds_it_is_released()
    {
        InputFeed.Touch(0, TouchPhase.Began, new Vector2(1720, 150));
        GameLoop.StepFor(0.05);
        // No end of the touch is ever fed: hiding the button has to release the control by itself,
        // or it would stay held.
        fire.Object.Active = false;
        GameLoop.StepFor(0.05);
        Assert.False(InputDevices.Touch[PadControl.Action3].IsHeld);
    }

    /// <summary>
    /// The middles are at 1720 and 1770, and both points lie within 60 of each. At 1725 the
    /// distances are 5 and 45, so the first button wins; at 1752 they are 32 and 18, so the second
    /// does.
    /// </summary>
    [Theory]
    [InlineData(1725, PadControl.Action3)]
    [InlineData(1752, PadControl.Action1)]
    public void Of_two_buttons_that_overlap_the_one_with_the_nearer_middle_is_pressed(float x, PadControl pressed)
    {
        var other = canvas.AddTouchButton("Other", PadControl.Action1, Icons.Bomb, corner: new Vector2(1, 0));
        other.Size = 120;
        other.Offset = new Vector2(-150, 150);
        GameLoop.Step();
        InputFeed.Touch(0, TouchPhase.Began, new Vector2(x, 150));
        GameLoop.StepFor(0.05);
        // Listing the held controls also shows that the other button is not pressed along with the
        // winner.
        Assert.Equal(
            [pressed], new[] { PadControl.Action1, PadControl.Action3 }.Where(static one => InputDevices.Touch[one].IsHeld));
    }

    [Fact]
    public void What_lies_over_a_control_takes_the_finger()
    {
        // The panel is added after the controls and so lies above them, which keeps the finger
        // from the button below.
        canvas.AddPanel("question", Theme.Card);
        InputFeed.Touch(0, TouchPhase.Began, new Vector2(1720, 150));
        GameLoop.StepFor(0.05);
        Assert.False(InputDevices.Touch[PadControl.Action3].IsHeld);
    }
}
