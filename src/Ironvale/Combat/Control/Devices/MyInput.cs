using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Input;
using Ironvale.Engine.UI;
using Ironvale.UI.Framework;

namespace Ironvale.Combat.Control;

/// <summary>
/// Assigns input devices to a vehicle's player, and shows the touch controls when they are needed. A player without a device, or
/// with the touch screen, gets a gamepad by using it.
/// </summary>
public sealed class MyInput : Component
{
    private bool isLocalPlayer;
    private int playerControllerId;

    public ActiveInputMethod activeInputMethod { get; private set; }

    /// <summary>The input of the player; null on a vehicle that no player on this machine drives.</summary>
    public PlayerInput? playerInput { get; private set; }

    /// <param name="pIsLocalPlayer">Whether a player on this machine drives the vehicle.</param>
    /// <param name="pPlayerControllerId">The player's number on this machine, from 0.</param>
    public void configLocalPlayer(bool pIsLocalPlayer, int pPlayerControllerId)
    {
        isLocalPlayer = pIsLocalPlayer;
        playerControllerId = pPlayerControllerId;
        playerInput = isLocalPlayer ? MyInputManager.Instance?.GetInputPlayer(playerControllerId + 1) : null;
        if (playerInput?.PlayerActions is { } actions)
            UpdateActiveinputMethod(actions.Device);
    }

    /// <summary>Updates the input method after a player got a device.</summary>
    public void UpdateActiveinputMethod(InputDevice? device)
    {
        if (playerInput?.PlayerActions is { } actions && actions.Device == device)
        {
            activeInputMethod = device == InputDevices.Touch ? ActiveInputMethod.Touch
                : device is null || device == InputDevice.None ? ActiveInputMethod.Any
                : ActiveInputMethod.Joystick;
        }
        if (MyInputManager.Instance?.TouchInUse() == true)
            TouchJoystick.Instance?.LoadPositionAndSize();
    }

    /// <summary>Shows the touch controls that the player needs for this vehicle.</summary>
    public void MakeVisibleInvisibleTouchBtns()
    {
        // Outside the match the touch controls would cover the menus.
        if (!isLocalPlayer || MyInputManager.Instance is not { } manager || WindowsManager.Instance is { inGameScene: false })
            return;
        TouchControl.AreEnabled = manager.TouchInUse();
        if (!TouchControl.AreEnabled)
            return;
        var canTurnTurret = Object.Get<LandVehicle>()?.enableMoveTurrent == true;
        var hasWeapons = Object.Get<SecondaryWeapon>()?.CountSecondaryWeapons() > 0;
        TouchJoystick.Instance?.MakeVisibleInvisible(canTurnTurret, canTurnTurret, hasWeapons);
    }

    public void MakeInvisibleTouchBtns()
    {
        if (activeInputMethod == ActiveInputMethod.Touch)
            TouchControl.AreEnabled = false;
    }

    protected override void OnCreated() => MyInputManager.OnDeviceInUse += HandleDeviceInUse;

    protected override void OnDestroyed() => MyInputManager.OnDeviceInUse -= HandleDeviceInUse;

    protected override void OnFrame()
    {
        if (isLocalPlayer && MyInputManager.Instance is { } manager)
            FollowDevice(manager, InputDevices.Active);
    }

    /// <summary>Gives the player a gamepad that is being used, or the touch screen after the gamepad was disconnected.</summary>
    private void FollowDevice(MyInputManager manager, InputDevice active)
    {
        var actions = playerInput?.PlayerActions;
        var hasDevice = actions?.Device is { } device && device != InputDevice.None;
        if (!hasDevice && MyInputManager.AnyChangeJoystick(active))
            Assign(manager, active);
        else if (actions is null && playerControllerId == 0)
            // Until a gamepad is used, the first player has the touch screen, if there is one.
            Assign(manager, active == InputDevice.None && KvSystemInfo.IsTouchSuported() ? InputDevices.Touch : active);
        else if (activeInputMethod == ActiveInputMethod.Touch)
        {
            if (active == InputDevice.None || !MyInputManager.AnyChangeJoystick(active))
                return;
            activeInputMethod = ActiveInputMethod.Joystick;
            Assign(manager, active);
        }
        else if (activeInputMethod == ActiveInputMethod.Joystick && KvSystemInfo.IsTouchSuported()
            && (active == InputDevice.None || !active.IsAttached))
        {
            activeInputMethod = ActiveInputMethod.Touch;
            Assign(manager, InputDevices.Touch);
        }
    }

    private void Assign(MyInputManager manager, InputDevice device) =>
        manager.AssingDeviceToPlayer(playerControllerId + 1, device);

    private void HandleDeviceInUse(int player, InputDevice? device)
    {
        UpdateActiveinputMethod(device);
        if (Object.Get<PlayMove>() is { enableMoviment: true })
            MakeVisibleInvisibleTouchBtns();
    }
}
