/*
 * Builds a player's match actions in layers: default pad controls first, then optional keys, then
 * the bindings saved under the device's name. MyInputManager calls the factory when it assigns a
 * device, and calls the loader again through ReloadBindings after bindings were changed, so the
 * loader must also work on actions already in use. The three Bind methods only fill the actions
 * that the private constructor created.
 */
using Ironvale.Engine.Input;
using Ironvale.Profile;

namespace Ironvale.Combat.Control;

/// <summary>The default bindings of the actions.</summary>
public sealed partial class PlayerActions
{
    /// <summary>
    /// Creates the actions for a device, or for all devices if it is null. Those for one device have the player's own bindings,
    /// if there are any. Dispose them after use.
    /// </summary>
    public static PlayerActions CreateWithDefaultBindings(InputDevice? device, bool pSetDefautlKeyboardMap)
    {
        var actions = new PlayerActions();
        // InputDevice.None counts as any device here, yet unlike null it still goes through
        // LoadBindings below. Testing this flag first also keeps the IsKnown checks from
        // dereferencing null.
        var isAny = device is null || device == InputDevice.None;
        // A specific device gets exactly one of the two layouts, while any device gets both: Fire
        // then has Action1 and both triggers as well as Button0.
        if (isAny || device!.IsKnown)
            actions.BindStandardPad();
        if (isAny || !device!.IsKnown)
            actions.BindUnknownDevice();
        // MyInputManager passes true for player 1 or a null device, so a second player with a
        // gamepad doesn't react to the same keys.
        if (pSetDefautlKeyboardMap)
            actions.BindKeyboard();
        // MyInputManager.FindPlayer compares this value to find a device's owner.
        actions.Device = device;
        if (device is not null)
            actions.LoadBindings(device);
        return actions;
    }

    /// <summary>Loads the player's own bindings for a device. The keyboard's default keys stay.</summary>
    public void LoadBindings(InputDevice device)
    {
        // Passed by reference, so the right stick's present value is kept if loading doesn't
        // change it. Both sticks receive the result, which replaces a differing value of the left
        // one.
        var deadZone = device.RightStick.LowerDeadZone;
        PlayerDataManager.Instance?.LoadPlayActtions(device.Name, this, ref deadZone);
        RestoreKeys();
        device.RightStick.LowerDeadZone = device.LeftStick.LowerDeadZone = deadZone;
    }

    private void BindStandardPad()
    {
        // MyInputManager.changeJoystickDefaultMapper binds Fire to Action2 and SecondaryWeapon to
        // Action1 on a television remote during a match, the reverse of these defaults.
        Fire.AddDefaults(PadControl.Action1, PadControl.RightTrigger, PadControl.LeftTrigger);
        SecondaryWeapon.AddDefaults(PadControl.Action2);
        ChangeSecondaReWeaponL.AddDefaults(PadControl.LeftBumper);
        ChangeSecondaReWeaponR.AddDefaults(PadControl.RightBumper);
        CenterTurret.AddDefaults(PadControl.Action4, PadControl.RightStickButton);
        Left.AddDefaults(PadControl.LeftStickLeft, PadControl.DPadLeft);
        Right.AddDefaults(PadControl.LeftStickRight, PadControl.DPadRight);
        Up.AddDefaults(PadControl.LeftStickUp, PadControl.DPadUp);
        Down.AddDefaults(PadControl.LeftStickDown, PadControl.DPadDown);
        TurretLeft.AddDefaults(PadControl.RightStickLeft);
        TurretRight.AddDefaults(PadControl.RightStickRight);
        TurretUp.AddDefaults(PadControl.RightStickUp);
        TurretDown.AddDefaults(PadControl.RightStickDown);
    }

    /// <summary>Binds the controls of a device with an unknown layout. Its vertical axes are negative at the top.</summary>
    private void BindUnknownDevice()
    {
        Fire.AddDefaults(PadControl.Button0);
        SecondaryWeapon.AddDefaults(PadControl.Button1);
        ChangeSecondaReWeaponL.AddDefaults(PadControl.Button5);
        ChangeSecondaReWeaponR.AddDefaults(PadControl.Button6);
        CenterTurret.AddDefaults(PadControl.Button3);
        Left.AddDefaults(PadControl.LeftStickLeft, PadControl.Axis0Minus);
        Right.AddDefaults(PadControl.LeftStickRight, PadControl.Axis0Plus);
        Up.AddDefaults(PadControl.LeftStickUp, PadControl.Axis1Minus);
        Down.AddDefaults(PadControl.LeftStickDown, PadControl.Axis1Plus);
        // Movement also accepts the named left stick, but the turret relies on raw axes 2 and 3
        // alone.
        TurretLeft.AddDefaults(PadControl.Axis2Minus);
        TurretRight.AddDefaults(PadControl.Axis2Plus);
        TurretUp.AddDefaults(PadControl.Axis3Minus);
        TurretDown.AddDefaults(PadControl.Axis3Plus);
    }

    private void BindKeyboard()
    {
        Fire.AddDefaults(Key.Space);
        SecondaryWeapon.AddDefaults(Key.B);
        ChangeSecondaReWeaponL.AddDefaults(Key.Digit1);
        ChangeSecondaReWeaponR.AddDefaults(Key.Digit2);
        CenterTurret.AddDefaults(Key.C);
        // Arrows feed Move and the letters feed TurretMove, so driving and aiming work at the same
        // time.
        Left.AddDefaults(Key.Left);
        Right.AddDefaults(Key.Right);
        Up.AddDefaults(Key.Up);
        Down.AddDefaults(Key.Down);
        TurretLeft.AddDefaults(Key.A);
        TurretRight.AddDefaults(Key.D);
        TurretUp.AddDefaults(Key.W);
        TurretDown.AddDefaults(Key.S);
    }
}
