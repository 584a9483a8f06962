using Ironvale.Engine.Input;
using Ironvale.Engine.UI;

namespace Ironvale.UI.Options;

/// <summary>Assigns a new control to an action: the next control that the player presses.</summary>
public sealed partial class UIConfigJoystickPanel
{
    // The usual controls for opening the menu, and Escape, which always goes back. They can't be assigned to driving and firing.
    private static readonly Binding[] k_menuControls =
    [
        PadControl.Command, PadControl.Back, PadControl.Start, PadControl.Select, PadControl.System, PadControl.Options,
        PadControl.Pause, PadControl.Menu, PadControl.Share, PadControl.Home, PadControl.View, PadControl.Power, Key.Escape,
    ];

    private SceneObject? m_LastObjectFocus;

    public void ConfigAnalogicLeft() => ListeningForBinding(Strings.JoystickLeft, m_playActtions?.Left);

    public void ConfigAnalogicRight() => ListeningForBinding(Strings.JoystickRight, m_playActtions?.Right);

    public void ConfigAnalogicUp() => ListeningForBinding(Strings.JoystickUP, m_playActtions?.Up);

    public void ConfigAnalogicDown() => ListeningForBinding(Strings.JoystickDown, m_playActtions?.Down);

    public void ConfigTurretLeft() => ListeningForBinding(Strings.JoystickTurretLeft, m_playActtions?.TurretLeft);

    public void ConfigTurretRight() => ListeningForBinding(Strings.JoystickTurretRight, m_playActtions?.TurretRight);

    public void ConfigTurretUp() => ListeningForBinding(Strings.JoystickTurretUp, m_playActtions?.TurretUp);

    public void ConfigTurretDown() => ListeningForBinding(Strings.JoystickTurretDown, m_playActtions?.TurretDown);

    public void ConfigCenter() => ListeningForBinding(Strings.JoystickCenter, m_playActtions?.CenterTurret);

    public void ConfigFire() => ListeningForBinding(Strings.JoystickFire, m_playActtions?.Fire);

    public void ConfigMine() => ListeningForBinding(Strings.JoystickMine, m_playActtions?.SecondaryWeapon);

    public void OnClickMenu()
    {
        if (MenuActions is not { } menu)
            return;
        // The menu can be assigned neither to Escape, which goes back, nor to the controls that navigate the menus. Otherwise the
        // player could no longer undo the change.
        BindOptions(menu,
        [
            Key.Escape, .. menu.Submit.Bindings, .. menu.Left.Bindings, .. menu.Right.Bindings, .. menu.Up.Bindings,
            .. menu.Down.Bindings,
        ]);
        ListeningForBinding(Strings.JoystickMenu, menu.Menu);
    }

    private void BindOptions(ActionSet set, List<Binding> pInvalid)
    {
        var options = set.Listening;
        options.IncludeUnknownDevices = true;
        options.MaxBindings = 1;
        options.MoveDuplicates = true;
        options.Found = (action, binding) =>
        {
            var opensMenu = MenuActions?.Menu is { } menu && menu != action && menu.Bindings.Contains(binding);
            if (!opensMenu && !pInvalid.Contains(binding))
                return true;
            EndListening(set);
            return false;
        };
        options.Added = options.Rejected = (_, _) => EndListening(set);
    }

    private void ListeningForBinding(string pComand, ButtonAction? action)
    {
        if (action is null)
            return;
        m_LastObjectFocus = Focus.Current;
        void Stop()
        {
            m_playActtions?.StopListening();
            MenuActions?.StopListening();
        }
        Windows.ShowMessage(
            Strings.FormatWithCulture(Strings.PressActionJoystick, m_JoystickName.Text, pComand), Strings.Cancel, Stop, Stop);
        action.ListenForBinding();
    }

    private void EndListening(ActionSet set)
    {
        set.StopListening();
        // The press was the answer to the question for a control, and must not do anything else.
        InputFeed.ClearState();
        Windows.CloseMessage(pressBack: false);
        Focus.Set(m_LastObjectFocus.Alive());
    }
}
