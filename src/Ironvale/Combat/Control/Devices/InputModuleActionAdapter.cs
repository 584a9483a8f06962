using Ironvale.Engine.Input;
using Ironvale.Engine.UI;
using Ironvale.Profile;
using Ironvale.UI.Framework;

namespace Ironvale.Combat.Control;

/// <summary>
/// Lets the player use the menus with keyboards, gamepads and remote controls. The actions are created anew whenever a device is
/// attached or detached.
/// </summary>
public sealed partial class InputModuleActionAdapter : PersistentSingleton<InputModuleActionAdapter>
{
    /// <summary>The prefix of a device's name in the saved bindings for menus.</summary>
    public const string k_SavePrefix = "UI_";

    private bool m_isKnown;

    /// <summary>The input of the menus, which can be disabled.</summary>
    public ActionModule inputModule => UiInput.Actions;

    /// <summary>The present actions; null before the first frame.</summary>
    public InputModuleActions? actions { get; private set; }

    /// <summary>The button that goes back in the menus by default, on the device that controls them.</summary>
    public PadControl DeviceCancelButtonType => m_isKnown ? PadControl.Action2 : PadControl.Button1;

    public void CreateActions()
    {
        DestroyActions();
        var device = InputDevices.All.Where(static device => device != InputDevices.Touch)
            .OrderByDescending(static device => device.IsKnown).FirstOrDefault();
        m_isKnown = device is { IsKnown: true };
        actions = new InputModuleActions();
        var deadZone = 0f;
        if (device is not null)
            PlayerDataManager.Instance?.LoadPlayActtions(k_SavePrefix + device.Name, actions, ref deadZone);
        inputModule.Submit = actions.Submit;
        inputModule.Cancel = actions.Cancel;
        inputModule.Move = actions.Move;
        if (WindowsManager.Instance is { inGameScene: true })
            WindowsManager.DisableJoystickBackButton();
    }

    public void DestroyActions()
    {
        inputModule.Submit = null;
        inputModule.Cancel = null;
        inputModule.Move = null;
        actions?.Dispose();
        actions = null;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        if (!IsRegistered)
            return;
        // In the next frame this event reports the present devices to its new listener, or InputDevice.None if there are none. So
        // the first actions are created then.
        InputDevices.Attached += ChangeDevices;
        InputDevices.Detached += ChangeDevices;
    }

    protected override void OnDestroyed()
    {
        if (IsRegistered)
        {
            InputDevices.Attached -= ChangeDevices;
            InputDevices.Detached -= ChangeDevices;
            DestroyActions();
        }
        base.OnDestroyed();
    }

    private void ChangeDevices(InputDevice device) => CreateActions();
}
