using Ironvale.Engine.UI;
using Ironvale.Garage.Upgrades;
using Ironvale.Profile.Catalogue;
using Ironvale.UI.Framework;

namespace Ironvale.Garage;

// The way to the panel where the player buys items, and back.
public sealed partial class UIUpgradePanel
{
    // What the player looks at on that panel; null while it is closed.
    private Visit? m_visit;

    /// <summary>
    /// Opens the panel where the player buys items, with the family of the chosen item. If no item is chosen, it opens with the
    /// vehicle's upgrades, but only for a vehicle that the player owns.
    /// </summary>
    public void OnClickUpgrade()
    {
        if (m_LestSelectCelUpgInventory is null)
        {
            SelectNoConsumableItem(GameConsts.k_selectTank);
            ConfigBBUpgrade();
            if (!m_bb_upgrade.Interactable)
                return;
        }
        if (m_LestSelectCelUpgInventory is not { } cell)
            return;
        UpgradeLibrary.GetFamilyUpgrade(m_LastVehicleId, cell.family, out var family, out var mine, out var title);
        if (family is null)
            return;
        UILayoutGridUpgrade.s_UpgradeParams = new UILayoutGridUpgrade.UpgradeParams
        {
            lestSelectedItem = cell.isLock ? null : cell.item,
            tree = family.tree,
            Family = family,
            MyItems = mine ?? [],
            title = title,
            tankId = m_LastVehicleId,
            previewTanks = getPreviewVehicle(),
        };
        m_visit = new Visit(UILayoutGridUpgrade.s_UpgradeParams, cell.item!);
        ShowUnderGrid(isShown: false);
        WindowsManager.Instance!.ChangeTo(m_Upgradem_Panel2, saveHistory: true, hideCurrentPanel: false, ReenableUpgrade);
    }

    private void ReenableUpgrade()
    {
        ShowUnderGrid(isShown: true);
        ChooseVisited();
        // The player may own the chosen item now.
        ShowAbout();
    }

    /// <summary>
    /// Chooses the item that the player looked at last, or the one that was chosen before if the player doesn't own it. A purchase
    /// moves the cells, so the one that had the focus may show another item now.
    /// </summary>
    private void ChooseVisited()
    {
        if (m_visit is not { } visit)
            return;
        m_visit = null;
        var last = visit.Grid.lestSelectedItem is { } seen ? ItemUpgradeBase.GetFirstSelectItem(seen) ?? seen : visit.Before;
        var cells = Enumerable.Range(0, m_avaliableItensUpgrade.Length).SelectMany(CellsOf).ToList();
        var cell = cells.Find(one => !one.isLock && one.item?.itemName == last.itemName)
            ?? cells.Find(one => one.item?.itemName == visit.Before.itemName);
        if (cell is null)
            return;
        SelectCelUpgItem(cell, withSound: false);
        if (Focus.Current?.Get<UICelUpgInventory>() is not null && cell.IsInteractable)
            Focus.Set(cell.Object);
        ConfigBBUpgrade();
        // The item is chosen already, so the next click uses it. But one that the purchase has fitted isn't taken off by it.
        m_SelectCelUpgInventoryClickCount = Player.IsFitted(m_LastVehicleId, cell.item!) ? 0 : 1;
    }

    /// <summary>
    /// Makes the garage invisible while the panel for buying items covers it, or visible again. The list of vehicles stays
    /// active, because that panel uses the vehicle's live picture.
    /// </summary>
    private void ShowUnderGrid(bool isShown)
    {
        m_txtTitle.Active = isShown;
        foreach (var group in (ReadOnlySpan<UiGroup>)[m_CanvasGroupAll, .. m_CanvasGroupItens])
        {
            group.Alpha = isShown ? 1 : 0;
            group.TakesPointer = isShown;
        }
    }

    /// <param name="Grid">The settings of the panel for buying items, which also name the item that was looked at last.</param>
    /// <param name="Before">The item that was chosen in the garage.</param>
    private sealed record Visit(UILayoutGridUpgrade.UpgradeParams Grid, IItemUpgrade Before);
}
