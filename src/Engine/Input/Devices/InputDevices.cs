namespace Ironvale.Engine.Input;

/// <summary>The gamepads, remote controls and touch controls that are connected.</summary>
public static class InputDevices
{
    private static readonly List<InputDevice> Present = [];
    private static readonly List<Action<InputDevice>> Newcomers = [];
    private static Action<InputDevice>? attached;

    /// <summary>
    /// Raised when a device is connected. In the next frame, a new listener is also called for each device that is
    /// already there, or for <see cref="InputDevice.None"/> if there is none.
    /// </summary>
    public static event Action<InputDevice>? Attached
    {
        add
        {
            attached += value;
            if (value is not null)
                Newcomers.Add(value);
        }
        remove
        {
            attached -= value;
            if (value is not null)
                Newcomers.Remove(value);
        }
    }

    public static event Action<InputDevice>? Detached;

    /// <summary>All devices, in the order in which they were connected.</summary>
    public static IReadOnlyList<InputDevice> All => Present;

    /// <summary>The device that was used last, or <see cref="InputDevice.None"/>.</summary>
    public static InputDevice Active { get; internal set; } = InputDevice.None;

    /// <summary>
    /// The device to which the controls on the touch screen belong. It is only connected where there is a touch screen.
    /// </summary>
    public static InputDevice Touch { get; private set; } = MakeTouch();

    internal static void TellNewcomers()
    {
        if (Newcomers.Count == 0)
            return;
        Action<InputDevice>[] listeners = [.. Newcomers];
        InputDevice[] devices = Present.Count > 0 ? [.. Present] : [InputDevice.None];
        Newcomers.Clear();
        foreach (var listener in listeners)
        {
            foreach (var device in devices)
                Guard.Call((listener, device), static told => told.listener(told.device));
        }
    }

    internal static void Attach(InputDevice device)
    {
        if (device.IsAttached)
            return;
        device.IsAttached = true;
        Present.Add(device);
        Raise(attached, device);
    }

    internal static void Detach(InputDevice device)
    {
        if (!Present.Remove(device))
            return;
        device.IsAttached = false;
        device.ReleaseAll();
        if (Active == device)
            Active = InputDevice.None;
        Raise(Detached, device);
    }

    internal static void Reset()
    {
        foreach (var device in Present)
            device.IsAttached = false;
        Present.Clear();
        Newcomers.Clear();
        attached = Detached = null;
        Active = InputDevice.None;
        Touch = MakeTouch();
    }

    private static void Raise(Action<InputDevice>? listeners, InputDevice device)
    {
        foreach (var listener in listeners?.GetInvocationList() ?? [])
            Guard.Call(((Action<InputDevice>)listener, device), static told => told.Item1(told.device));
    }

    private static InputDevice MakeTouch() => new("Touch Controls") { Style = "Touch" };
}
