using Ironvale.Combat.Control;
using Ironvale.Engine.Input;
using Ironvale.Engine.UI;
using Ironvale.Garage.Upgrades;
using Ironvale.UI.Framework;

namespace Ironvale.Garage;

// Navigation in the garage with keys, gamepads and remote controls.
public sealed partial class UIUpgradePanel
{
    /// <summary>Whether no dialog and no other panel covers the garage.</summary>
    private bool IsTopmost => WindowsManager.Instance?.Topmost == Object.Get<UiRect>();

    protected override void OnFrame()
    {
        // A message or a step of the tutorial may cover the garage.
        if (m_CanvasGroupAll.Interactable && IsTopmost)
            NavigationControl();
    }

    private void NavigationControl()
    {
        var device = InputDevices.Active;
        var isVehicleChosen = Focus.Current == m_PanelVehicle.Object;
        ConfigNavigation(device);
        // Only keys and pads need a focus.
        if (!Focus.Current.IsAlive() && (MyInputManager.s_InputMod || UiInput.ShowsFocus))
            ForceFocus();
        if (device[PadControl.RightBumper].Steps || (isVehicleChosen && UiInput.Actions.Submit is { WasPressed: true }))
            m_HorizontalScrollSnap.NextScreen();
        else if (device[PadControl.LeftBumper].Steps)
            m_HorizontalScrollSnap.PreviousScreen();
    }

    /// <summary>
    /// Lets the vehicles have the focus only if the player has no bumpers, as on a keyboard. On gamepads the bumpers change the
    /// vehicle.
    /// </summary>
    private void ConfigNavigation(InputDevice device)
    {
        m_PanelVehicle.Interactable = device.Class is DeviceClass.Unknown or DeviceClass.Remote;
        if (!m_PanelVehicle.Interactable && Focus.Current == m_PanelVehicle.Object)
            ForceFocus();
    }

    private void ForceFocus()
    {
        if (m_LestSelectCelUpgInventory.IsAlive())
            ChooseItem(m_LestSelectCelUpgInventory);
        else if (selectInitialFocus == enumInitialFocus.selectTank && m_PanelVehicle.Interactable)
            m_UISelectOnInput!.selectedObject = m_PanelVehicle.Object;
        else if (selectInitialFocus == enumInitialFocus.selectButton)
            m_UISelectOnInput!.selectedObject = m_bb_select.Object;
        else if (CellsOf(k_equipment).FirstOrDefault() is { } first)
            ChooseItem(first);
    }

    private void ChooseItem(UICelUpgInventory cell)
    {
        // Steps of the tutorial switch the items off and set the focus themselves.
        if (!cell.IsInteractable)
            return;
        Focus.Set(cell.Object);
        m_UISelectOnInput!.objectSelected = true;
    }
}
