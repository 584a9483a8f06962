/*
 * Checks how an action set turns keys and pad controls into actions, and how its bindings are
 * listened for, moved, saved and reset. Each test feeds input through InputFeed, which reaches the
 * actions only when GameLoop.Step runs, and then reads the actions of the nested Driving set.
 * Listening is set up through driving.Listening, whose callbacks report what became of a binding.
 */
using Ironvale.Engine.Input;

namespace Ironvale.Engine.Tests.Input;

public class ActionSetTests : World
{
    private readonly InputDevice pad = new("Pad");
    private readonly Driving driving;

    public ActionSetTests()
    {
        driving = new Driving();
        InputFeed.Attach(pad);
        // The pad is attached by this step, so the tests start with a device that is already
        // there.
        GameLoop.Step();
    }

    [Fact]
    public void An_action_follows_any_of_its_bindings()
    {
        InputFeed.Press(Key.Space);
        GameLoop.Step();
        Assert.True(driving.Fire.WasPressed);
        InputFeed.Press(pad, PadControl.Action1);
        InputFeed.Release(Key.Space);
        GameLoop.Step();
        // The pad button goes down in the frame in which the key comes up. One binding is held
        // throughout, so the action sees neither a second press nor a release.
        Assert.True(driving.Fire is { IsHeld: true, WasPressed: false, WasReleased: false });
        InputFeed.Release(pad, PadControl.Action1);
        GameLoop.Step();
        Assert.True(driving.Fire.WasReleased);
    }

    [Fact]
    public void A_direction_is_as_strong_as_the_stick_is_pushed()
    {
        // Without a dead zone the small pushes below arrive unchanged and can be compared with the
        // action's own threshold.
        pad.LeftStick.LowerDeadZone = 0;
        InputFeed.Push(pad, PadStick.Left, new Vector2(-0.3f, 0.04f));
        GameLoop.Step();
        Assert.Equal(new Vector2(-0.3f, 0.04f), driving.Move.Value);
        Assert.True(driving.Move.IsHeld);
        InputFeed.Push(pad, PadStick.Left, new Vector2(0.04f, -0.3f));
        GameLoop.Step();
        Assert.True(driving.Move.IsHeld);
        InputFeed.Push(pad, PadStick.Left, new Vector2(0.04f, 0.04f));
        GameLoop.Step();
        // The length of (0.04, 0.04) is about 0.057 and above the threshold of 0.05, yet nothing
        // is held: each axis is compared by itself.
        Assert.False(driving.Move.IsHeld);
    }

    [Fact]
    public void A_set_with_a_device_hears_no_other_one()
    {
        var other = new InputDevice("Other");
        // The other device is never attached; being the set's Device is enough for it to be heard.
        driving.Device = other;
        InputFeed.Press(pad, PadControl.Action1);
        GameLoop.Step();
        Assert.False(driving.Fire.IsHeld);
        InputFeed.Press(other, PadControl.Action1);
        GameLoop.Step();
        Assert.True(driving.Fire.IsHeld);
    }

    [Fact]
    public void A_new_binding_moves_from_the_action_that_had_it()
    {
        var added = new List<Binding>();
        // Fire starts with two bindings, so a limit of one means that a new binding replaces both.
        // MoveDuplicates lets it take LeftBumper from Mine.
        driving.Listening.MaxBindings = 1;
        driving.Listening.MoveDuplicates = true;
        driving.Listening.Added = (_, binding) => added.Add(binding);
        driving.Fire.ListenForBinding();
        GameLoop.Step();
        InputFeed.Tap(pad, PadControl.Start);
        GameLoop.StepFor(0.1);
        Assert.Equal([PadControl.Start], added);
        added.Clear();
        // This button must be down before listening starts, so that the next steps can show that
        // only a new press is taken.
        InputFeed.Press(pad, PadControl.Action2);
        GameLoop.Step();
        driving.Fire.ListenForBinding();
        GameLoop.Step();
        Assert.True(driving.IsListening); // a button that was already held isn't taken
        InputFeed.Release(pad, PadControl.Action2);
        GameLoop.Step();
        InputFeed.Press(pad, PadControl.LeftBumper);
        GameLoop.Step();
        Assert.Equal([PadControl.LeftBumper], added);
        Assert.Equal([PadControl.LeftBumper], driving.Fire.Bindings);
        Assert.Empty(driving.Mine.Bindings);
        GameLoop.Step();
        Assert.False(driving.Fire.IsHeld); // the press that chose the button doesn't fire
        // The button is still down from being chosen. The release in this tap ends that press, and
        // only then can the next one fire.
        InputFeed.Tap(pad, PadControl.LeftBumper);
        GameLoop.StepFor(0.1);
        InputFeed.Press(pad, PadControl.LeftBumper);
        GameLoop.Step();
        Assert.True(driving.Fire.WasPressed);
        driving.Dispose();
        // The release comes first so that the following press is a new one, which a living set
        // would report.
        InputFeed.Release(pad, PadControl.LeftBumper);
        GameLoop.Step();
        InputFeed.Press(pad, PadControl.LeftBumper);
        GameLoop.Step();
        Assert.False(driving.Fire.IsHeld || driving.Fire.WasPressed);
    }

    [Fact]
    public void A_found_binding_can_be_refused_and_a_taken_one_is_rejected()
    {
        var rejected = new List<Binding>();
        // Returning false refuses a binding, and listening goes on with the next input. LeftBumper
        // passes this check but belongs to Mine, and without MoveDuplicates it ends up in
        // Rejected.
        driving.Listening.Found = (_, binding) => binding != Key.Escape;
        driving.Listening.Rejected = (_, binding) => rejected.Add(binding);
        driving.Fire.ListenForBinding();
        GameLoop.Step();
        InputFeed.Tap(Key.Escape);
        InputFeed.Tap(pad, PadControl.LeftBumper);
        GameLoop.StepFor(0.1);
        Assert.Equal([PadControl.LeftBumper], rejected);
        Assert.True(driving.IsListening);
        Assert.Equal([PadControl.Action1, Key.Space], driving.Fire.Bindings);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void An_unknown_device_is_heard_only_if_the_set_wants_it(bool isWanted)
    {
        driving.Device = new InputDevice("Wheel", isKnown: false);
        driving.Listening.IncludeUnknownDevices = isWanted;
        driving.Fire.ListenForBinding();
        GameLoop.Step();
        InputFeed.Press(driving.Device, PadControl.Button3);
        GameLoop.Step();
        Assert.Equal(isWanted, driving.Fire.Bindings.Contains(PadControl.Button3));
    }

    [Fact]
    public void A_key_that_an_action_already_has_takes_no_other_key_from_it()
    {
        // Fire is already full with two bindings. If Space were added as a new one, Action1 would
        // have to make way.
        driving.Listening.MaxBindings = 2;
        driving.Fire.ListenForBinding();
        GameLoop.Step();
        InputFeed.Press(Key.Space);
        GameLoop.Step();
        Assert.Equal([PadControl.Action1, Key.Space], driving.Fire.Bindings);
    }

    [Fact]
    public void Saved_bindings_come_back_and_can_be_reset()
    {
        driving.Fire.ClearBindings();
        driving.Fire.Add(PadControls.Axis(2, positive: false));
        // An action without bindings must be saved as such, or Mine would come back with its
        // default LeftBumper.
        driving.Mine.ClearBindings();
        var text = driving.Save();
        var other = new Driving();
        // An unknown action and unreadable binding names are skipped one by one, so the axis that
        // follows them in the same line still loads.
        other.Load("Unknown=Key.A\n" + text.Replace("Fire=", "Fire=Nonsense,Key.7,"));
        Assert.Equal([PadControl.Axis2Minus], other.Fire.Bindings);
        Assert.Empty(other.Mine.Bindings);
        Assert.Equal(driving.Save(), other.Save());
        other.ResetBindings();
        Assert.Equal([PadControl.Action1, Key.Space], other.Fire.Bindings);

        other.Fire.ClearBindings();
        other.Mine.Add(Key.Space);
        // Mine holds Space now, so Fire doesn't get it back. Once Mine is empty, Fire regains
        // Space but not Action1, since only keys are restored.
        other.RestoreKeys();
        Assert.Empty(other.Fire.Bindings);
        other.Mine.ClearBindings();
        other.RestoreKeys();
        Assert.Equal([Key.Space], other.Fire.Bindings);
    }

    /// <summary>
    /// The tests rely on these defaults: Fire has one pad control and one key, and Mine owns the
    /// LeftBumper that other tests try to take.
    /// </summary>
    private sealed class Driving : ActionSet
    {
        public Driving()
        {
            Fire = AddButton("Fire", PadControl.Action1, Key.Space);
            Mine = AddButton("Mine", PadControl.LeftBumper);
            // The four buttons are passed in the order left, right, down, up; swapping two of them
            // would turn an axis round.
            Move = new TwoAxisAction(
                AddButton("Move Left", PadControl.LeftStickLeft),
                AddButton("Move Right", PadControl.LeftStickRight),
                AddButton("Move Down", PadControl.LeftStickDown),
                AddButton("Move Up", PadControl.LeftStickUp)) { StateThreshold = 0.05f };
        }

        public ButtonAction Fire { get; }
        public ButtonAction Mine { get; }
        public TwoAxisAction Move { get; }
    }
}
