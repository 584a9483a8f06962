using Ironvale.Engine.UI;
using Ironvale.Garage.Upgrades;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;
using Ironvale.UI.Framework;
using Ironvale.UI.Menus;

namespace Ironvale.Garage;

// Lets the player choose, buy and repair the vehicle that is shown.
public sealed partial class UIUpgradePanel
{
    private RepairStand m_repairs = null!;

    public Button m_bb_upgrade { get; set; } = null!;

    /// <summary>The button that chooses the vehicle or buys it.</summary>
    public Button m_bb_select { get; set; } = null!;

    public Button m_bb_repair { get; set; } = null!;

    /// <summary>The time until the vehicle has recovered by itself.</summary>
    public Label m_tx_RepairTime { get; set; } = null!;

    /// <summary>Says whether wear has an effect.</summary>
    public Label m_tx_wear { get; set; } = null!;

    /// <summary>
    /// The group with the repair. For a vehicle that needs none, <see cref="m_about"/> is shown instead.
    /// </summary>
    public SceneObject m_wear { get; set; } = null!;

    /// <summary>The description of the vehicle.</summary>
    public Label m_about { get; set; } = null!;

    /// <summary>The text about the chosen item, usually with what the next press on it does.</summary>
    public Label m_aboutItem { get; set; } = null!;

    /// <summary>
    /// Buys the vehicle for the menu tutorial. If the player has fewer coins than it costs, all of them are taken.
    /// </summary>
    public void OnClickBayTutorial()
    {
        var vehicle = TankLibrary.GetTankDataForId(m_LastVehicleId);
        Offer.OfVehicle(vehicle).Buy(forWhatIsThere: true);
        CallbackConfirmBay(vehicle.id);
    }

    private void ConfigSelectButton(string vehicleId, int coins, int minLevel)
    {
        m_bb_select.Clicked.Clear();
        var caption = m_bb_select.Caption();
        if (Player.IsTankUnlocked(vehicleId))
        {
            m_bb_select.Interactable = true;
            // The button says "play" only if a match starts after the choice, not if the player returns to the previous panel.
            var startsMatch = changeVehicle && !goBackWindowsWhenSelectTank;
            var isChosen = !changeVehicle && vehicleId == Player.SelectedTank;
            caption.Phrase = Phrase.Of(
                startsMatch ? "MainPanel.bb_play" : isChosen ? "UpgradePanel.bb_done" : "UpgradePanel.bb_select");
            m_bb_select.Clicked.Add(OnClickSelectTank);
            return;
        }
        m_bb_select.Interactable = Player.Level >= minLevel;
        caption.Phrase = m_bb_select.Interactable
            ? Phrase.Of("UpgradePanel.bb_bay2", coins)
            : Phrase.Of("UILayoutGridUpgrade.bb_needMorePatent", Strings.GetPatent(minLevel), coins);
        m_bb_select.Clicked.Add(OnClickBay);
    }

    private void LastVehicleConfigSelectButton()
    {
        if (m_LastVehicleId.Length == 0)
            return;
        var vehicle = TankLibrary.GetTankDataForId(m_LastVehicleId);
        ConfigSelectButton(vehicle.id, vehicle.cost, vehicle.minLevel);
    }

    private void OnClickSelectTank()
    {
        if (changeVehicle && WindowsManager.Instance is { inGameScene: false } && m_repairs.IsTooWorn)
        {
            WindowsManager.Instance.ShowRepairConfir(
                m_LastVehicleId, showVideo: false, showChonseVehicle: false, hideCurrentPanel: false, ChooseRepaired,
                RebuildDurabilityVehicleData);
            return;
        }
        UIBackground.Instance?.DisableButtons();
        m_bb_select.Interactable = false;
        m_bb_upgrade.Interactable = false;
        m_bb_repair.Interactable = false;
        m_saveChanges |= Player.SelectedTank != m_LastVehicleId;
        Player.SelectedTank = m_LastVehicleId;
        // The property is read before the callback runs, because the callback may close this panel, which resets the property.
        var goesBack = goBackWindowsWhenSelectTank;
        try
        {
            ResultSelectedTanks?.Invoke(m_LastVehicleId);
        }
        catch (Exception e)
        {
            Log.Exception(e, this);
        }
        if (goesBack)
            WindowsManager.Instance?.GoBackWindow();
    }

    private void ChooseRepaired(string vehicleId)
    {
        RebuildDurabilityVehicleData();
        if (!m_repairs.IsTooWorn)
            OnClickSelectTank();
    }

    private void OnClickBay()
    {
        var vehicle = TankLibrary.GetTankDataForId(m_LastVehicleId);
        WindowsManager.Instance!.ShowConfirmPay(
            Offer.OfVehicle(vehicle), () => CallbackConfirmBay(vehicle.id), RebuildDurabilityVehicleData);
    }

    private void CallbackConfirmBay(string vehicleId)
    {
        AudioManager.Instance?.PlayBayItem();
        // The vehicle now stands among the owned ones in the list, so the view turns to its new place.
        SelectInitialTank(vehicleId, animated: true);
    }

    private void OnClickRepair() =>
        RepairStand.Sell(m_LastVehicleId, m_UIDatasheet, updateVehicleModel, RebuildDurabilityVehicleData);

    private void ConfigDurability(UnlockTank owned)
    {
        var isWorn = m_repairs.Show(owned);
        m_wear.Active = isWorn;
        m_about.Object.Active = !isWorn;
    }

    private void UpdateDurability(object? change)
    {
        if (m_LastVehicleId.Length == 0)
            return;
        ConfigDurability(Player.GetUnlockedTank(m_LastVehicleId));
        if (IsTopmost)
            RebuildDurabilityVehicleData();
    }

    private void ShowAbout()
    {
        m_about.Phrase = Phrase.Of(TankLibrary.GetTankDataForId(m_LastVehicleId).description);
        // While the menu tutorial leads the player, it alone says what to press.
        if (m_LestSelectCelUpgInventory is not { family: not itemFamily.Vehicle, item: not null } cell
            || !m_CanvasGroupAll.Interactable)
        {
            m_aboutItem.Phrase = "";
            return;
        }
        // Keys and pads use an item at the first press; a mouse or a finger needs a second one.
        m_aboutItem.Phrase = WhatAPressDoes(cell) is { } hint && (!UiInput.ShowsFocus || hint == BoosterQuestion.Waits)
            ? Phrase.Of(hint, cell.About)
            : cell.About;
    }

    /// <summary>The key of a text that says what the next press on the chosen item does; null if it does nothing.</summary>
    private string? WhatAPressDoes(UICelUpgInventory cell) => cell switch
    {
        { isLock: true } => "UpgradePanel.tx_pressToBuy",
        // An active booster can't be stopped.
        { item: ConsumableItem booster } when Player.BufferInUse(booster.itemName) => null,
        { item: ConsumableItem booster } when !Player.HaveConsumableItem(booster.itemName) => "UpgradePanel.tx_pressToBuy",
        // A booster doesn't depend on the vehicle that is shown.
        { item: ConsumableItem } => Player.BuffersAvaliable ? "UpgradePanel.tx_pressAgain" : BoosterQuestion.Waits,
        _ when !m_currentTanksIsUnlock => null,
        _ when Player.IsFitted(m_LastVehicleId, cell.item!) => "UpgradePanel.tx_pressToTakeOff",
        // The player has equipped the item, but this vehicle has too few slots to carry it.
        { item: { } item } when Player.SlotsInUse(item.itemName) => "UpgradePanel.tx_rests",
        _ => "UpgradePanel.tx_pressAgain",
    };
}
