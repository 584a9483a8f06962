/*
 * Tests how input devices are shared among players and how their buttons are bound. The
 * constructor sets up the services and attaches two pads, and the list named told collects the
 * messages about lost joysticks. The tests then assign, press or unplug devices and look at the
 * player's actions, at the active input method or at the bindings.
 */
using Ironvale.Combat.Control;
using Ironvale.Engine.Input;
using Ironvale.Engine.UI;
using Ironvale.Profile;

namespace Ironvale.Tests.Combat.Control;

public class DeviceTests : GameTest
{
    private readonly InputDevice pad = new("Pad");
    private readonly InputDevice other = new("Other");
    private readonly MyInputManager manager;
    private readonly List<object?> told = [];

    public DeviceTests()
    {
        // The event manager is added before the listener is registered with it.
        var services = new SceneObject("services");
        services.Add<TimeEventManager>();
        services.Add<PlayerDataManager>();
        manager = services.Add<MyInputManager>();
        TimeEventManager.addListener("EVT.PLAYER_JOYSTICK_LOST", told.Add);
        InputFeed.Attach(pad);
        InputFeed.Attach(other);
        GameLoop.Step();
    }

    [Fact]
    public void Each_device_belongs_to_one_player()
    {
        manager.AssingDeviceToPlayer(1, pad);
        manager.AssingDeviceToPlayer(2, pad);
        // The second assignment is refused because player 1 holds the pad. Once player 1 moves to
        // the other device, the pad is free and player 2 can have it.
        Assert.Null(manager.GetInputPlayer(2).PlayerActions);
        Assert.Equal([other], manager.GetUnusedDevices(pRemoveTouchDevice: true));
        manager.AssingDeviceToPlayer(1, other);
        manager.AssingDeviceToPlayer(2, pad);
        Assert.Equal(
            (other, pad), (manager.GetInputPlayer(1).PlayerActions!.Device, manager.GetInputPlayer(2).PlayerActions!.Device));
    }

    [Fact]
    public void A_player_whose_pad_is_unplugged_gets_another_one_and_a_message()
    {
        var lost = new List<(int, InputDevice)>();
        MyInputManager.OnDeviceDetached += (player, device) => lost.Add((player, device));
        manager.AssingDeviceToPlayer(1, pad);
        InputFeed.Detach(pad);
        GameLoop.Step();
        Assert.Equal(new PlayerJoystickLost("Pad", 1), Assert.Single(told));
        Assert.Equal(other, manager.GetInputPlayer(1).PlayerActions!.Device);
        // The pad comes back, but player 1 keeps the replacement. When the pad is unplugged again
        // it belongs to nobody, so the event reports player -1 and no second message is sent.
        InputFeed.Attach(pad);
        GameLoop.Step();
        InputFeed.Detach(pad);
        GameLoop.Step();
        Assert.Equal([(1, pad), (-1, pad)], lost);
        Assert.Single(told);
    }

    [Fact]
    public void A_player_with_a_touch_screen_drives_by_touch_except_while_a_pad_is_in_use()
    {
        StartOptions.Read(["-touch"]);
        InputFeed.Attach(InputDevices.Touch);
        var vehicle = new SceneObject("vehicle");
        var input = vehicle.Add<MyInput>();
        vehicle.Add<PlayMove>().enableMoviment = true;
        input.configLocalPlayer(true, 0);
        GameLoop.StepFor(0.1);
        Assert.Equal((ActiveInputMethod.Touch, true), (input.activeInputMethod, TouchControl.AreEnabled));
        InputFeed.Press(pad, PadControl.Action1);
        GameLoop.StepFor(0.1);
        Assert.Equal((ActiveInputMethod.Joystick, false), (input.activeInputMethod, TouchControl.AreEnabled));
        // Both pads go, so no pad is left to drive with and the vehicle falls back to touch.
        InputFeed.Detach(pad);
        InputFeed.Detach(other);
        GameLoop.StepFor(0.1);
        Assert.Equal((ActiveInputMethod.Touch, true), (input.activeInputMethod, TouchControl.AreEnabled));
    }

    [Fact]
    public void Bindings_are_the_players_own_or_else_those_of_the_devices_kind()
    {
        // A device that isn't known gets its own default, Button0, instead of the three controls
        // of a known pad.
        var unknown = new InputDevice("Stick", isKnown: false);
        using (var first = PlayerActions.CreateWithDefaultBindings(pad, pSetDefautlKeyboardMap: false))
        {
            Assert.Equal([PadControl.Action1, PadControl.RightTrigger, PadControl.LeftTrigger], first.Fire.Bindings);
            first.Fire.ClearBindings();
            first.Fire.Add(PadControl.LeftBumper);
            // Saves the changed binding under the device's name, along with 0.3 as the dead zone.
            // The next actions made for this pad load the binding, and the stick takes the dead
            // zone.
            PlayerDataManager.Instance!.SavePlayActtions("Pad", first, 0.3f);
        }
        using var saved = PlayerActions.CreateWithDefaultBindings(pad, pSetDefautlKeyboardMap: true);
        using var simple = PlayerActions.CreateWithDefaultBindings(unknown, pSetDefautlKeyboardMap: false);
        // Without a device the actions listen to every kind, so Fire gets the defaults of known
        // pads, of unknown ones and of the keyboard together.
        using var any = PlayerActions.CreateWithDefaultBindings(null, pSetDefautlKeyboardMap: true);
        // The pad's bindings don't change those of the keyboard.
        Assert.Equal([PadControl.LeftBumper, Key.Space], saved.Fire.Bindings);
        Assert.Equal(0.3f, pad.RightStick.LowerDeadZone);
        Assert.Equal([PadControl.Button0], simple.Fire.Bindings);
        Assert.Equal(
            [PadControl.Action1, PadControl.RightTrigger, PadControl.LeftTrigger, PadControl.Button0, Key.Space],
            any.Fire.Bindings);
    }
}
