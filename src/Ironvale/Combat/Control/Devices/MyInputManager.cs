using Ironvale.Engine.Input;
using Ironvale.Engine.UI;
using Ironvale.Services;

namespace Ironvale.Combat.Control;

/// <summary>Assigns gamepads, remote controls and the touch screen to the players of this device.</summary>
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

    /// <summary>Raised with the number of the player who had the device, or -1 if no player had it.</summary>
    public static event Action<int, InputDevice>? OnDeviceDetached;

    /// <summary>Raised when a player got a device; the device is null if the player can use any device.</summary>
    public static event Action<int, InputDevice?>? OnDeviceInUse;

    /// <summary>
    /// Whether a gamepad or a remote control was used since the start of the game, or the game runs on a television. Menus then
    /// give a widget the focus, because these devices have no pointer.
    /// </summary>
    public static bool s_InputMod { get; set; }

    /// <summary>Whether the given device was used in this frame; always false for the touch screen.</summary>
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

    /// <summary>Returns the input of a player. The object stays the same as long as the manager exists.</summary>
    public PlayerInput GetInputPlayer(int pNumPlayer)
    {
        if (!m_ListPlayer.TryGetValue(pNumPlayer, out var player))
        {
            player = new PlayerInput(pNumPlayer);
            m_ListPlayer.Add(pNumPlayer, player);
        }
        return player;
    }

    /// <summary>
    /// Assigns a device to a player; with null the player can use any device. Does nothing if a player has the device already.
    /// </summary>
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

    /// <summary>
    /// Loads the bindings of a device again after they were changed. They apply immediately to the player who has it.
    /// </summary>
    public void ReloadBindings(InputDevice device) => FindPlayer(device)?.PlayerActions?.LoadBindings(device);

    /// <summary>
    /// If the first player has no device, gives that player the touch screen, or else an unused gamepad, preferably the one that
    /// was used last.
    /// </summary>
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

    /// <summary>Returns all devices except the touch screen.</summary>
    public InputDevice[] GetPhysicalDevices() => [.. InputDevices.All.Where(static device => device != InputDevices.Touch)];

    public List<InputDevice> GetUnusedDevices(bool pRemoveTouchDevice) =>
        [.. InputDevices.All.Where(device =>
            FindPlayer(device) is null && !(pRemoveTouchDevice && device == InputDevices.Touch))];

    /// <summary>
    /// Creates actions for all devices that no player has, for a screen where players join. Dispose them after use.
    /// A fixed name that nothing uses.
    /// </summary>
    public List<PlayerActions> CreateControlUnused() =>
        [.. GetUnusedDevices(pRemoveTouchDevice: false)
            .Select(static device => PlayerActions.CreateWithDefaultBindings(device, false))];

    /// <summary>On the remote control of a television: lets the button that goes back in menus fire during a match.</summary>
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
        // In the next frame, this event also announces the devices that are attached already.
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
