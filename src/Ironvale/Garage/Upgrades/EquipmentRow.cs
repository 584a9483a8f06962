using Ironvale.Engine.Graphics;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Garage.Upgrades;

/// <summary>
/// Shows the player's equipped items below a vehicle, and marks those that are too many for its number of slots.
/// </summary>
internal static class EquipmentRow
{
    /// <param name="slots">The cells. There are enough for the vehicle with the most slots.</param>
    /// <param name="vehicleId">The vehicle above the cells.</param>
    /// <param name="empty">The picture of an empty slot.</param>
    public static void Show(UICelUpgInventory[] slots, string vehicleId, Texture? empty)
    {
        var items = PlayerDataManager.Instance!.GetSlotsInUse();
        var room = TankLibrary.GetTankDataForId(vehicleId).maxSlots;
        for (var i = 0; i < slots.Length; i++)
        {
            var slot = slots[i];
            slot.Object.Active = i < Math.Max(room, items.Count);
            slot.AssingItem(i < items.Count ? items[i] : null);
            slot.ShowRest(i >= room);
            if (i < items.Count)
                continue;
            slot.img.Texture = empty;
            slot.img.Enabled = true;
        }
    }
}
