using Ironvale.Engine.Input;
using Ironvale.Engine.UI;
using Ironvale.Services;

namespace Ironvale.Combat.Control;

/// <summary>Says which of the players at this device has which gamepad, remote or touch screen.</summary>
public sealed partial class MyInputManager : Singleton<MyInputManager>
{
    private const string k_TelevisionRemote = "Apple TV Remote";

    private readonly Dictionary<int, InputDevice?> m_ListDevicesPerPlayer = [];
    private readonly Dictionary<int, PlayerInput> m_ListPlayer = [];

    static MyInputManager() => GameLoop.Resetting += static () =>
    {
        OnDeviceAttached = null;
        OnDeviceDetached = null;
        OnDeviceInUse = null;
        s_InputMod = false;
    };

    public static event Action<InputDevice>? OnDeviceAttached;

    /// <summary>With the number of the player who had it, or -1.</summary>
    public static event Action<int, InputDevice>? OnDeviceDetached;

    /// <summary>A player got a device; null stands for any.</summary>
    public static event Action<int, InputDevice?>? OnDeviceInUse;

    /// <summary>Whether the menus are used with a gamepad or a remote, so that something must have the focus.</summary>
    public static bool s_InputMod { get; set; }

    /// <summary>Whether a device was used in this frame. The touch screen doesn't count.</summary>
    public static bool AnyChangeJoystick(InputDevice device)
    {
        if (device == InputDevices.Touch)
            return false;
        for (var i = 0; i < device.Controls.Count; i++)
        {
            if (device.Controls[i].HasChanged)
                return true;
        }
        return false;
    }

    /// <summary>The player's record, which stays the same as long as the manager.</summary>
    public PlayerInput GetInputPlayer(int pNumPlayer)
    {
        if (!m_ListPlayer.TryGetValue(pNumPlayer, out var player))
        {
            player = new PlayerInput(pNumPlayer);
            m_ListPlayer.Add(pNumPlayer, player);
        }
        return player;
    }

    /// <summary>Does nothing when another player has the device. With null the player uses whatever there is.</summary>
    public void AssingDeviceToPlayer(int pNumPlayer, InputDevice? device)
    {
        if (m_ListDevicesPerPlayer.ContainsValue(device))
            return;
        RemoveDeviceFromPlayer(pNumPlayer);
        GetInputPlayer(pNumPlayer).PlayerActions =
            PlayerActions.CreateWithDefaultBindings(device, pSetDefautlKeyboardMap: device is null || pNumPlayer == 1);
        m_ListDevicesPerPlayer[pNumPlayer] = device;
        OnDeviceInUse?.Invoke(pNumPlayer, device);
    }

    public void RemoveDeviceFromPlayer(int pNumPlayer)
    {
        if (!m_ListDevicesPerPlayer.Remove(pNumPlayer))
            return;
        var player = GetInputPlayer(pNumPlayer);
        player.PlayerActions?.Dispose();
        player.PlayerActions = null;
    }

    /// <summary>Called after a device got other controls: whoever has it plays with them from now on.</summary>
    public void ReloadBindings(InputDevice device) => FindPlayer(device)?.PlayerActions?.LoadBindings(device);

    /// <summary>Gives the first player the touch screen, or else the pad that was used last.</summary>
    public void AssingPlayer1DeviceIfNotSet()
    {
        var hasActions = GetInputPlayer(1).PlayerActions is not null;
        if (hasActions && (m_ListDevicesPerPlayer.GetValueOrDefault(1) is not null || GetDevicesCount() == 0))
            return;
        if (KvSystemInfo.IsTouchSuported() && !TouchInUse())
        {
            AssingDeviceToPlayer(1, InputDevices.Touch);
            return;
        }
        var unused = GetUnusedDevices(pRemoveTouchDevice: true);
        var lastUsed = unused.Where(static device => device is { IsKnown: true, LastInput: > 0 })
            .MaxBy(static device => device.LastInput);
        AssingDeviceToPlayer(1, lastUsed ?? unused.FirstOrDefault());
    }

    public bool TouchInUse() => m_ListDevicesPerPlayer.ContainsValue(InputDevices.Touch);

    public int GetDevicesCount() => InputDevices.All.Count;

    /// <summary>All devices but the touch screen.</summary>
    public InputDevice[] GetPhysicalDevices() => [.. InputDevices.All.Where(static device => device != InputDevices.Touch)];

    public List<InputDevice> GetUnusedDevices(bool pRemoveTouchDevice) =>
        [.. InputDevices.All.Where(device =>
            FindPlayer(device) is null && !(pRemoveTouchDevice && device == InputDevices.Touch))];

    /// <summary>Actions for every device that no player has, for a screen where players join. Dispose them after use.</summary>
    public List<PlayerActions> CreateControlUnused() =>
        [.. GetUnusedDevices(pRemoveTouchDevice: false)
            .Select(static device => PlayerActions.CreateWithDefaultBindings(device, false))];

    /// <summary>On a television's remote, gives the game the button that leads back in the menus.</summary>
    public void changeJoystickDefaultMapper(bool pInGameMode)
    {
        foreach (var (player, device) in m_ListDevicesPerPlayer)
        {
            if (device?.Name != k_TelevisionRemote || GetInputPlayer(player).PlayerActions is not { } actions)
                continue;
            actions.Fire.ResetBindings();
            actions.SecondaryWeapon.ResetBindings();
            if (!pInGameMode)
                continue;
            actions.Fire.ClearBindings();
            actions.Fire.Add(PadControl.Action2);
            actions.SecondaryWeapon.ClearBindings();
            actions.SecondaryWeapon.Add(PadControl.Action1);
        }
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        if (!IsRegistered)
            return;
        if (KvSystemInfo.IsTv())
            UiInput.Pointer.Enabled = false;
        // Those already there are told in the next frame.
        InputDevices.Attached += HandleAttached;
        InputDevices.Detached += HandleDetached;
    }

    protected override void OnFrame() => s_InputMod = s_InputMod || KvSystemInfo.IsTv() || AnyChangeJoystick(InputDevices.Active);

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        InputDevices.Attached -= HandleAttached;
        InputDevices.Detached -= HandleDetached;
    }

    private PlayerInput? FindPlayer(InputDevice device)
    {
        foreach (var player in m_ListPlayer.Values)
        {
            if (player.PlayerActions?.Device == device)
                return player;
        }
        return null;
    }

    private static void HandleAttached(InputDevice device)
    {
        if (device == InputDevice.None)
            return;
        if (device != InputDevices.Touch)
            AnalyticsManager.ReportJoystick(
                device.IsKnown ? device.Name : device.Description, device.IsKnown, device.Class.ToString(), device.Style);
        OnDeviceAttached?.Invoke(device);
    }

    private void HandleDetached(InputDevice device)
    {
        var player = FindPlayer(device)?.NumPlayer ?? -1;
        if (player > 0)
        {
            RemoveDeviceFromPlayer(player);
            if (player == 1)
                AssingPlayer1DeviceIfNotSet();
            TimeEventManager.PostNotification(
                GameConsts.k_EVENT_PLAYER_JOYSTICK_LOST, new PlayerJoystickLost(device.Name, player));
        }
        OnDeviceDetached?.Invoke(player, device);
    }
}
