using Ironvale.Combat.Control;
using Ironvale.Engine.Input;
using Ironvale.Engine.UI;
using Ironvale.Profile;
using Ironvale.Services;
using Ironvale.UI.Framework;

namespace Ironvale.UI.Options;

/// <summary>
/// Lets the player choose the controls of a gamepad or remote control. First the player presses any button on the device to
/// select it. Then the panel's button for each action becomes pale while the action's control on the device is held.
/// </summary>
public sealed partial class UIConfigJoystickPanel : Component
{
    private const float k_restSeconds = 0.5f;
    private const float k_mostSensibility = 0.9f;
    private const float k_held = 0.8f;
    private const float k_heldOpacity = 0.4f;

    private bool m_getJoystick;
    private bool m_EnableBackInputAction;
    private float m_timeToRead;
    private PlayerActions? m_playActtions;
    private (ButtonAction Action, Button Button)[] m_buttons = [];

    public Label m_JoystickName { get; set; } = null!;

    /// <summary>The controls of the device. They are hidden until a device is selected.</summary>
    public SceneObject m_Controls { get; set; } = null!;

    /// <summary>The sensitivity of the sticks: the higher it is, the smaller their dead zone.</summary>
    public Slider m_sl_Sensibility { get; set; } = null!;

    public Button m_bb_Fire { get; set; } = null!;
    public Button m_bb_Mine { get; set; } = null!;
    public Button m_bb_Center { get; set; } = null!;
    public Button m_bb_up { get; set; } = null!;
    public Button m_bb_Down { get; set; } = null!;
    public Button m_bb_Left { get; set; } = null!;
    public Button m_bb_Right { get; set; } = null!;
    public Button m_bb_TurretUp { get; set; } = null!;
    public Button m_bb_TurretDown { get; set; } = null!;
    public Button m_bb_TurretLeft { get; set; } = null!;
    public Button m_bb_TurretRight { get; set; } = null!;
    public Button m_bb_Menu { get; set; } = null!;

    private static InputModuleActions? MenuActions => InputModuleActionAdapter.Instance?.actions;

    private static WindowsManager Windows => WindowsManager.Instance!;

    /// <summary>Restores the default controls for driving and for menus.</summary>
    public void OnClickReset()
    {
        m_playActtions?.ResetBindings();
        MenuActions?.ResetBindings();
        // The reset has given the pad's button for going back its usual effect. On this panel it goes back only when it is
        // pressed twice in a row, so that it can be tried like any other button.
        WindowsManager.DisableJoystickBackButton();
    }

    public void OnValueChange(float pValue)
    {
        if (m_playActtions?.Device is { } device)
            device.LeftStick.LowerDeadZone = device.RightStick.LowerDeadZone = 1 - pValue;
    }

    /// <summary>Shows the controls of a device.</summary>
    public void Load(InputDevice device)
    {
        m_JoystickName.Text = device.Name;
        m_Controls.Active = true;
        m_playActtions = PlayerActions.CreateWithDefaultBindings(device, pSetDefautlKeyboardMap: false);
        m_sl_Sensibility.Value = 1 - device.RightStick.LowerDeadZone;
        m_playActtions.ClearState();
        m_buttons =
        [
            (m_playActtions.Fire, m_bb_Fire), (m_playActtions.SecondaryWeapon, m_bb_Mine),
            (m_playActtions.CenterTurret, m_bb_Center), (m_playActtions.Up, m_bb_up), (m_playActtions.Down, m_bb_Down),
            (m_playActtions.Left, m_bb_Left), (m_playActtions.Right, m_bb_Right), (m_playActtions.TurretUp, m_bb_TurretUp),
            (m_playActtions.TurretDown, m_bb_TurretDown), (m_playActtions.TurretLeft, m_bb_TurretLeft),
            (m_playActtions.TurretRight, m_bb_TurretRight),
        ];
    }

    /// <summary>Saves the controls under the device's name, and applies them to the player who uses the device.</summary>
    public void Save()
    {
        if (m_playActtions is not { Device: { } device } || PlayerDataManager.Instance is not { } player)
            return;
        var deadZone = device.RightStick.LowerDeadZone;
        player.SavePlayActtions(device.Name, m_playActtions, deadZone);
        player.SavePlayActtions(InputModuleActionAdapter.k_SavePrefix + device.Name, MenuActions, deadZone);
        MyInputManager.Instance?.ReloadBindings(device);
        player.SaveDataAsync();
    }

    protected override void OnCreated()
    {
        m_sl_Sensibility.Maximum = k_mostSensibility;
        m_sl_Sensibility.Changed.Add(OnValueChange);
    }

    protected override void OnEnabled()
    {
        m_timeToRead = k_restSeconds;
        m_getJoystick = m_EnableBackInputAction = true;
        m_JoystickName.Text = "";
        m_Controls.Active = false;
        Windows.OnBackAction!.Enqueue(WindowsManager.EnableJoystickBackButton);
        Windows.ShowMessage(Strings.PressButtonJoystick, Strings.Cancel, null, null);
        AnalyticsManager.ScreenVisit("settings", ("Option", "Hardware Joystick"));
    }

    protected override void OnFrame()
    {
        m_timeToRead -= Clock.FrameTime;
        if (m_getJoystick)
            FindDevice();
        else
            ShowJoystickActionPress();
    }

    protected override void OnDisabled()
    {
        WindowsManager.EnableJoystickBackButton();
        Save();
        m_playActtions?.Dispose();
        m_playActtions = null;
        m_buttons = [];
    }

    // Only buttons are checked, because a stick may never be exactly at rest.
    private static bool HoldsButton(InputDevice device)
    {
        for (var control = PadControl.Action1; control <= PadControl.Button19; control++)
        {
            if (device[control].IsHeld)
                return true;
        }
        return false;
    }

    private void FindDevice()
    {
        if (!Windows.AnyModalActive())
        {
            Windows.GoBackWindow(playSound: true);
            return;
        }
        var device = InputDevices.Active;
        if (m_timeToRead >= 0 || device == InputDevice.None || device == InputDevices.Touch
            || !HoldsButton(device))
            return;
        m_EnableBackInputAction = m_getJoystick = false;
        Windows.CloseMessage(pressBack: false);
        InputFeed.ClearState();
        Load(device);
        BindOptions(m_playActtions!, [.. k_menuControls]);
        // From now on the pad's button for going back does so only when it is pressed twice in a row, so that it can be assigned
        // to an action.
        WindowsManager.DisableJoystickBackButton();
        if (MyInputManager.s_InputMod)
            StartRoutine(CoroutineUtil.CoExecuteAction(Wait.Seconds(0.3), () => Focus.Set(m_bb_up.Object)));
    }

    private void ShowJoystickActionPress()
    {
        if (MenuActions is { } menu)
            BlinkButton(menu.Menu, m_bb_Menu);
        foreach (var (action, button) in m_buttons)
            BlinkButton(action, button);
        if (m_playActtions?.Device is not { } device || m_playActtions.IsListening || !MyInputManager.AnyChangeJoystick(device))
            return;
        var cancel = device[InputModuleActionAdapter.Instance!.DeviceCancelButtonType];
        if (cancel.WasReleased)
        {
            if (m_EnableBackInputAction)
            {
                Windows.GoBackWindow(playSound: true);
                return;
            }
            m_EnableBackInputAction = true;
            WindowsManager.Toast(Strings.MsgExitJoyConf, 4, ignoreRepeat: true);
        }
        else if (!cancel.IsHeld)
        {
            m_EnableBackInputAction = false;
        }
    }

    // The threshold is high, so that a stick that is pushed diagonally marks neither direction.
    private static void BlinkButton(ButtonAction action, Button button)
    {
        var graphic = button.TargetGraphic!;
        graphic.Color = graphic.Color.WithAlpha(action.Value > k_held ? k_heldOpacity : 1);
    }
}
