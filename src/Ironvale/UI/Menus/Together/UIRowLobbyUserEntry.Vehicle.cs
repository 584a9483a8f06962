using Ironvale.Garage;
using Ironvale.Profile;
using Ironvale.UI.Framework;

namespace Ironvale.UI.Menus;

// The player's vehicle, which can be changed in this row of the lobby or in the garage.
public sealed partial class UIRowLobbyUserEntry
{
    private bool m_CamPlayWithDurability = true;
    private bool m_selectVeichleOnUpgradePanel;

    /// <summary>Opens the garage to choose a vehicle.</summary>
    public void onClickConfig()
    {
        if (!CanChange)
            return;
        m_selectVeichleOnUpgradePanel = false;
        UIPlayNetworkLobbyPlayers.Instance!.ShowPanel(false);
        WindowsManager.Instance!.ShowmUpgradePanel(
            vehicleData.vehicleID, enumInitialFocus.defaultFocus, ActionOnBack, vehicleSelect, hideCurrentPanel: false,
            goBackWindowsWhenSelectTank: true);
    }

    private static VehicleData UnlockTankToVehicleData(string vehicleId)
    {
        var owned = Player.GetUnlockedTank(vehicleId);
        // The decals include the badge of the player's rank.
        return new VehicleData(
            vehicleId, isLock: false, Player.SelectedDecal(vehicleId, pPatentDecal: true), owned.selectedSkin, owned.durability);
    }

    private void MoveVehicle(int by)
    {
        if (!CanChange || m_HorizontalScrollSnap is not { } vehicles || vehicles.GetCellData().Count < 2)
            return;
        // Two vehicles don't loop, so from each of them both directions lead to the other one.
        if (!vehicles.Loops)
            vehicles.GoToScreen(1 - vehicles.CurrentPage);
        else if (by > 0)
            vehicles.NextScreen();
        else
            vehicles.PreviousScreen();
    }

    private void OnSelectionPageChangedEvent(int page)
    {
        var chosen = m_HorizontalScrollSnap!.GetCellData()[page].vehicleID;
        if (CanChange && chosen != vehicleData.vehicleID)
            ChooseVehicle(chosen);
    }

    /// <summary>Shows the player's vehicles as they are now, with the chosen one in the middle.</summary>
    private void ShowLocalUnlockedTanksOptions()
    {
        if (!IsRunning || !isLocalPlayer || m_HorizontalScrollSnap is not { } vehicles)
            return;
        vehicles.idPreview = KeyPreview;
        vehicles.paint = ShownColour;
        vehicles.Init([.. Player.GetUnlockedTanks().Select(static owned => UnlockTankToVehicleData(owned.tankID))], refresh: true);
        var chosen = vehicles.IndexOf(vehicleData.vehicleID);
        if (chosen >= 0 && chosen != vehicles.CurrentPage)
            vehicles.JumpTo(chosen);
    }

    private void ChooseVehicle(string vehicleId)
    {
        vehicleData = UnlockTankToVehicleData(vehicleId);
        patent = (byte)Player.Level;
        UpdateCamPlay();
    }

    private void UpdateCamPlay() =>
        m_CamPlayWithDurability = Player.SelectedDurabilit(vehicleData.vehicleID) > KvRemoteSettings.MinDirabilityToUse;

    private void vehicleSelect(string vehicleId)
    {
        m_selectVeichleOnUpgradePanel = true;
        ChooseVehicle(vehicleId);
    }

    private void ActionOnBack()
    {
        if (!m_selectVeichleOnUpgradePanel)
            ChooseVehicle(vehicleData.vehicleID);
        // The player may have bought a vehicle without choosing it.
        ShowLocalUnlockedTanksOptions();
        UIPlayNetworkLobbyPlayers.Instance?.ShowPanel(true);
    }

    private void onSkinChange(string vehicleId, string skin)
    {
        if (isLocalPlayer && vehicleId == vehicleData.vehicleID)
            vehicleData = vehicleData with { isLock = false, skin = skin };
    }
}
