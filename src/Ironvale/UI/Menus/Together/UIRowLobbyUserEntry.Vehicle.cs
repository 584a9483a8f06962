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
        var owned = Player.GetUnlockedTanks();
        if (!CanChange || owned.Count < 2)
            return;
        var index = owned.FindIndex(tank => tank.tankID == vehicleData.vehicleID);
        ChooseVehicle(owned[(index + by + owned.Count) % owned.Count].tankID);
    }

    private void ChooseVehicle(string vehicleId)
    {
        vehicleData = UnlockTankToVehicleData(vehicleId);
        patent = (byte)Player.Level;
        UpdateCamPlay();
    }

    private void UpdateCamPlay() =>
        m_CamPlayWithDurability = !Durability.IsTooLow(Player.SelectedDurabilit(vehicleData.vehicleID));

    private void vehicleSelect(string vehicleId)
    {
        m_selectVeichleOnUpgradePanel = true;
        ChooseVehicle(vehicleId);
    }

    private void ActionOnBack()
    {
        if (!m_selectVeichleOnUpgradePanel)
            ChooseVehicle(vehicleData.vehicleID);
        UIPlayNetworkLobbyPlayers.Instance?.ShowPanel(true);
    }

    private void onSkinChange(string vehicleId, string skin)
    {
        if (isLocalPlayer && vehicleId == vehicleData.vehicleID)
            vehicleData = vehicleData with { isLock = false, skin = skin };
    }
}
