using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Input;
using Ironvale.Engine.UI;
using Ironvale.UI.Framework;

namespace Ironvale.Combat.Control;

/// <summary>
/// Keeps a vehicle's driver on the device that he uses, and shows the controls on the touch screen when he needs them.
/// </summary>
public sealed class MyInput : Component
{
    private bool isLocalPlayer;
    private int playerControllerId;

    public ActiveInputMethod activeInputMethod { get; private set; }

    /// <summary>Null on a vehicle that no player of this device drives.</summary>
    public PlayerInput? playerInput { get; private set; }

    /// <param name="pIsLocalPlayer">Whether a player of this device drives the vehicle.</param>
    /// <param name="pPlayerControllerId">His number here, from 0 on.</param>
    public void configLocalPlayer(bool pIsLocalPlayer, int pPlayerControllerId)
    {
        isLocalPlayer = pIsLocalPlayer;
        playerControllerId = pPlayerControllerId;
        playerInput = isLocalPlayer ? MyInputManager.Instance?.GetInputPlayer(playerControllerId + 1) : null;
        if (playerInput?.PlayerActions is { } actions)
            UpdateActiveinputMethod(actions.Device);
    }

    /// <summary>After some player got a device.</summary>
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

    /// <summary>Shows what the player needs to drive this vehicle by touch.</summary>
    public void MakeVisibleInvisibleTouchBtns()
    {
        // Whoever has just left the battle taps menus.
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

    /// <summary>Lets the player take up another device by using it.</summary>
    private void FollowDevice(MyInputManager manager, InputDevice active)
    {
        var actions = playerInput?.PlayerActions;
        var hasDevice = actions?.Device is { } device && device != InputDevice.None;
        if (!hasDevice && MyInputManager.AnyChangeJoystick(active))
            Assign(manager, active);
        else if (actions is null && playerControllerId == 0)
            // On a touch screen there may be nothing else to begin with.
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
