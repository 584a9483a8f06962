using Ironvale.Engine.UI;
using Ironvale.Garage;
using Ironvale.Garage.Upgrades;

namespace Ironvale.Tutorial;

/// <summary>
/// Switches parts of the garage on and off, so that the player can only use what the present step of the tutorial is about.
/// </summary>
internal static class GarageSwitches
{
    /// <param name="garage">The garage.</param>
    /// <param name="vehicles">Whether the player can scroll to other vehicles.</param>
    /// <param name="equipment">Whether the player can use the line of equipment.</param>
    public static void Allow(this UIUpgradePanel garage, bool vehicles = false, bool equipment = false)
    {
        garage.canvasGroupAll.Interactable = vehicles;
        garage.canvasGroupButton.Interactable = false;
        foreach (var line in garage.m_CanvasGroupItens)
            line.Interactable = false;
        garage.canvasGroupItens.Interactable = equipment;
    }

    public static void AllowAll(this UIUpgradePanel garage)
    {
        garage.canvasGroupAll.Interactable = true;
        garage.canvasGroupButton.Interactable = true;
        foreach (var line in garage.m_CanvasGroupItens)
            line.Interactable = true;
    }

    /// <summary>The cells in the line of equipment.</summary>
    public static IEnumerable<UICelUpgInventory> EquipmentCells(this UIUpgradePanel garage) =>
        garage.avaliableItensUpgrade[0].Content!.Object.Children.Where(static cell => cell.Active)
            .Select(static cell => cell.Require<UICelUpgInventory>()).ToArray();

    /// <summary>Gives cells their usual behaviour back after a step has changed it, and switches the whole garage on.</summary>
    public static void Release(
        this UIUpgradePanel garage, List<UICelUpgInventory> cells, Action<UiEvent, UICelUpgInventory> listener)
    {
        foreach (var cell in cells.Where(static cell => cell.IsAlive()))
        {
            cell.onSelectElement -= listener;
            cell.onClickElement = garage.onClickCelElement;
        }
        cells.Clear();
        if (garage.IsAlive())
            garage.AllowAll();
    }

    /// <summary>Opens the upgrades of the mine as soon as the garage shows a vehicle.</summary>
    public static IEnumerator<Wait?> OpenMine(this UIUpgradePanel garage, Action opened)
    {
        while (!garage.init || garage.lastVehicleId.Length == 0)
            yield return null;
        garage.SelectNoConsumableItem(GameConsts.k_INC_Mine);
        garage.OnClickUpgrade();
        opened();
    }
}
