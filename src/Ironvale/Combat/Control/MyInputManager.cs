#pragma warning disable CS0067
using Ironvale.Engine.Input;

namespace Ironvale.Combat.Control;

/// <summary>Says which of the players at this device has which gamepad, remote or touch screen.</summary>
public sealed partial class MyInputManager : Singleton<MyInputManager>
{
    public static event Action<InputDevice>? OnDeviceAttached;

    /// <summary>With the number of the player who had it, or -1.</summary>
    public static event Action<int, InputDevice>? OnDeviceDetached;

    /// <summary>A player got a device; null stands for any.</summary>
    public static event Action<int, InputDevice?>? OnDeviceInUse;

    /// <summary>Whether the menus are used with a gamepad or a remote, so that something must have the focus.</summary>
    public static bool s_InputMod { get; set; }

    /// <summary>The player's record, which stays the same as long as the manager.</summary>
    public PlayerInput GetInputPlayer(int pNumPlayer) => throw new NotImplementedException();

    /// <summary>Does nothing when another player has the device. With null the player uses whatever there is.</summary>
    public void AssingDeviceToPlayer(int pNumPlayer, InputDevice? device) => throw new NotImplementedException();

    public void RemoveDeviceFromPlayer(int pNumPlayer) => throw new NotImplementedException();

    public void AssingPlayer1DeviceIfNotSet() => throw new NotImplementedException();

    public bool TouchInUse() => throw new NotImplementedException();

    /// <summary>Whether a device was used in this frame. Tilting it doesn't count, nor does the touch screen.</summary>
    public static bool AnyChangeJoystick(InputDevice device) => throw new NotImplementedException();

    public int GetDevicesCount() => throw new NotImplementedException();

    /// <summary>All devices but the touch screen.</summary>
    public InputDevice[] GetPhysicalDevices() => throw new NotImplementedException();

    public List<InputDevice> GetUnusedDevices(bool pRemoveTouchDevice) => throw new NotImplementedException();

    /// <summary>Actions for every device that no player has, for a screen where players join. Dispose them after use.</summary>
    public List<PlayerActions> CreateControlUnused() => throw new NotImplementedException();

    /// <summary>On a television's remote, gives the game the button that leads back in the menus.</summary>
    public void changeJoystickDefaultMapper(bool pInGameMode) => throw new NotImplementedException();
}
