namespace Ironvale.Engine.Input;

public enum DeviceClass { Unknown, Controller, Remote, FlightStick }

/// <summary>
/// A gamepad, a remote control, or the controls on a touch screen. Keyboard and mouse aren't input devices in this sense.
/// </summary>
public sealed class InputDevice
{
    private const float RawDeadZone = 0.2f;
    private static readonly string[] Names = Enum.GetNames<PadControl>();

    private readonly Control[] controls = [.. Names.Select(name => new Control(name))];

    /// <param name="name">The name under which bindings are saved.</param>
    /// <param name="isKnown">Whether the device's layout is known, so that it has the standard controls.</param>
    public InputDevice(string name, bool isKnown = true)
    {
        Name = Description = name;
        IsKnown = isKnown;
        Class = isKnown ? DeviceClass.Controller : DeviceClass.Unknown;
        LeftStick = new Stick(controls.AsSpan((int)PadControl.LeftStickLeft, 4));
        RightStick = new Stick(controls.AsSpan((int)PadControl.RightStickLeft, 4));
    }

    /// <summary>Stands for "no device", for example in <see cref="InputDevices.Active"/>.</summary>
    public static InputDevice None { get; } = new("None", isKnown: false);

    public string Name { get; }

    /// <summary>A description of the device, by default its name. For statistics about the devices that players use.</summary>
    public string Description { get; init; }

    public bool IsKnown { get; }

    public DeviceClass Class { get; init; }

    /// <summary>The type of layout, such as "Touch". For statistics about the devices that players use.</summary>
    public string Style { get; init; } = "Unknown";

    public bool IsAttached { get; internal set; }

    /// <summary>When the device was last used, by <see cref="Clock.Milliseconds"/>; 0 if it never was.</summary>
    public long LastInput { get; private set; }

    public Stick LeftStick { get; }

    public Stick RightStick { get; }

    public IReadOnlyList<Control> Controls => controls;

    public Control this[PadControl control] => controls[(int)control];

    /// <summary>Ignores everything that is held now, until it is released and pressed again.</summary>
    public void ClearState()
    {
        foreach (var control in controls)
            control.Swallow();
    }

    /// <summary>
    /// The control that was pressed in this frame, or <see cref="PadControl.None"/>. Never <see cref="PadControl.Command"/>,
    /// which stands for all menu buttons.
    /// </summary>
    internal PadControl FindPressed()
    {
        for (var i = 1; i < controls.Length; i++)
        {
            if (controls[i].WasPressed && i != (int)PadControl.Command)
                return (PadControl)i;
        }
        return PadControl.None;
    }

    internal bool Take(PadControl control, float value)
    {
        if (!this[control].CanTake(value))
            return false;
        this[control].Set(value);
        if (control is >= PadControl.Back and <= PadControl.Power)
            this[PadControl.Command].Set(HeldMenuButton());
        Notice(this[control].HasChanged);
        return true;
    }

    internal bool Take(PadStick which, Vector2 push)
    {
        var stick = which == PadStick.Left ? LeftStick : RightStick;
        if (!stick.CanTake(push))
            return false;
        var before = stick.Value;
        stick.Set(push);
        Notice(stick.Value != before);
        return true;
    }

    internal bool TakeAxis(int number, float value)
    {
        var beyond = Math.Max(0, Math.Abs(value) - RawDeadZone) / (1 - RawDeadZone);
        var minus = this[PadControls.Axis(number, false)];
        var plus = this[PadControls.Axis(number, true)];
        var (below, above) = value < 0 ? (beyond, 0f) : (0f, beyond);
        if (!minus.CanTake(below) || !plus.CanTake(above))
            return false;
        minus.Set(below);
        plus.Set(above);
        Notice(minus.HasChanged || plus.HasChanged);
        return true;
    }

    internal void ReleaseAll()
    {
        foreach (var control in controls)
            control.Set(0);
    }

    private float HeldMenuButton()
    {
        for (var control = PadControl.Back; control <= PadControl.Power; control++)
        {
            if (this[control].IsHeld)
                return 1;
        }
        return 0;
    }

    private void Notice(bool changed)
    {
        if (!changed)
            return;
        LastInput = Clock.Milliseconds;
        InputDevices.Active = this;
    }

    public override string ToString() => Name;
}
